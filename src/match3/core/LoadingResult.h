#pragma once
#include <string>

namespace match3 {

// How the loading of a round ended. A mech's TryPostLoad gives one of these too.
struct LoadingResult {
    static constexpr int OK = 0;
    static constexpr int NOT_READY = 1;  // the mech waits for others: ask again
    static constexpr int INFINITE_POST_LOAD_LOOP_DETECTED = 2;
    static constexpr int COLORS_NOT_DEFINED = 100;
    static constexpr int LEVEL_PAINT_FAILED = 101;
    static constexpr int ROTATORS_OVERLAP = 102;
    static constexpr int NO_ROUND_GOALS = 103;
    static constexpr int ROUND_GOAL_COMPLETE_ON_START = 104;
    static constexpr int SPECIAL_GOAL_COMPLETE_ON_START = 105;
};

std::string GetLoadingResultMessageByCode(int code);

}  // namespace match3
