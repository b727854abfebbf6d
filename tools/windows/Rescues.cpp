// What a level that is all but lost asks.
#include "game/library/shop/BoostLibrary.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "match3/core/MechId.h"
#include "ui/windows/level/LevelFailByMechWindow.h"
#include "ui/windows/level/OutOfTurnsWindow.h"
#include "windows/Sample.h"

namespace {

using match3::MechId;

// RunOutOfTurns shows all four goals, Fail just the first two. The owl's count of 0 gives a goal
// with nothing left to do beside those still open.
const std::vector<match3::GoalOfLevel> goals{{.SrcMechId = MechId::SIMPLE_TILE, .Count = 12, .SubId = 3},
                                             {.SrcMechId = MechId::SHELL, .Count = 2},
                                             {.SrcMechId = MechId::OWL, .Count = 0},
                                             {.SrcMechId = MechId::RUNE, .Count = 1}};

template <int times>
void RunOutOfTurns() {
    // The args are filled afresh for each opening; goals is copied into them, so the shared list
    // stays as it is.
    ui::OutOfTurnsWindow::OutOfTurnsWindowArgs args;
    args.Goals = goals;
    args.OpeningCount = times;
    // Grows with the openings: 0, 60 and 120 for times 0, 1 and 2.
    args.FakeTime = 60 * times;
    // Does nothing on closing, as there is no level here that could go on or end.
    args.InternalCloseCallback = [](int, auto) {};
    ui::OpenOutOfTurnsWindow(args);
}
// Turns that came too late for their level.
void UsePaidTurns() {
    auto& stock = *game::player::Player::Instance()->Boosts();
    // The extra turns must be in stock while the window opens. The line after the opening takes
    // the one back, so the count ends where it began and the other samples don't find paid turns.
    // With none in stock it goes 0, 1, 0.
    stock.ChangeBoostData(game::library::BoostLibrary::EXTRA_TURNS_ON_LEVEL, 1, true);
    RunOutOfTurns<2>();
    stock.ChangeBoostData(game::library::BoostLibrary::EXTRA_TURNS_ON_LEVEL, -1, true);
}
// The mech is a template argument, so that each kind of failure becomes a plain function of its
// own for the table below.
template <int mechId>
void Fail() {
    ui::LevelFailByMechWindow::LevelFailByMechWindowArgs args;
    // The braces hold two iterators, which copy the range between them: SIMPLE_TILE and SHELL. The
    // list above must keep at least two goals for this.
    args.Goals = {goals.begin(), goals.begin() + 2};
    args.MechId = mechId;
    args.InternalCloseCallback = [](bool) {};
    ui::OpenLevelFailByMechWindow(args);
}

// The round closes them.
const windows::Sample rescues[] = {{"OutOfTurnsWindow", RunOutOfTurns<0>, nullptr},
                                   {"OutOfTurnsWindow again", RunOutOfTurns<1>, nullptr},
                                   {"OutOfTurnsWindow too dear", RunOutOfTurns<2>, nullptr},
                                   {"OutOfTurnsWindow with paid turns", UsePaidTurns, nullptr},
                                   {"LevelFailByMechWindow of a bomb", Fail<MechId::TIMER_BOMB>, nullptr},
                                   {"LevelFailByMechWindow of a snitch", Fail<MechId::SNITCH>, nullptr}};

}  // namespace
