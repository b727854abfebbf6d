/*
 * Turns a loading result into the name of its constant, for people to read.
 */
#include "match3/core/LoadingResult.h"

#include <fmt/core.h>

namespace match3 {

std::string GetLoadingResultMessageByCode(int code) {
    switch (code) {
        case LoadingResult::OK: return "OK";
        case LoadingResult::NOT_READY: return "NOT_READY";
        case LoadingResult::INFINITE_POST_LOAD_LOOP_DETECTED: return "INFINITE_POST_LOAD_LOOP_DETECTED";
        case LoadingResult::COLORS_NOT_DEFINED: return "COLORS_NOT_DEFINED";
        case LoadingResult::LEVEL_PAINT_FAILED: return "LEVEL_PAINT_FAILED";
        case LoadingResult::ROTATORS_OVERLAP: return "ROTATORS_OVERLAP";
        case LoadingResult::NO_ROUND_GOALS: return "NO_ROUND_GOALS";
        case LoadingResult::ROUND_GOAL_COMPLETE_ON_START: return "ROUND_GOAL_COMPLETE_ON_START";
        case LoadingResult::SPECIAL_GOAL_COMPLETE_ON_START: return "SPECIAL_GOAL_COMPLETE_ON_START";
        // An unknown code gives a text with its number instead of an error, so a constant without
        // a case above still shows up: 7 gives "Not implemented loading result message for code:
        // 7!".
        default: return fmt::format("Not implemented loading result message for code: {}!", code);
    }
}

}  // namespace match3
