/*
 * Writes durations with the unit words of the loaded locale table. SecondsToTimeString needs that
 * table to be there, whereas GetShortTimeInHoursAndMin can be called before and gives an empty
 * text.
 */
#include "game/library/TimeUtil.h"

#include <fmt/core.h>

#include "game/library/LocaleLibrary.h"

namespace game::library {

std::string TimeUtil::SecondsToTimeString(int64_t timeInSeconds, bool showSeconds) {
    const auto& words = LocaleLibrary::Instance()->Locale()->shared.time;
    const int64_t days = timeInSeconds / SECONDS_PER_DAY, hours = timeInSeconds / SECONDS_PER_HOUR % HOURS_PER_DAY;
    const int64_t minutes = timeInSeconds / SECONDS_PER_MINUTE % MINUTES_PER_HOUR;
    std::string seconds = fmt::format("{}{}", timeInSeconds % SECONDS_PER_MINUTE, words.seconds);
    // From one day on, minutes and seconds are dropped even if seconds are wanted: 190000 gives 2
    // days and 4 hours.
    if (days > 0) return fmt::format("{}{} {}{}", days, words.days, hours, words.hours);
    // Below a minute the seconds are shown whatever showSeconds says, or nothing would be left.
    if (hours == 0 && minutes == 0) return seconds;
    std::string text = fmt::format("{}{}", minutes, words.minutes);
    // Zero minutes stay after hours: 3600 gives "1h 0m".
    if (hours > 0) text = fmt::format("{}{} {}", hours, words.hours, text);
    return showSeconds ? text + " " + seconds : text;
}

std::string TimeUtil::GetShortTimeInHoursAndMin(int64_t timeInSeconds, bool showZeros, int maxPartToShow) {
    const auto locale = LocaleLibrary::Instance() ? LocaleLibrary::Instance()->Locale() : nullptr;
    if (!locale) return {};
    const auto& words = locale->shared.time;
    return core::TimeUtil::GetShortTimeInHoursAndMin({words.seconds, words.minutes, words.hours, words.days},
                                                     timeInSeconds, showZeros, maxPartToShow);
}

}  // namespace game::library
