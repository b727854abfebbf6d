/*
 * The running counter and the current logger are static, so all loggers share them. Constructing a
 * logger makes it current; destroying the current one leaves none until Instance falls back to a
 * plain logger.
 */
#include "game/server/RequestLogger.h"

#include "core/log/Debug.h"
#include "game/server/RequestError.h"

namespace game::server {

RequestLogger::RequestLogger() { _instance = this; }
RequestLogger::~RequestLogger() {
    if (_instance == this) _instance = nullptr;
}

RequestLogger& RequestLogger::Instance() {
    if (_instance) return *_instance;
    static RequestLogger plain;
    // The assignment matters when a later logger has come and gone: the static isn't constructed
    // again, so its constructor can't register it a second time.
    return *(_instance = &plain);
}

void RequestLogger::LogRequestError(const std::string& process, const RequestError& error) {
    core::Debug::LogError("Request ({}) {} received error: {}", ++_requestCounter, process, error.ToString());
}

}  // namespace game::server
