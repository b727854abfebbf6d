#pragma once
#include <memory>

#include "game/match3scene/round/MechView.h"

namespace game::match3scene {

// The view of a mech, which it has been given; null for a mech that isn't seen.
std::unique_ptr<BaseMechView> CreateMechView(match3::BaseMech* mech);

}  // namespace game::match3scene
