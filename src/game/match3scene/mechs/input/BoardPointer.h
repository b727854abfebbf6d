#pragma once
#include "engine/Math.h"
#include "match3/core/Grid.h"

namespace engine {
struct Pointer;
}

namespace game::match3scene {

const engine::Pointer& MainPointer();  // the mouse, or the first finger
match3::GridCell CellAt(engine::Vec2 pixel);
// The neighbour through which a straight line leaves the cell in which it begins.
match3::GridCell FirstCellOnWay(engine::Vec2 fromPixel, engine::Vec2 toPixel);

}  // namespace game::match3scene
