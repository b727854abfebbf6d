#pragma once
#include <string>

#include "game/match3scene/mechs/input/InputMechView.h"

namespace app {

// Which level comes first, and how a developer wants it.
struct FirstLevel {
    int number = 0;      // on the map; 0: where the player is
    int seed = 0;        // 0: any
    std::string replay;  // as the console runner prints it
    game::match3scene::InputMechView::DbgTransformMode touch{};
};

}  // namespace app
