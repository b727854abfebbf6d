#pragma once
#include "base/Ordered.h"
#include "game/match3scene/gfx/M3GfxObject.h"
#include "match3/mechs/colorbomb/ColorBombTrails.h"

namespace game::match3scene {

// What colour bombs do to the board, alone and in combos: the light at their cell, and comets to all that they strike.
class ColorBombEffects {
public:
    ~ColorBombEffects();  // with it go the lights, also if the round ends while they shine
    void StartAttack(const match3::BoardCell* cell);
    void EndAttack(const match3::BoardCell* cell);
    static void PlayTrails(const match3::List<match3::ColorBombTrailStruct>& trails, const match3::BoardCell* origin);

private:
    OrderedMap<const match3::BoardCell*, M3GfxAnimation*> _attacks;
};

}  // namespace game::match3scene
