#include "ui/framework/UiCanvas.h"

#include <cmath>

#include "engine/scene/Fields.h"
#include "ui/framework/ScreenWatcher.h"

namespace ui {

COMPONENT(UiCanvas, Component, _uiLowerLayer, _welcomeLayer, _windowsLayer, _pendingWindowsLayer, _uiUpperLayer,
          _tutorialLayer, _fatalErrorLayer, _leftWindowsAnchor, _canvas, _camera)

// Dialogs of the start turn with the screen too, before any scene has a camera.
void UiCanvas::Created() {
    ScreenWatcher& watcher = *ScreenWatcher::Instance();
    if (!watcher.HasMainCamera()) watcher.SetMainCamera(*_camera);
    _screen = watcher.OnRectDimensionsChanged.Add([this] { FitToScreen(); });
    FitToScreen();
}

void UiCanvas::FitToScreen() {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    _canvas->SetMatch(CanvasScalerConstants::GetClosestCanvasScalerValue(screen.x, screen.y));
}

float CanvasScalerConstants::GetClosestCanvasScalerValue(float width, float height) {
    struct Shape {
        float ratio, horizontal, vertical;
    };
    static constexpr Shape shapes[] = {{2.3333333f, 1, 0.4f}, {2.1111112f, 1, 0.45f},    {1.7777778f, 0.5f, 0.5f},
                                       {1.6f, 0.5f, 0.45f},   {1.3333334f, 0.5f, 0.35f}, {1.25f, 0.5f, 0.3f},
                                       {1.5f, 0.5f, 0.44f},   {1.43f, 0.5f, 0.4f},       {1, 0.5f, 0}};
    const bool isVertical = width < height;
    const float ratio = isVertical ? height / width : width / height;
    const Shape* closest = shapes;
    for (const Shape& shape : shapes) {
        if (isVertical && shape.ratio == 1) continue;
        if (std::abs(shape.ratio - ratio) < std::abs(closest->ratio - ratio)) closest = &shape;
    }
    return isVertical ? closest->vertical : closest->horizontal;
}

}  // namespace ui
