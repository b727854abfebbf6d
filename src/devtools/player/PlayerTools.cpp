// What the player has, and what the game keeps of its days.
#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "core/log/Debug.h"
#include "devtools/hud/FormWidget.h"
#include "devtools/hud/TakeStep.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/DailyController.h"

namespace devtools {
namespace {

using game::player::Player;

// The amount is handed to TakeStep as it was typed, without limits here, and what TakeStep answers
// becomes the answer of the button.
const NewTool currency{{.name = "Currency",
                        .title = "Keys",
                        .group = Group::Cheats,
                        .isVisible = InGame,
                        .fields = {{"How many", "100"}},
                        .buttons = {{"Apply", Then::CloseAll,
                                     [](FormWidget& panel) { return TakeStep("keys", panel.Number("How many")); }},
                                    Cancel()}}};

// ---- The daily bonus

constexpr int DaysInWeek = 7;

// Days are shown from 1 to 7, though the index counts from 0. While today's bonus is not taken,
// index 3 is shown as day 4. Once it is taken the index itself is shown, as if it had already
// moved on: 3 gives day 3, and 0 gives day 7, the last of the week.
std::string CurrentDay() {
    const auto& daily = *Player::Instance()->Daily();
    const bool isTaken = daily.IsTodayBonusPickuped();
    const int day = isTaken ? daily.CurrentDayIndex() : daily.CurrentDayIndex() + 1;
    return fmt::format("Current day = {} week = {}  bonus taken {}", day == 0 ? DaysInWeek : day,
                       daily.CurrentWeekIndex() + 1, isTaken ? "True" : "False");
}

// The text is given as a function and not as a string, so that it can be worked out again after a
// button has changed the day.
const NewTool daily{{.name = "Daily",
                     .title = "Daily bonus",
                     .group = Group::Cheats,
                     .isVisible = InGame,
                     .text = CurrentDay,
                     .fields = {{"Day", "1"}},
                     .buttons = {{"Set day", Then::Stay,
                                  [](FormWidget& panel) {
                                      // Typed days count from 1 and the step wants them from 0: 1
                                      // becomes 0 and 7 becomes 6. The clamp comes first, so 0
                                      // also gives 0, and 9 gives 6.
                                      return TakeStep("day", std::clamp(panel.Number("Day"), 1, DaysInWeek) - 1);
                                  }},
                                 {"Next day", Then::Stay, [] { return TakeStep("next-day"); }},
                                 {"Reset", Then::Stay, [] { return TakeStep("first-day"); }},
                                 Cancel(Then::CloseAll)}}};

// ---- The tutorial

Press ForStep(const char* title, const char* step) {
    // The button keeps only the pointer to the step's name, not a copy. Pass a literal, or another
    // string that lives as long as the tool.
    return {title, Then::Stay, [step](FormWidget& panel) { return TakeStep(step, panel.Number("Step")); }};
}
// Opening a step means taking "unlearned" and closing it means "learned"; both read the same
// field. "Clear all" ignores that field.
const NewTool tutorial{{.name = "Tutorial",
                        .title = "Tutorial",
                        .group = Group::Cheats,
                        .isVisible = InGame,
                        .fields = {{"Step"}},
                        .buttons = {ForStep("Open step", "unlearned"),
                                    ForStep("Close step", "learned"),
                                    {"Clear all", Then::Stay, [] { return TakeStep("new"); }},
                                    Cancel()}}};

// ---- The clock

std::string TimeHack() { return fmt::format("TimeHack = {}m", Player::Instance()->GetData().timeHack / 60); }

// Serves both directions: the sign is 1 to move ahead and -1 to move back. With 1 hour and 30
// minutes, Subtract passes -(3600 + 1800) = -5400 seconds.
Press ShiftTime(const char* title, int sign) {
    return {title, Then::CloseAll, [sign](FormWidget& panel) {
                // Widened to 64 bits before the multiplication. 600000 hours are 2160000000
                // seconds, more than a 32-bit int holds.
                const int64_t hours = panel.Number("Hours"), minutes = panel.Number("Minutes");
                using Limits = std::numeric_limits<int>;
                // Brought back into the range of int, so a shift that is too large ends at the
                // limit instead of wrapping round to the other sign.
                return TakeStep(
                    "ahead", std::clamp<int64_t>(sign * (hours * 3600 + minutes * 60), Limits::min(), Limits::max()));
            }};
}
const NewTool timeHack{{.name = "TimeHack",
                        .title = "Time",
                        .group = Group::Cheats,
                        .isVisible = [] { return core::Debug::isDebugBuild && InGame(); },  // counts there only
                        .text = TimeHack,
                        .fields = {{"Hours", "0"}, {"Minutes", "0"}},
                        .buttons = {ShiftTime("Apply", 1), ShiftTime("Subtract", -1), Cancel()}}};

}  // namespace
}  // namespace devtools
