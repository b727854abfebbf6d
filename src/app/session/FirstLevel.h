#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/match3scene/mechs/input/InputMechView.h"

namespace match3 {
class Replay;
}

namespace app {

// Which level comes first, and how a developer wants it.
struct FirstLevel {
    int number = 0;                // the level's number on the map; 0: the player's own
    bool playsAtOnce = false;      // whether the game begins without a tap on the welcome screen
    bool hasTutorial = false;      // whether new players are shown what to do
    std::string text = {};         // the text of a level file to be played in place of a level of the map
    int seed = 0;                  // the seed of every level; 0: any
    std::vector<int> startBoosts;  // start boosts by their numbers in the inventory
    std::shared_ptr<const match3::Replay> replay;  // a recorded round to be watched
    struct Touch {
        game::match3scene::InputMechView::DbgTransformMode makes{};  // the boost tile that a tap makes of a tile
        int boostId = 0;                                             // the booster that a tap uses; 0: none
    } touch;

    bool IsAsked() const { return number != 0 || !text.empty() || replay || !startBoosts.empty(); }
};

}  // namespace app
