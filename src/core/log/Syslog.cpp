/*
 * Appends stamped lines to one text that the whole program shares, and replaces it by a notice
 * when the count reaches the limit.
 */
#include "core/log/Syslog.h"

#include <fmt/core.h>

#include "core/util/TimeUtil.h"
#include "engine/Clock.h"

namespace core {

static std::string SyslogLine(char type, const std::string& message) {
    std::string time = TimeUtil::SecondsToTime(TimeUtil::GetLocalTimestamp(), false, true, true, true);
    return fmt::format("[{}] {} [{:.2f}s] {}\n", type, time, engine::Clock::Instance().RealTime(), message);
}

void Syslog::Write(char type, const std::string& message) {
    // With a limit of 3, the third line leaves the notice and itself, and the count goes on from
    // 1.
    if (++_currentAppendLines >= _maxSizeOfAppendLines) {
        _text = SyslogLine('i', "log has been truncated");
        _currentAppendLines = 1;
    }
    _text += SyslogLine(type, message);
}

void Syslog::LogState(const std::string& state) {
    Write('s', _currentState + "=>" + state);
    _currentState = state;
}

void Syslog::SetAppendLinesLimit(int limit) {
    if (limit > 0) _maxSizeOfAppendLines = limit;
}

}  // namespace core
