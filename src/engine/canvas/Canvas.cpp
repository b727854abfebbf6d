#include "engine/canvas/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/Screen.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Picture.h"
#include "engine/draw/Painter.h"

namespace engine {

// Those that are running, in the order in which they are drawn.
static std::vector<Canvas*>& RunningCanvases() {
    static std::vector<Canvas*> list;
    return list;
}

Canvas::Canvas() { rectangle._canvas = this; }

void Canvas::Enabled() {
    auto& list = RunningCanvases();
    auto above = [this](Canvas* other) { return other->_order > _order; };
    list.insert(std::find_if(list.begin(), list.end(), above), this);
}

void Canvas::Disabled() { std::erase(RunningCanvases(), this); }

void Canvas::SetOrder(int order) {
    _order = order;
    if (!IsRunning()) return;
    Disabled();
    Enabled();
}

void Canvas::SetSorted(bool sorted) { _sorted = sorted; }

bool Canvas::IsRoot() const { return !rectangle.Parent(); }

float Canvas::ScaleFactor() const {
    const Vec2 screen = Screen::Instance().Size();
    return std::exp2(Lerp(std::log2(screen.x / _reference.x), std::log2(screen.y / _reference.y), _match));
}

void Canvas::SetMatch(float match) {
    _match = match;
    if (IsRoot()) rectangle.Outdate();
}

Rect Canvas::Fit() {
    _fittedTo = Screen::Instance().Size();
    const float scale = ScaleFactor();
    object.transform.SetScale({scale, scale, 1});
    rectangle._pivot = {0.5f, 0.5f};
    const Vec2 size = _fittedTo * (1 / scale), corner = (_fittedTo - size) * 0.5f;
    return {corner.x, corner.y, size.x, size.y};
}

void Canvas::Layout() {
    for (Canvas* canvas : RunningCanvases())
        if (canvas->_fittedTo != Screen::Instance().Size() && canvas->IsRoot()) canvas->rectangle.Outdate();
    Rectangle::TellSizes();
}

void Canvas::DrawAll(Painter& painter) {
    for (Canvas* canvas : RunningCanvases())
        if (canvas->_sorted || canvas->IsRoot())
            canvas->DrawBelow(canvas->object, painter, OpacityGroup::Opacity(canvas->object.Parent()));
}

void Canvas::DrawBelow(const Object& top, Painter& painter, float opacity) const {
    if (!top.ActiveSelf()) return;
    const Rectangle* place = Rectangle::Of(top);
    const Mask* mask = nullptr;
    if (place) {
        if (place->_canvas && place->_canvas != this && place->_canvas->_sorted) return;  // it has a turn of its own
        if (place->_group) opacity *= place->_group->Opacity();
        if (opacity <= 0) return;
        painter.SetTransform(top.transform.ToWorld());
        if (place->_mask && place->_mask->IsEnabled()) mask = place->_mask;
        Graphic* graphic = place->_graphic;
        const auto* shape = mask && mask->_byPicture ? dynamic_cast<Picture*>(graphic) : nullptr;
        if (graphic && graphic->IsEnabled() && !shape) {
            painter.SetOpacity(opacity);
            graphic->Draw(painter, place->Area());
        }
        if (shape && shape->Sprite())
            painter.PushMask(*shape->Sprite(), place->Area());
        else if (mask)
            painter.PushMask(place->Area());
    }
    for (const Object* child : top.Children()) DrawBelow(*child, painter, opacity);
    if (mask) painter.PopMask();
}

Object* Canvas::Find(Vec2 screenPoint) {
    auto& list = RunningCanvases();
    for (size_t i = list.size(); i-- > 0;) {
        Canvas& canvas = *list[i];
        if (!canvas.IsRoot() && (!canvas._sorted || !OpacityGroup::CatchesInput(canvas.object.Parent()))) continue;
        if (Object* found = canvas.FindBelow(canvas.object, screenPoint)) return found;
    }
    return nullptr;
}

Object* Canvas::FindBelow(Object& top, Vec2 point) const {
    if (!top.ActiveSelf()) return nullptr;
    const Rectangle* place = Rectangle::Of(top);
    if (place) {
        if (place->_canvas && place->_canvas != this && place->_canvas->_sorted) return nullptr;
        if (place->_group && !place->_group->CatchesInput()) return nullptr;
        if (place->_mask && place->_mask->IsEnabled() && !place->Contains(point)) return nullptr;
    }
    for (size_t i = top.Children().size(); i-- > 0;)
        if (Object* found = FindBelow(*top.Children()[i], point)) return found;
    const Graphic* graphic = place ? place->_graphic : nullptr;
    if (!graphic || !graphic->IsEnabled() || !graphic->_touchable || !place->Contains(point)) return nullptr;
    return !graphic->_filter || graphic->_filter(point) ? &top : nullptr;
}

}  // namespace engine
