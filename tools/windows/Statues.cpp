/*
 * Leads the player to a chosen point in winning one statue, then opens a window on it. ReachStatue
 * does this by the game's own steps, resetting old progress, setting the level, winning levels and
 * collecting, so each sample starts alike whatever was opened before.
 */
#include "game/library/map/LevelLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "ui/windows/profile/StatueDescriptionWindow.h"
#include "ui/windows/profile/StatuesWindow.h"
#include "windows/Sample.h"

namespace {

using game::player::Player;

// The statue with three levels, of which so many are won.
const auto Turtle = [] { return game::library::StatueLibrary::Instance()->GetItem(3); };

void ReachStatue(uint32_t level, size_t won) {
    Player& player = *Player::Instance();
    // Without these resets, levels won for an earlier sample would still count: "locked" could
    // follow "free" and show its wins.
    player.GetData().statuesData = {};
    player.GetData().levels.currentBonusLevelOrders = {};
    player.SetLevel(level, 3);
    // won must not exceed the number of the statue's levels, as it indexes them. ShowTurtle<35, 2>
    // wins levels[0] and levels[1] and leaves the third.
    for (size_t i = 0; i < won; ++i) {
        player.Levels()->SetPlayingLevel(*game::library::LevelLibrary::Instance()->GetItem(Turtle()->levels[i]));
        player.Levels()->FinishLevel({.isVictory = true, .starsAquaired = 3});
    }
    // Runs even when nothing was won. The 3 is the id that Turtle looks up, so the two must change
    // together.
    player.Statues()->Collect(3);
}

template <uint32_t level, size_t won>
void ShowTurtle() {
    ReachStatue(level, won);
    ui::OpenStatueDescriptionWindow(Turtle(), "map");
}

void ShowTaken() {
    ReachStatue(45, 3);
    // Takes the reward before the window opens, since this one is for a statue with none left.
    Player::Instance()->Statues()->ApplyDrop(3);
    ui::OpenStatueDescriptionNoRewardsWindow(Turtle(), "map");
}

void ShowAll() {
    ReachStatue(35, 3);
    ui::OpenStatuesWindow();
}

const windows::Sample statues[] = {{"StatuesWindow", ShowAll},
                                   {"StatueDescriptionWindow locked", ShowTurtle<12, 0>},
                                   {"StatueDescriptionWindow with 2 of 3 levels", ShowTurtle<35, 2>},
                                   {"StatueDescriptionWindow free", ShowTurtle<35, 3>},
                                   {"StatueDescriptionNoRewardsWindow", ShowTaken}};

}  // namespace
