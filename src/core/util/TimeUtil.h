#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace core {

// What a calendar and a clock on the wall show; it doesn't say where the wall stands.
struct DateTime {
    // Milliseconds since the beginning of 1970, as that clock on the wall counts.
    explicit DateTime(int64_t milliseconds);

    int64_t milliseconds;
    int year, month, day, hour, minute, second;
};

// Time stamps are UTC Unix seconds unless the name says otherwise. Records may store them in 32 bits; all reckoning is
// done in 64.
struct TimeUtil {
    static constexpr int SECONDS_PER_MINUTE = 60, MINUTES_PER_HOUR = 60, HOURS_PER_DAY = 24;
    static constexpr int SECONDS_PER_HOUR = SECONDS_PER_MINUTE * MINUTES_PER_HOUR;
    static constexpr int MINUTES_PER_DAY = MINUTES_PER_HOUR * HOURS_PER_DAY;
    static constexpr int SECONDS_PER_DAY = SECONDS_PER_HOUR * HOURS_PER_DAY;

    static DateTime UtcNow();
    static DateTime Local();
    static DateTime GetUtcDateTime(double timestamp);
    static DateTime TimestampToDateTime(int64_t timestamp);  // what clocks on the wall show here at that time

    static int64_t GetTimestamp(const DateTime& dateTime = UtcNow()) { return dateTime.milliseconds / 1000; }
    static int64_t GetLocalTimestamp() { return GetTimestamp(Local()); }
    static int64_t GetTimestampInMilliseconds(const DateTime& dateTime = UtcNow()) { return dateTime.milliseconds; }

    static bool IsSameDay(int64_t timestamp1, int64_t timestamp2);  // whether both times belong to one day here
    // Moves an offset from now that ends in the night (22 to 11 o'clock, local time) on to 11 o'clock.
    static int64_t MissNightTime(int64_t seconds);

    // A duration such as "01:02:03", with the parts that are wanted.
    static std::string SecondsToTime(int64_t seconds, bool showDays, bool showHours, bool showMinutes,
                                     bool showSeconds);
    static std::string GetDateFormat(const DateTime& dateTime = UtcNow());  // "2022-04-07"
    // {0} to {5} become the year, month, day, hour, minute and second.
    static std::string GetDateTimeFormat(std::string_view format, const DateTime& dateTime = UtcNow());

    struct Time {  // the words or letters behind the numbers of a short time, blanks included
        std::string seconds, minutes, hours, days;
    };
    // A duration such as "1h2m", with at most so many parts.
    static std::string GetShortTimeInHoursAndMin(const Time& time, int64_t timeInSeconds, bool showZeros,
                                                 int maxPartToShow);
};

}  // namespace core
