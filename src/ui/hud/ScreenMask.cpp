/*
 * Paints the mask in screen coordinates, and reads one pixel back to tell whether a point is
 * dimmed.
 */
#include "ui/hud/ScreenMask.h"

#include "engine/Screen.h"

namespace ui {

void ScreenMask::Clear() {
    _texture->Paint([](engine::Painter& painter) { painter.Clear({0, 0, 0, 1}); });
}

void ScreenMask::Paint(const std::function<void(engine::Painter&)>& paint) {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    _texture->Paint({0, 0, screen.x, screen.y}, paint);
}

bool ScreenMask::IsScreenPointHidden(engine::Vec2 screenPoint) const {
    constexpr float DARKEST = 0.01f;
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    // On a screen 2048 wide, x = 512 falls on column 512 / 2048 * 1024 = 256.
    const auto x = static_cast<int>(screenPoint.x / screen.x * RAW_IMAGE_SIZE),
               y = static_cast<int>(screenPoint.y / screen.y * RAW_IMAGE_SIZE);
    return _texture->Pixel(x, y).r < DARKEST;
}

}  // namespace ui
