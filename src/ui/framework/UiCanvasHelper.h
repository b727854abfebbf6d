#pragma once
#include "engine/canvas/Rectangle.h"
#include "engine/draw/Camera.h"

namespace ui::UiCanvasHelper {

// Where on a canvas, seen from its middle, a place of the world is seen.
inline engine::Vec2 WorldToCanvasPoint(const engine::Rectangle& canvas, const engine::Camera& camera,
                                       engine::Vec2 place) {
    const engine::Vec2 pixel = camera.WorldToScreen(place), screen = camera.Pixels(), size = canvas.Size();
    return {(pixel.x / screen.x - 0.5f) * size.x, (pixel.y / screen.y - 0.5f) * size.y};
}

}  // namespace ui::UiCanvasHelper
