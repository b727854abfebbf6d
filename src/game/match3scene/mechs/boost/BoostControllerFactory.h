/*
 * Gives a boost its controller, initialized but not started; the caller owns it.
 */
#pragma once
#include <memory>

#include "game/match3scene/mechs/boost/BoostController.h"

namespace game::match3scene {

std::unique_ptr<BaseBoostController> CreateBoostController(match3::Boost& boost, BoostMechView& parentView);

}  // namespace game::match3scene
