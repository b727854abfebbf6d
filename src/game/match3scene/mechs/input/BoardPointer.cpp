/*
 * Turns pixels of the screen into cells of the board for touch input.
 */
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
    // Rows count downwards while y grows upwards, hence the minus. Floor puts a place half a cell
    // left of the board in column -1; a plain cast would make it 0.
    return {static_cast<int>(std::floor(-place.y / BoardView::CELL_SIZE)),
            static_cast<int>(std::floor(place.x / BoardView::CELL_SIZE))};
}

match3::GridCell FirstCellOnWay(engine::Vec2 fromPixel, engine::Vec2 toPixel) {
    const engine::Camera& camera = *Match3Scene::Instance()->boardCamera;
    const match3::GridCell cell = CellAt(fromPixel);
    const engine::Vec2 from = camera.ScreenToWorld(fromPixel), way = camera.ScreenToWorld(toPixel) - from;
    const engine::Vec2 offset = from - BoardView::GetCenterPosition(cell).xy();
    const int right = way.x < 0 ? -1 : 1, up = way.y < 0 ? -1 : 1;
    const float toSide = BoardView::CELL_HALF_SIZE - offset.x * static_cast<float>(right);
    const float toEnd = BoardView::CELL_HALF_SIZE - offset.y * static_cast<float>(up);
    // Compares toSide / |x| with toEnd / |y| without dividing by zero. From the centre with way
    // (3, 1) and half size h, h * 1 < h * 3, so the line leaves through the side.
    if (toSide * std::abs(way.y) < toEnd * std::abs(way.x)) return {cell.row, cell.col + right};
    return {cell.row - up, cell.col};
}

}  // namespace game::match3scene
