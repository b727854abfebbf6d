#include "game/match3scene/mechs/input/BoardPointer.h"

#include <cmath>

#include "engine/motion/Frame.h"
#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

const engine::Pointer& MainPointer() {
    const auto& pointers = engine::Frame::Instance().input.Pointers();
    for (const engine::Pointer& pointer : pointers)
        if (pointer.down || pointer.released) return pointer;
    return pointers.front();
}

match3::GridCell CellAt(engine::Vec2 pixel) {
    const engine::Vec2 place = Match3Scene::Instance()->boardCamera->ScreenToWorld(pixel);
    return {static_cast<int>(std::floor(-place.y / BoardView::CELL_SIZE)),
            static_cast<int>(std::floor(place.x / BoardView::CELL_SIZE))};
}

}  // namespace game::match3scene
