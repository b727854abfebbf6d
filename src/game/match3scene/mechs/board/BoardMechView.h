#pragma once
#include <vector>

#include "engine/scene/Object.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/board/BoardMech.h"

namespace game::match3scene {

class M3GfxImage;

// Draws the board itself: its cells, and a rim around them.
class BoardMechView final : public MechView<match3::BoardMech> {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    std::vector<M3GfxImage*> _boardElements;
    std::vector<engine::Ref<engine::Object>> _stones;  // stones in the places of single missing cells
};

}  // namespace game::match3scene
