#pragma once
#include "engine/scene/Object.h"

namespace match3 {
class BaseMech;
struct Goal;
class Tile;
}  // namespace match3

namespace game::match3scene {

class M3GfxObject;

// A mech view whose tiles may fly to the counter of a goal when they leave the board.
class IGoalFlyingTileMechView {
public:
    virtual const match3::BaseMech* FlyingMech() const = 0;
    virtual bool AllowsFlight(const match3::Tile* tile, const match3::Goal& goal) = 0;
    virtual M3GfxObject& GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) = 0;

protected:
    ~IGoalFlyingTileMechView() = default;
};

}  // namespace game::match3scene
