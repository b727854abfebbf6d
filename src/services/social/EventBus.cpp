/*
 * Lines up requests by key and has one per key under way at a time. Add sends a request at once if
 * it is alone in its queue; CheckListener gives an answer to the request in front, takes that off
 * and lets TryRunNext send the next.
 */
#include "services/social/EventBus.h"

#include <algorithm>

#include "base/Log.h"

namespace services::platform {

// ---- Answers

void ResponseHandler::Parse(const std::string& result) {
    _valid = true;
    _isEmpty = result.empty();
    if (_isEmpty) return logs::Info("Response is empty");
    // Splits at the first '#' only: "7#a#b" gives the code "7" and the content "a#b". Without a
    // '#' the whole text is the code and the content is empty.
    const size_t end = std::min(result.find('#'), result.size());
    _code = result.substr(0, end);
    _content = result.substr(std::min(end + 1, result.size()));
    for (const auto& [code, meaning] :
         {std::pair(SuccessCode(), "success"), std::pair(ErrorCode(), "error"), std::pair(NullCode(), "null")})
        if (_code == code) logs::Info("{}: {}", _requestKey, meaning);
}

void Request::CheckListener(const std::string& result) {
    if (_disposed) return;
    _responseHandler->Parse(result);
    PerformCheckListener();
}

void Request::Dispose() {
    if (!std::exchange(_disposed, true)) PerformDispose();
}

// ---- The bus

static std::unique_ptr<EventBus>& Shared() {
    static std::unique_ptr<EventBus> bus;
    return bus;
}

EventBus& EventBus::Instance() {
    if (!Shared()) Shared() = std::make_unique<EventBus>();
    return *Shared();
}

void EventBus::DisposeOfInstance() { Shared().reset(); }

void EventBus::Add(std::shared_ptr<Request> request, bool forced) {
    const std::string key = request->Key();
    auto& waiting = _requests[key];
    if (forced) waiting.clear();
    waiting.push_back(std::move(request));
    if (waiting.size() == 1) TryRunNext(key);
}

void EventBus::TryRunNext(const std::string& requestKey) {
    const auto waiting = _requests.find(requestKey);
    if (waiting == _requests.end()) return;
    // An empty queue is erased, as CheckListener takes the front of whatever queue it finds.
    if (waiting->second.empty())
        _requests.erase(waiting);
    else
        std::shared_ptr(waiting->second.front())->Send();
}

void EventBus::CheckListener(const std::string& requestKey, const std::string& result) {
    const auto waiting = _requests.find(requestKey);
    if (waiting == _requests.end()) return logs::Warning("Callback got for already dead request {}", requestKey);
    // A pointer of its own keeps the request alive if its listener clears the queue with a forced
    // Add.
    const auto answered = waiting->second.front();
    answered->CheckListener(result);
    const auto now = _requests.find(requestKey);  // it may have been replaced meanwhile
    // If another request is in front by now, Add has already sent it, so it must be neither
    // removed nor sent again.
    if (now == _requests.end() || now->second.empty() || now->second.front() != answered) return;
    now->second.pop_front();
    TryRunNext(requestKey);
}

EventBus::~EventBus() {
    // A disposed request ignores answers that still reach it.
    for (auto& [key, waiting] : _requests)
        for (auto& request : waiting) request->Dispose();
}

}  // namespace services::platform
