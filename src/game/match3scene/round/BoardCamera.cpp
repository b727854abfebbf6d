/*
 * Moves the board camera so that the middle of the board appears at the screen point the HUD gives
 * for it. Without a loaded board it does nothing, so it has to be called after the board has
 * loaded.
 */
#include "game/match3scene/round/BoardCamera.h"

#include "engine/Screen.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

void PlaceBoardCamera() {
    if (!BoardView::Instance() || !BoardView::Instance()->IsLoaded()) return;
    const match3::GridRect& area = BoardView::Instance()->BoardArea();
    // Rows run downwards, hence the minus: 8 columns by 6 rows give (8, -6) half cells.
    const engine::Vec2 middle =
        engine::Vec2{static_cast<float>(area.colCount), -static_cast<float>(area.rowCount)} * BoardView::CELL_HALF_SIZE;
    const engine::Camera& camera = *Match3Scene::Instance()->boardCamera;
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    // Size is half the visible height: with a size of 5 and 1000 pixels, a pixel is 0.01 units.
    const float unitsOfAPixel = 2 * camera.Size() / screen.y;
    // The camera moves against the wanted shift: to show the board 100 pixels higher, it goes 1
    // unit down at that scale.
    const engine::Vec2 place = middle - (ILevelHud::Instance()->BoardPlace() - screen * 0.5f) * unitsOfAPixel;
    engine::Transform& transform = camera.object.transform;
    transform.SetPosition({place.x, place.y, transform.Position().z});
}

}  // namespace game::match3scene
