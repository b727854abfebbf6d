#pragma once
#include "core/util/TimeUtil.h"

namespace game::library {

// Durations with the words of the player's language.
struct TimeUtil : core::TimeUtil {
    // The largest parts of a duration: "2d 5h", "3h 20m", "59s"; with seconds "3h 20m 7s".
    static std::string SecondsToTimeString(int64_t timeInSeconds, bool showSeconds);
    // A duration such as "1h2m", with at most so many parts; empty for 0 seconds, or as long as there are no words.
    static std::string GetShortTimeInHoursAndMin(int64_t timeInSeconds, bool showZeros, int maxPartToShow);
};

}  // namespace game::library
