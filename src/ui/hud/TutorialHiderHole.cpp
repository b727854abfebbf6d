/*
 * Turns an object of the interface, a place on the map or a cell of the board into a rectangle in
 * screen pixels, which Stamp then paints with the sprite of its type. Each source goes through its
 * own conversion, so the scene it belongs to must exist when the hole is made. The rectangle is
 * fixed from then on and doesn't follow its object.
 */
#include "ui/hud/TutorialHiderHole.h"

#include "engine/canvas/Rectangle.h"
#include "engine/draw/Painter.h"
#include "game/assets/GameAssetsController.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"

namespace ui {

using engine::Vec2;

static engine::Rect Between(Vec2 lowerLeft, Vec2 upperRight) {
    return {lowerLeft.x, lowerLeft.y, upperRight.x - lowerLeft.x, upperRight.y - lowerLeft.y};
}

TutorialHiderHole TutorialHiderHole::FromGuiObject(const engine::Object& guiObject, HoleType type, float padSize) {
    const engine::Rectangle& rectangle = *engine::Rectangle::Of(guiObject);
    // Half goes to each side: a padSize of 20 moves each edge out by 10.
    const Vec2 pad{padSize / 2, padSize / 2};
    return {Between(rectangle.LocalToScreen(rectangle.Area().Min() - pad),
                    rectangle.LocalToScreen(rectangle.Area().Max() + pad)),
            type};
}

TutorialHiderHole TutorialHiderHole::FromMapObject(Vec2 place, float w, float h, HoleType type, float padX,
                                                   float padY) {
    const engine::Camera& camera = game::map::MapScene::Instance()->MainCamera();
    // The shift is added to both corners after the conversion, so it leaves the size alone: 5 and
    // 8 move the hole by (5, -8) pixels.
    const Vec2 half{w / 2, h / 2}, moved{padX, -padY};
    return {Between(camera.WorldToScreen(place - half) + moved, camera.WorldToScreen(place + half) + moved), type};
}

TutorialHiderHole TutorialHiderHole::FromM3BoardCell(const match3::GridCell& cell) {
    const engine::Camera& camera = *game::match3scene::Match3Scene::Instance()->boardCamera;
    auto screenPointOf = [&](const match3::GridNode& node) {
        return camera.WorldToScreen(game::match3scene::BoardView::GetLocalPosition(node).xy());
    };
    return {Between(screenPointOf(cell.BottomLeftNode()), screenPointOf(cell.TopRightNode())), HoleType::Rect};
}

void TutorialHiderHole::Stamp(engine::Painter& painter) const {
    // Indexed by the value of HoleType, so the order here must stay the same as there.
    static constexpr const char* Stamps[] = {"hole-rect", "hole-ring", "hole-roundRect"};
    const auto stamp =
        game::assets::GameAssetsController::Instance()->MainUi()->GetSprite(Stamps[static_cast<size_t>(Type)]);
    if (Type == HoleType::RoundRect)
        painter.Sliced(*stamp, ScreenRect, 1);
    else
        painter.Picture(*stamp, ScreenRect);
}

}  // namespace ui
