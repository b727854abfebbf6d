/*
 * Makes the model's exceptions. The message is built before the base class is, and building it
 * does the logging too: level, details, then replay, each only if there is one. A process-wide
 * flag lets this happen once until ForgetFirst lowers it.
 */
#include "match3/core/M3Exception.h"

#include <utility>

#include "base/Log.h"
#include "match3/core/BaseMech.h"
#include "match3/core/LevelRound.h"

namespace match3 {

std::string M3Exception::currentLevelInfo;
const LevelRound* M3Exception::currentLevelRound = nullptr;

static bool firstErrorOccured = false;

static void LogReplay() {
    constexpr size_t LineLength = 240;
    std::string replay;
    // The flag is already up here, so an M3Exception made while encoding ends as a plain
    // runtime_error and is caught below instead of logging again.
    try {
        replay = M3Exception::currentLevelRound->GetEncodedReplay();
    } catch (const std::exception&) {
        replay = "failed to get replay!";
    }
    replay = "!REPLAY: " + replay;
    // A replay of 500 characters gives lines of 240, 240 and 20.
    for (size_t at = 0; at < replay.size(); at += LineLength) logs::Info("{}", replay.substr(at, LineLength));
}

static std::string MakeMessage(const std::string& sender, const std::string& message, const std::string& details) {
    if (std::exchange(firstErrorOccured, true)) throw std::runtime_error("M3 Subsequent error!");
    if (!M3Exception::currentLevelInfo.empty()) logs::Info("!LEVEL: {}", M3Exception::currentLevelInfo);
    if (!details.empty()) logs::Info("!DETAILS: {}", details);
    if (M3Exception::currentLevelRound) LogReplay();
    return "M3 Error! [" + sender + "] " + message;
}

M3Exception::M3Exception(const std::string& sender, const std::string& message, int code, const std::string& details)
    : std::runtime_error(MakeMessage(sender, message, details)), _code(code) {}
M3Exception::M3Exception(const BaseMech* sender, const std::string& message, int code, const std::string& details)
    : M3Exception(std::string("m:") + sender->Name(), message, code, details) {}

void M3Exception::ForgetFirst() { firstErrorOccured = false; }

}  // namespace match3
