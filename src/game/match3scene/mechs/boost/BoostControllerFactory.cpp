/*
 * Turns a boost's id into the controller class that can aim it, and ties the new controller to its
 * model and to the parent view. Waiting for touches doesn't begin here; the caller does that with
 * `Start`.
 */
#include "game/match3scene/mechs/boost/BoostControllerFactory.h"

#include "game/match3scene/mechs/boost/BroomBoostController.h"
#include "game/match3scene/mechs/boost/LineTransformerBoostController.h"
#include "game/match3scene/mechs/boost/MaulBoostController.h"
#include "game/match3scene/mechs/boost/PawBoostController.h"
#include "game/match3scene/mechs/boost/RevertTurnBoostController.h"
#include "game/match3scene/mechs/boost/WhipBoostController.h"
#include "match3/mechs/boost/BoostId.h"

namespace game::match3scene {

static std::unique_ptr<BaseBoostController> CreateBoostControllerInstance(int boostId) {
    using match3::BoostId;
    switch (boostId) {
        case BoostId::WHIP: return std::make_unique<WhipBoostController>();
        case BoostId::MAUL: return std::make_unique<MaulBoostController>();
        case BoostId::LINE_TRANSFORMER: return std::make_unique<LineTransformerBoostController>();
        case BoostId::PAW: return std::make_unique<PawBoostController>();
        case BoostId::REVERT_TURN: return std::make_unique<RevertTurnBoostController>();
        case BoostId::BROOM: return std::make_unique<BroomBoostController>();
        // Throwing, not returning null, lets the caller use the result unchecked. A new booster
        // needs its own case above.
        default: throw std::logic_error("Unknown boostId: " + std::to_string(boostId));
    }
}

std::unique_ptr<BaseBoostController> CreateBoostController(match3::Boost& boost, BoostMechView& parentView) {
    auto controller = CreateBoostControllerInstance(boost.Id);
    // Has to come before `Boost()` is used, which gives null until then. It throws if id and model
    // class don't match, and the controller is then freed on the way out.
    controller->Init(boost, parentView);
    return controller;
}

}  // namespace game::match3scene
