#pragma once
#include "core/util/TimeUtil.h"

namespace game::library {

// Durations with the words of the player's language.
struct TimeUtil : core::TimeUtil {
    // The largest parts of a duration: "2d 5h", "3h 20m", "59s"; with seconds "3h 20m 7s".
    static std::string SecondsToTimeString(int64_t timeInSeconds, bool showSeconds);
    // "1h2m", of at most so many parts; nothing for 0 seconds, or as long as there are no words.
    static std::string GetShortTimeInHoursAndMin(int64_t timeInSeconds, bool showZeros, int maxPartToShow);
};

}  // namespace game::library
