/*
 * Keeps the one record of the screen's size, insets and wanted orientation, and derives the safe
 * area and the orientation from it.
 */
#include "engine/Screen.h"

namespace engine {

Screen& Screen::Instance() {
    static Screen screen;
    return screen;
}

Rect Screen::SafeArea() const {
    // A screen of 540 by 960 with insets of 40 below and 60 above leaves a height of 860.
    const Vec2 size = _size - _lowerLeft - _upperRight;
    return {_lowerLeft.x, _lowerLeft.y, size.x, size.y};
}

void Screen::SetInsets(Vec2 lowerLeft, Vec2 upperRight) {
    _lowerLeft = lowerLeft;
    _upperRight = upperRight;
}

engine::Orientation Screen::Orientation() const {
    using enum engine::Orientation;
    // The shape decides first; the wanted value only picks between the two ways of that shape. A
    // square counts as portrait.
    if (_size.x > _size.y) return _wanted == LandscapeRight ? LandscapeRight : LandscapeLeft;
    return _wanted == PortraitUpsideDown ? PortraitUpsideDown : Portrait;
}

}  // namespace engine
