#include "game/match3scene/round/BoardCamera.h"

#include <algorithm>

#include "engine/Screen.h"
#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

void PlaceBoardCamera() {
    constexpr float HeaderIsHigher = 1.1f;       // than the boosters below, by twice as much
    constexpr float NoRoom = 1.5f, AllRoom = 2;  // the screen's height in widths: tips come below the board, too
    if (!BoardView::Instance() || !BoardView::Instance()->IsLoaded()) return;
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    const match3::GridRect& area = BoardView::Instance()->BoardArea();
    engine::Transform& camera = Match3Scene::Instance()->boardCamera->object.transform;
    const float middle = -static_cast<float>(area.rowCount) * BoardView::CELL_HALF_SIZE;
    const float room = std::clamp((screen.y / screen.x - NoRoom) / (AllRoom - NoRoom), 0.f, 1.f);
    camera.SetPosition({static_cast<float>(area.colCount) * BoardView::CELL_HALF_SIZE, middle + HeaderIsHigher * room,
                        camera.Position().z});
}

}  // namespace game::match3scene
