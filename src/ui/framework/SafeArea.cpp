/*
 * Fits a rectangle to the part of the screen that nothing covers. Start subscribes to the
 * watcher's size changes and applies once; Apply turns pixels into canvas units and then sets the
 * size, hands the shift to a handler, or moves the rectangle itself. That move counts from the
 * first position, so repeated calls don't add up.
 */
#include "ui/framework/SafeArea.h"

#include "engine/Screen.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Fields.h"
#include "ui/framework/ScreenWatcher.h"

namespace ui {

COMPONENT(SafeArea, CanvasPart, _side, _type)

static float UnitsOfAPixel(const engine::Object& object) {
    // The factor is pixels per unit, so at 2 a strip of 100 pixels becomes 50 units. The object
    // has to be below a canvas.
    return 1 / object.GetInParents<engine::Canvas>()->ScaleFactor();
}

std::array<engine::Vec2, 4> SafeArea::GetSafeAreaCorners() {
    const engine::Rect area = engine::Screen::Instance().SafeArea();
    const engine::Vec2 min = area.Min(), max = area.Max();
    return {min, {min.x, max.y}, max, {max.x, min.y}};
}

void SafeArea::Start() {
    _screen = ScreenWatcher::Instance()->OnRectDimensionsChanged.Add(While(this, [this] { Apply(); }));
    Apply();
}

void SafeArea::Apply() {
    if (_type == EType::Fill) {
        const engine::Rect area = engine::Screen::Instance().SafeArea();
        rectangle.SetSize(area.Size() * UnitsOfAPixel(object));
    } else if (_side != ESide::None) {
        const engine::Vec2 way = WayToGo();
        _safeAreaMoveHandler ? _safeAreaMoveHandler->SetOffset(way)
                             : rectangle.SetAnchoredPosition(_initPosition + way);
    }
}

// Bottom and right count more than top and left.
engine::Vec2 SafeArea::WayToGo() const {
    const engine::Rect area = engine::Screen::Instance().SafeArea();
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    engine::Vec2 way;
    // On a screen 2400 wide with an area from 100 to 2340, Left gives 100 and Right gives -60,
    // both in pixels; with both flags set the later line wins and -60 stays.
    if (Has(ESide::Left)) way.x = area.Min().x;
    if (Has(ESide::Right)) way.x = area.Max().x - screen.x;
    if (Has(ESide::Top)) way.y = area.Max().y - screen.y;
    if (Has(ESide::Bottom)) way.y = area.Min().y;
    return way * UnitsOfAPixel(object);
}

}  // namespace ui
