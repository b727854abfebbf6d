/*
 * Ties the boost's model to its touch handler, the single step in which the whole boost runs.
 */
#pragma once
#include "game/match3scene/mechs/boost/BoostController.h"
#include "match3/mechs/boost/LineTransformerBoost.h"

namespace game::match3scene {

class LineTransformerBoostController final : public BoostController<match3::LineTransformerBoost> {
private:
    void OnTouched(const match3::GridCell& cell) override;
};

}  // namespace game::match3scene
