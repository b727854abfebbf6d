/*
 * Groups the graphics of four boosters as plain members, so they are built and destroyed together
 * with this object.
 */
#pragma once
#include "game/match3scene/mechs/boost/BroomBoostController.h"
#include "game/match3scene/mechs/boost/MaulBoostController.h"
#include "game/match3scene/mechs/boost/PawBoostController.h"
#include "game/match3scene/mechs/boost/WhipBoostController.h"

namespace game::match3scene {

class BoostMechGfx {
public:
    WhipBoostGfx whip;
    MaulBoostGfx maul;
    BroomBoostGfx broom;
    PawBoostGfx paw;
};

}  // namespace game::match3scene
