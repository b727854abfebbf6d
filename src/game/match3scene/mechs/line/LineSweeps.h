#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3GfxObject.h"
#include "match3/core/Grid.h"

namespace game::match3scene {

// Lights that run from a cell along its row or column to both sides, and off the board.
class LineSweeps {
public:
    Life life;
    void Play(const match3::GridCell& cell, match3::GridOrient orient, bool isWide = false);
    void Clear();

private:
    void FlyApart(M3GfxAnimation& first, M3GfxAnimation& second, const match3::GridCell& cell,
                  match3::GridOrient orient);
    std::vector<M3GfxAnimation*> _visuals;
    std::vector<engine::Sequence> _sequences;
};

}  // namespace game::match3scene
