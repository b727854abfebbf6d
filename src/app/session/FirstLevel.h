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
    int number = 0;                                // on the map; 0: where the player is
    bool playsAtOnce = false;                      // without a tap on the welcome screen
    bool hasTutorial = false;                      // new players are shown what to do
    std::string text = {};                         // of a level file, to be played instead of the one on the map
    int seed = 0;                                  // 0: any
    std::vector<int> startBoosts;                  // by their inventory numbers
    std::shared_ptr<const match3::Replay> replay;  // a recorded round to be watched
    struct Touch {
        game::match3scene::InputMechView::DbgTransformMode makes{};  // of a tile
        int boostId = 0;                                             // the booster that is used; 0: none
    } touch;

    bool IsAsked() const { return number != 0 || !text.empty() || replay || !startBoosts.empty(); }
};

}  // namespace app
