/*
 * Scales the canvas to the screen's shape, makes parts of the upper layer on demand and pushes
 * rectangles back onto the screen. The fit is done at creation and again whenever the watcher
 * reports another size. It takes its balance between width and height from a table of known
 * shapes.
 */
#include "ui/framework/UiCanvas.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "ui/framework/ScreenWatcher.h"

namespace ui {

COMPONENT(UiCanvas, Component, _uiLowerLayer, _welcomeLayer, _windowsLayer, _pendingWindowsLayer, _uiUpperLayer,
          _tutorialLayer, _fatalErrorLayer, _leftWindowsAnchor, _canvas, _camera)

// Dialogs of the start turn with the screen too, before any scene has a camera.
void UiCanvas::Created() {
    // The watcher has to exist before the canvas is created. A camera that it already has is kept.
    ScreenWatcher& watcher = *ScreenWatcher::Instance();
    if (!watcher.HasMainCamera()) watcher.SetMainCamera(*_camera);
    _screen = watcher.OnRectDimensionsChanged.Add([this] { FitToScreen(); });
    FitToScreen();
}

void UiCanvas::FitToScreen() {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    // The last step measures the scale that results from this match and the least size, so it has
    // to follow both. A screen 1000 pixels high at a factor of 1 has 1000 units, less than 1056,
    // and is then matched by height alone.
    _canvas->SetMatch(CanvasScalerConstants::GetClosestCanvasScalerValue(screen.x, screen.y));
    // The largest windows need as much, also where the screen is nearly square.
    _canvas->SetLeastSize(screen.x > screen.y ? engine::Vec2{1660, 1} : engine::Vec2{1, 1910});
    // A window that fills a laptop's screen is so wide that the highest of ours would be cut.
    if (screen.y / ScaleFactor() < 1056) _canvas->SetMatch(1);
}

engine::Object& UiCanvas::UpperPart(const std::string& templateName) const {
    // The name serves for the search as well as for the template, so the part has to keep it:
    // renamed, it wouldn't be found and a second one would be made.
    if (engine::Object* there = _uiUpperLayer->Find(templateName)) return *there;
    return *game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject(templateName, &*_uiUpperLayer);
}

void UiCanvas::KeepOnScreen(engine::Rectangle& rectangle) const {
    constexpr float DISTANCE = 0.025f;  // from the edge, in screens
    const auto screen = _canvas->rectangle.WorldCorners(), own = rectangle.WorldCorners();
    // On a screen from 0 to 1000 the margin is 25: a part from -15 to 185 moves by 40. One that
    // fills 0 to 1000 gets 25 and -25, which cancel out, so what is too large isn't pushed to one
    // side.
    auto shift = [](float low, float high, float min, float max) {
        const float distance = (max - min) * DISTANCE;
        return std::max(min + distance - low, 0.f) + std::min(max - distance - high, 0.f);
    };
    engine::Transform& transform = rectangle.object.transform;
    transform.SetWorldPosition(transform.WorldPosition() +
                               engine::Vec3{shift(own[0].x, own[2].x, screen[0].x, screen[2].x),
                                            shift(own[0].y, own[2].y, screen[0].y, screen[2].y), 0});
}

float CanvasScalerConstants::GetClosestCanvasScalerValue(float width, float height) {
    struct Shape {
        float ratio, horizontal, vertical;
    };
    static constexpr Shape shapes[] = {{2.3333333f, 1, 0.4f}, {2.1111112f, 1, 0.45f},    {1.7777778f, 0.5f, 0.5f},
                                       {1.6f, 0.5f, 0.45f},   {1.3333334f, 0.5f, 0.35f}, {1.25f, 0.5f, 0.3f},
                                       {1.5f, 0.5f, 0.44f},   {1.43f, 0.5f, 0.4f},       {1, 0.5f, 0}};
    const bool isVertical = width < height;
    // The longer side is divided by the shorter, so one table serves both ways of holding: 1000 by
    // 2000 gives 2, is nearest to 2.1111112 and returns 0.45. In a tie the earlier entry stays.
    const float ratio = isVertical ? height / width : width / height;
    const Shape* closest = shapes;
    for (const Shape& shape : shapes) {
        // Upright screens pass over the square, so one with a ratio of 1.05 takes 0.3 from the
        // shape 1.25 instead of 0.
        if (isVertical && shape.ratio == 1) continue;
        if (std::abs(shape.ratio - ratio) < std::abs(closest->ratio - ratio)) closest = &shape;
    }
    return isVertical ? closest->vertical : closest->horizontal;
}

}  // namespace ui
