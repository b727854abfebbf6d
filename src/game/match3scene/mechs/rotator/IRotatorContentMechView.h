#pragma once
#include "game/match3scene/gfx/M3GfxObject.h"

namespace match3 {
class BoardCell;
}

namespace game::match3scene {

// A mech view whose elements a rotator takes along.
class IRotatorContentMechView {
public:
    // The element of a cell that a rotation takes along.
    virtual M3GfxObject& GetElementForRotation(const match3::BoardCell* fromCell) = 0;

protected:
    ~IRotatorContentMechView() = default;
};

}  // namespace game::match3scene
