/*
 * Splits moments into calendar fields and turns moments and durations into text. The present comes
 * from the engine's clock in UTC milliseconds; a local time is that count shifted by the local
 * offset and then split as if it were UTC. The milliseconds of a local DateTime are therefore no
 * UTC time stamp, and converting them to local time again would shift them twice.
 */
#include "core/util/TimeUtil.h"

#include <fmt/core.h>

#include <ctime>

#include "engine/Clock.h"

namespace core {

// The offset is asked for the very moment concerned, in seconds, since it can differ from one date
// to another.
static DateTime LocalAt(int64_t utcMilliseconds) {
    return DateTime(utcMilliseconds + int64_t{engine::Clock::Instance().LocalOffset(utcMilliseconds / 1000)} * 1000);
}

DateTime::DateTime(int64_t ms) : milliseconds(ms) {
    // Division rounds towards zero, so a broken second before 1970 needs one less: -1 ms gives 0 -
    // 1 = -1, which is 23:59:59 on the last day of 1969, while -1000 ms stays at -1.
    time_t seconds = ms / 1000 - (ms % 1000 < 0);
    tm parts{};
    gmtime_r(&seconds, &parts);
    year = parts.tm_year + 1900;
    month = parts.tm_mon + 1;
    day = parts.tm_mday;
    hour = parts.tm_hour;
    minute = parts.tm_min;
    second = parts.tm_sec;
}

DateTime TimeUtil::UtcNow() { return DateTime(engine::Clock::Instance().UtcMilliseconds()); }
DateTime TimeUtil::Local() { return LocalAt(engine::Clock::Instance().UtcMilliseconds()); }
DateTime TimeUtil::GetUtcDateTime(double timestamp) { return DateTime(static_cast<int64_t>(timestamp * 1000)); }
DateTime TimeUtil::TimestampToDateTime(int64_t timestamp) { return LocalAt(timestamp * 1000); }

bool TimeUtil::IsSameDay(int64_t timestamp1, int64_t timestamp2) {
    DateTime a = TimestampToDateTime(timestamp1), b = TimestampToDateTime(timestamp2);
    return a.year == b.year && a.month == b.month && a.day == b.day;
}

int64_t TimeUtil::MissNightTime(int64_t seconds) {
    constexpr int Morning = 11, Night = 22;
    DateTime moment = TimestampToDateTime(GetTimestamp() + seconds);
    if (moment.hour >= Morning && moment.hour < Night) return seconds;
    // After 22 o'clock the next 11 o'clock is tomorrow's, hence the extra day. An offset of 3600
    // that ends at 23:20 gets 11 - 23 + 24 = 12 hours more and 20 minutes less: 3600 + 43200 -
    // 1200 = 45600.
    int hours = Morning - moment.hour + (moment.hour >= Night ? HOURS_PER_DAY : 0);
    return seconds + hours * SECONDS_PER_HOUR - moment.minute * SECONDS_PER_MINUTE;
}

std::string TimeUtil::SecondsToTime(int64_t seconds, bool showDays, bool showHours, bool showMinutes,
                                    bool showSeconds) {
    std::string text;
    auto append = [&](bool show, int64_t number) {
        if (show) text += fmt::format("{}{:02}", text.empty() ? "" : ":", number);
    };
    append(showDays, seconds / SECONDS_PER_DAY);
    // Days that aren't shown are dropped, not added to the hours: 90000 seconds without days give
    // "01:00:00".
    append(showHours, seconds / SECONDS_PER_HOUR % HOURS_PER_DAY);
    append(showMinutes, seconds / SECONDS_PER_MINUTE % MINUTES_PER_HOUR);
    append(showSeconds, seconds % SECONDS_PER_MINUTE);
    return text;
}

std::string TimeUtil::GetDateFormat(const DateTime& dateTime) { return GetDateTimeFormat("{0}-{1}-{2}", dateTime); }

std::string TimeUtil::GetDateTimeFormat(std::string_view format, const DateTime& time) {
    auto two = [](int number) { return fmt::format("{:02}", number); };
    // The year goes in as a number and the rest as padded texts, so a format may use only text
    // specifiers for {1} to {5}. A malformed format throws when it is used.
    return fmt::format(fmt::runtime(format), time.year, two(time.month), two(time.day), two(time.hour),
                       two(time.minute), two(time.second));
}

std::string TimeUtil::GetShortTimeInHoursAndMin(const Time& time, int64_t timeInSeconds, bool showZeros,
                                                int maxPartToShow) {
    const struct {
        int length;
        const std::string& unit;
    } parts[] = {{SECONDS_PER_DAY, time.days},
                 {SECONDS_PER_HOUR, time.hours},
                 {SECONDS_PER_MINUTE, time.minutes},
                 {1, time.seconds}};
    std::string text;
    int shown = 0;
    for (auto& part : parts) {
        int64_t number = timeInSeconds / part.length;
        // An empty part that is skipped doesn't count towards the limit: 3725 seconds with two
        // parts and no zeros give "1h2m", and the last 5 seconds are cut off, not rounded. A
        // duration of zero without zeros gives an empty text.
        if (number <= 0 && !showZeros) continue;
        if (shown >= maxPartToShow && part.length != SECONDS_PER_DAY) break;  // days are never too many
        text += std::to_string(number) + part.unit;
        timeInSeconds %= part.length;
        ++shown;
    }
    return text;
}

}  // namespace core
