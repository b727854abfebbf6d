#pragma once
#include "game/match3scene/gfx/M3GfxObject.h"

namespace match3 {
class BoardCell;
}

namespace game::match3scene {

// A mech view whose elements a rotator takes along.
class IRotatorContentMechView {
public:
    virtual M3GfxObject& GetElementForRotation(const match3::BoardCell* fromCell) = 0;  // which it has just left

protected:
    ~IRotatorContentMechView() = default;
};

}  // namespace game::match3scene
