#pragma once
#include "game/match3scene/mechs/boost/BoostController.h"
#include "match3/mechs/boost/RevertTurnBoost.h"

namespace game::match3scene {

// Any touch of the board confirms it.
class RevertTurnBoostController final : public BoostController<match3::RevertTurnBoost> {
private:
    void OnTouched(const match3::GridCell& cell) override;
};

}  // namespace game::match3scene
