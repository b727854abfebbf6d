/*
 * Fits trees of rectangles to the screen, draws them and finds what a pointer touches in them.
 * Running canvases share one list, which Turns sorts by drawing order: DrawAll walks it forwards
 * and Find backwards, so the last drawn is touched first. DrawBelow and FindBelow go down one
 * canvas's tree and both stop at a sorted canvas inside it, which has its own turn in the list.
 * Sizes follow the screen through FitToScreen, which has to run before they are read.
 */
#include "engine/canvas/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/Guard.h"
#include "engine/Screen.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Picture.h"
#include "engine/canvas/TouchLock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

namespace engine {

static std::vector<Canvas*>& RunningCanvases() {
    static std::vector<Canvas*> list;
    return list;
}

Canvas::Canvas() { BeFoundAs(this); }

void Canvas::Enabled() { RunningCanvases().push_back(this); }
void Canvas::Disabled() { std::erase(RunningCanvases(), this); }

// Canvases of equal order follow the tree. The shared list itself is returned, so nothing may
// enable or disable a canvas while a caller walks it.
std::vector<Canvas*>& Canvas::Turns() {
    auto& list = RunningCanvases();
    auto turn = [](const Canvas* canvas) { return std::pair(canvas->_order, World::TreeOrder(canvas->object)); };
    std::ranges::sort(list, {}, turn);
    return list;
}

const Canvas& Canvas::Root() const {
    const Rectangle* top = &rectangle;
    while (const Rectangle* parent = top->Parent()) top = parent;
    // The topmost rectangle needn't carry a canvas; then this one stands for the root.
    const Canvas* canvas = top->Part<Canvas>();
    return canvas ? *canvas : *this;
}

bool Canvas::HasOwnTurn(const Rectangle& place) const {
    const Canvas* canvas = place.Part<Canvas>();
    // The walk starts at this canvas's own object, which must not count as a foreign one, or a
    // sorted canvas would never draw itself.
    return canvas && canvas != this && canvas->_sorted;
}

float Canvas::ScaleFactor() const {
    const Vec2 screen = Screen::Instance().Size();
    // Mixed as logarithms, so that twice and half cancel out: a screen of 3840 by 540 against 1920
    // by 1080 has ratios 2 and 0.5, and a match of 0.5 gives 1, where a plain average would give
    // 1.25.
    const float wanted =
        std::exp2(Lerp(std::log2(screen.x / _reference.x), std::log2(screen.y / _reference.y), _match));
    // Keeps at least the least size on the screen: 800 pixels for 1000 units allow a scale of 0.8
    // at most.
    return std::min({wanted, screen.x / _leastSize.x, screen.y / _leastSize.y});
}

void Canvas::SetMatch(float match) {
    _match = match;
    if (IsRoot()) SizeChanged();
}

void Canvas::SetLeastSize(Vec2 units) {
    _leastSize = units;
    if (IsRoot()) SizeChanged();
}

Rect Canvas::View() const {
    const Vec2 screen = Screen::Instance().Size();
    return _camera ? _camera->View() : Rect{0, 0, screen.x, screen.y};
}

Rect Canvas::Fit() {
    _fittedTo = View();
    // Without a camera, a screen of 960 by 540 at a factor of 0.5 gives 1920 by 1080 units with
    // the corner at -480, -270. The scale of 0.5 about the middle pivot then brings them back onto
    // the screen.
    const Vec2 size = Screen::Instance().Size() * (1 / ScaleFactor()), corner = _fittedTo.Center() - size * 0.5f;
    const float scale = _fittedTo.height / size.y;
    object.transform.SetScale({scale, scale, 1});
    rectangle.SetPivot({0.5f, 0.5f});
    return {corner.x, corner.y, size.x, size.y};
}

Vec2 Canvas::ScreenToWorld(Vec2 pixel) const {
    const Canvas& root = Root();
    // An inner canvas goes by the root's camera, not its own. Without one, the world's units are
    // the screen's pixels.
    return root._camera ? root._camera->ScreenToWorld(pixel) : pixel;
}

Vec2 Canvas::WorldToScreen(Vec2 point) const {
    const Canvas& root = Root();
    return root._camera ? root._camera->WorldToScreen(point) : point;
}

void Canvas::FitToScreen() {
    for (Canvas* canvas : RunningCanvases())
        if (canvas->IsRoot() && canvas->_fittedTo != canvas->View()) canvas->SizeChanged();
}

void Canvas::Layout() {
    // First, so that the sizes told are those for the present screen.
    FitToScreen();
    Rectangle::TellSizes();
}

void Canvas::DrawAll(Painter& painter) {
    for (Canvas* canvas : Turns()) {
        // An unsorted inner canvas is drawn by DrawBelow of the one around it; a turn here would
        // draw it twice.
        if (!canvas->_sorted && !canvas->IsRoot()) continue;
        painter.SetSpace(canvas->Root().View());
        // A sorted inner canvas is reached without passing its ancestors, so the opacity of the
        // groups above it is brought in here.
        canvas->DrawBelow(canvas->object, painter, OpacityGroup::Opacity(canvas->object.Parent()));
    }
}

void Canvas::DrawBelow(const Object& top, Painter& painter, float opacity) const {
    if (!top.ActiveSelf()) return;
    const Rectangle* place = Rectangle::Of(top);
    const Mask* mask = nullptr;
    if (place) {
        if (HasOwnTurn(*place)) return;
        // Nested groups multiply: 0.5 within 0.5 draws at 0.25. At zero the whole branch is left
        // out.
        if (const auto* group = place->Part<OpacityGroup>(); group && group->IsEnabled()) opacity *= group->Opacity();
        if (opacity <= 0) return;
        painter.SetTransform(top.transform.ToWorld());
        mask = place->Part<Mask>();
        if (mask && !mask->IsEnabled()) mask = nullptr;
        auto* graphic = place->Part<Graphic>();
        // A picture that serves as the mask's shape isn't drawn itself. If it has no sprite, the
        // mask falls back to the rectangle.
        const auto* shape = mask && mask->_byPicture ? dynamic_cast<Picture*>(graphic) : nullptr;
        if (graphic && graphic->IsEnabled() && !shape) {
            painter.SetOpacity(opacity);
            // An exception must not leave this method, or the masks already pushed would never be
            // popped.
            Guarded([&] { graphic->Draw(painter, place->Area()); });
        }
        if (shape && shape->Sprite())
            painter.PushMask(*shape->Sprite(), place->Area());
        else if (mask)
            painter.PushMask(place->Area());
    }
    // The mask is pushed after the object's own graphic, so it cuts only what is below.
    for (const Object* child : top.Children()) DrawBelow(*child, painter, opacity);
    if (mask) painter.PopMask();
}

Object* Canvas::Find(Vec2 screenPoint) {
    auto& list = Turns();
    for (size_t i = list.size(); i-- > 0;) {
        Canvas& canvas = *list[i];
        // FindBelow starts at the canvas and doesn't see the groups above a sorted one, so they
        // are asked here.
        if (!canvas.IsRoot() && (!canvas._sorted || !OpacityGroup::CatchesInput(canvas.object.Parent()))) continue;
        const Vec2 point = canvas.ScreenToWorld(screenPoint);
        if (Object* found = canvas.FindBelow(canvas.object, screenPoint, point)) return found;
    }
    return nullptr;
}

Object* Canvas::FindBelow(Object& top, Vec2 screenPoint, Vec2 point) const {
    if (!top.ActiveSelf()) return nullptr;
    const Rectangle* place = Rectangle::Of(top);
    if (place) {
        if (HasOwnTurn(*place)) return nullptr;
        const auto* group = place->Part<OpacityGroup>();
        if (group && group->IsEnabled() && !group->CatchesInput()) return nullptr;
        if (const auto* lock = place->Part<TouchLock>(); lock && lock->IsHeld()) return nullptr;
        const auto* mask = place->Part<Mask>();
        // Touches are cut by the rectangle even where a picture shapes the mask.
        if (mask && mask->IsEnabled() && !place->Contains(point)) return nullptr;
    }
    // Children before the object itself and the last child first: the reverse of drawing, so the
    // topmost answers.
    for (size_t i = top.Children().size(); i-- > 0;)
        if (Object* found = FindBelow(*top.Children()[i], screenPoint, point)) return found;
    const Graphic* graphic = place ? place->Part<Graphic>() : nullptr;
    if (!graphic || !graphic->IsEnabled() || !graphic->_touchable || !place->Contains(point)) return nullptr;
    bool counts = true;
    // The filter gets the screen's point, not the world's. If it throws, counts stays true and the
    // touch is taken.
    if (graphic->_filter) Guarded([&] { counts = graphic->_filter(screenPoint); });
    return counts ? &top : nullptr;
}

COMPONENT(Canvas, CanvasPart, Optional(_camera), _reference, _match, _order, _sorted)

}  // namespace engine
