#pragma once
#include "engine/Math.h"
#include "match3/core/Grid.h"

namespace engine {
struct Pointer;
}

namespace game::match3scene {

const engine::Pointer& MainPointer();  // the mouse, or the first finger
match3::GridCell CellAt(engine::Vec2 pixel);

}  // namespace game::match3scene
