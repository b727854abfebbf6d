#pragma once
#include "core/util/TimeUtil.h"

namespace game::library {

// With the words of the player's language.
struct TimeUtil : core::TimeUtil {
    // The largest parts of a duration: "2d 5h", "3h 20m", "59s"; with seconds "3h 20m 7s".
    static std::string SecondsToTimeString(int64_t timeInSeconds, bool showSeconds);
};

}  // namespace game::library
