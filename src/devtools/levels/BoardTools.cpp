// What changes the round that is played. Each change is an action, as a player's move is one: a board that moves
// refuses it in silence, and a replay code has it.
#include <algorithm>
#include <limits>

#include "devtools/hud/FormWidget.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/input/InputMechView.h"
#include "match3/core/MechId.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"

namespace devtools {
namespace {

using game::match3scene::InputMechView;
using game::match3scene::Match3Scene;
using match3::InputActionId;

// Needs a match-3 scene with a round and doesn't check for either, so HasTimerBombs asks InLevel
// first.
match3::LevelRound& Round() { return *Match3Scene::Instance()->LevelRound(); }

// The tools for turns and timers all end here; they differ only in the action's id and in the
// number it carries.
void Trigger(int actionId, int count) {
    Round().TryTriggerInputAction(std::make_shared<match3::DbgCountAction>(actionId, count));
}

// ---- Turns

void AddTurns(FormWidget& panel) { Trigger(InputActionId::DbgChangeTurns, panel.Number("Turns")); }
void SubtractTurns(FormWidget& panel) {
    // The lowest int has no positive counterpart, so it is raised by one before the sign is
    // turned. 5 becomes -5, and a typed -5 adds five turns.
    Trigger(InputActionId::DbgChangeTurns, -std::max(panel.Number("Turns"), -std::numeric_limits<int>::max()));
}
void SetOneTurn() {
    // The action takes a difference, not a new count: with 7 turns left it gets 1 - 7 = -6, with
    // none left it gets 1.
    if (const auto* turns = Round().MechApi()->TurnMech)  // none after a restart that has failed
        Trigger(InputActionId::DbgChangeTurns, 1 - turns->TurnsCountBalance().LeftCount());
}
const NewTool addTurns{{.name = "AddTurns",
                        .title = "Turns",
                        .group = Group::Levels,
                        .isVisible = InLevel,
                        .fields = {{"Turns", "5"}},
                        .buttons = {{"Add", Then::CloseAll, AddTurns},
                                    {"Subtract", Then::CloseAll, SubtractTurns},
                                    {"Set one turn", Then::CloseAll, SetOneTurn},
                                    Cancel(Then::CloseAll)}}};

// ---- The end

Press Win(const char* title, int stars) {
    // The stars are captured by value, because the button calls this long after Win has returned.
    return {title, Then::CloseAll, [stars] {
                // Set before the action is triggered, so that the count is already there if the
                // win is worked out within that call.
                Match3Scene::Instance()->winStarCountForHack = stars;
                Round().TryTriggerInputAction(InputActionId::DbgWin);
            }};
}
const NewTool finishLevel{
    {.name = "FinishLevel",
     .title = "Finish",
     .group = Group::Levels,
     .isVisible = InLevel,
     .buttons = {Win("1 star", 1),
                 Win("2 stars", 2),
                 Win("3 stars", 3),
                 {"Lose", Then::CloseAll, [] { Round().TryTriggerInputAction(InputActionId::DbgLose); }},
                 Cancel(Then::CloseAll)}}};

// ---- Tiles

bool HasTimerBombs() { return InLevel() && Round().FindMech<match3::BaseMech>(match3::MechId::TIMER_BOMB); }

void SetTimers(FormWidget& panel) {
    constexpr int Longest = 65535;  // that a replay code can tell
    // 70000 becomes 65535, and a negative number becomes 0.
    Trigger(InputActionId::DbgChangeTimerBombsTimer, std::clamp(panel.Number("Timer"), 0, Longest));
}
// HUDWidget asks this condition in each frame, so the panel also closes when the round has no such
// mech any more.
const NewTool timerBomb{{.name = "TimerBomb",
                         .title = "Timer bombs",
                         .group = Group::Levels,
                         .isVisible = HasTimerBombs,
                         .fields = {{"Timer", "9"}},
                         .buttons = {{"Apply", Then::CloseAll, SetTimers}, Cancel(Then::CloseAll)}}};

void StopTransforming() {
    if (auto* input = InputMechView::CurrentInstance()) input->DisableDebugTileTransform();
}

// A tapped tile becomes what is chosen, also while the panel is closed, until the round ends.
Press Make(const char* title, InputMechView::DbgTransformMode mode) {
    // Asks the input view each time instead of keeping a flag here, so the lit button is right
    // even when the panel has been closed and opened again.
    const auto isChosen = [mode] {
        const auto* input = InputMechView::CurrentInstance();
        return input && input->DebugTileTransform() == mode;
    };
    return Press(title, Then::Stay,
                 [=] {
                     // A second tap on the lit button ends the mode. A tap on another button
                     // replaces it, as the view tells one mode at a time.
                     if (isChosen()) return StopTransforming();
                     if (auto* input = InputMechView::CurrentInstance()) input->EnableDebugTileTransform(mode);
                 })
        .ChosenIf(isChosen);
}
// The last button isn't the usual Cancel(), which does nothing but close: it also ends the chosen
// mode. To keep the mode, the panel has to be closed in another way.
const NewTool transformGems{{.name = "TransformGems",
                             .title = "Boost tiles",
                             .group = Group::Levels,
                             .isVisible = InLevel,
                             .buttons = {Make("Colour bomb", InputMechView::DbgTransformMode::colorBomb),
                                         Make("Bomb", InputMechView::DbgTransformMode::bomb),
                                         Make("Line H", InputMechView::DbgTransformMode::lineHor),
                                         Make("Line V", InputMechView::DbgTransformMode::lineVer),
                                         {"Cancel", Then::CloseAll, StopTransforming}}}};

}  // namespace
}  // namespace devtools
