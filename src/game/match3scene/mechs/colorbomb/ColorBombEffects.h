#pragma once
#include <vector>

#include "base/Ordered.h"
#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3GfxObject.h"
#include "match3/mechs/colorbomb/ColorBombTrails.h"

namespace game::match3scene {

// What colour bombs do to the board, alone and in combos: the light at their cell, and comets to all that they strike.
class ColorBombEffects {
public:
    Life life;
    void StartAttack(const match3::BoardCell* cell);
    void EndAttack(const match3::BoardCell* cell);
    void PlayTrails(const match3::List<match3::ColorBombTrailStruct>& trails, const match3::BoardCell* origin);
    void Clear();

private:
    OrderedMap<const match3::BoardCell*, M3GfxAnimation*> _attacks;
    std::vector<engine::Sequence> _trails;
};

}  // namespace game::match3scene
