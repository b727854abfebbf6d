/*
 * Moves a content rectangle behind a viewport as fingers, the wheel and game code ask. Drags shift
 * the content at once and sum up how far it went; LateUpdate turns that into a speed while a
 * finger drags, and lets the content glide with it afterwards. Beyond measures how far the content
 * is past its ends, and both the resistance during a drag and the way back after it are built on
 * that.
 */
#include "engine/canvas/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace engine {

constexpr float GlideLeft = 0.135f;  // of the speed after a second
constexpr float SlowestGlide = 10;   // units a second
constexpr float SpringRate = 12;     // back to the end: the larger the faster
constexpr float SpringEnd = 0.1f;    // a distance in units that is no longer seen
constexpr float Rounding = 0.01f;
constexpr float WheelStep = 80;  // units a notch

Rectangle* ScrollView::Content() const {
    if (_content) return _content.Get();
    auto& children = Viewport().object.Children();
    return children.empty() ? nullptr : Rectangle::Of(*children[0]);
}

Rect ScrollView::Box() const {
    const Rectangle* content = Content();
    if (!content) return {};
    const Transform& transform = content->object.transform;
    const Vec2 scale = transform.Scale().xy(), corner = transform.Position().xy() + content->Area().Min() * scale;
    return {corner.x, corner.y, content->Size().x * scale.x, content->Size().y * scale.y};
}

static float PositionOn(float hidden, float before, float beginning) {
    return hidden > 0 ? before / hidden : beginning;
}

Vec2 ScrollView::Position() const {
    const Rect box = Box(), view = Viewport().Area();
    const Vec2 hidden = box.Size() - view.Size(), before = view.Min() - box.Min();
    // A content 1000 high in a view of 400 hides 600; with 150 of them below the view, y is 0.25.
    // Where nothing is hidden, it counts as being at the left and the top.
    return {PositionOn(hidden.x, before.x, 0), PositionOn(hidden.y, before.y, 1)};
}

void ScrollView::SetPosition(Vec2 position) {
    const Rect box = Box(), view = Viewport().Area();
    const Vec2 hidden = box.Size() - view.Size(), way = view.Min() - hidden * position - box.Min();
    Stop();
    MoveBy({hidden.x > 0 ? way.x : 0, hidden.y > 0 ? way.y : 0});
}

void ScrollView::MoveBy(Vec2 way) {
    if (Rectangle* content = Content(); content && way != Vec2())
        content->SetAnchoredPosition(content->AnchoredPosition() + way);
}

static float BeyondOn(float low, float size, float viewLow, float viewSize, float pivot) {
    // A content that fits rests where its pivot puts it: 100 in a view from 0 to 400 with a pivot
    // of 1 belongs at 300. A larger one is beyond only where it leaves a gap: 1000 long, it gives
    // 30 if it starts at 30, and -50 if it ends at 350.
    const float beyond = size <= viewSize
                             ? low - (viewLow + (viewSize - size) * pivot)
                             : std::max(0.f, low - viewLow) + std::min(0.f, low + size - viewLow - viewSize);
    return std::abs(beyond) < Rounding ? 0 : beyond;
}

Vec2 ScrollView::Beyond(Vec2 moved) const {
    const Rectangle* content = Content();
    if (!content || _movement == Movement::Free) return {};
    const Rect box = Box(), view = Viewport().Area();
    const Vec2 at = box.Min() + moved, pivot = content->Pivot();
    return Allowed({BeyondOn(at.x, box.width, view.x, view.width, pivot.x),
                    BeyondOn(at.y, box.height, view.y, view.height, pivot.y)});
}

void ScrollView::OnMayDrag(const PointerEvent&) { Stop(); }

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    // The content follows from the place at which the move became a drag, so that it doesn't jump.
    const Vec2 way = event.position - event.pressedAt;
    // Pressed at (0, 0) and now at (30, 40) with a threshold of 20, the drag begins at (12, 16).
    const Vec2 begin = event.pressedAt + way * (Pointers::DragThreshold() / way.Length());
    _fingers.push_back({event.pointer, Viewport().ScreenToLocal(begin)});
    _pull = _dragged = {};
}

// How far the content goes when it is pulled beyond its end: the further, the less it follows, and never further than
// the viewport's size.
static float Held(float beyond, float size) {
    return beyond == 0 ? 0 : std::copysign(size * (1 - 1 / (std::abs(beyond) * 0.55f / size + 1)), beyond);
}

// The pull with which it stands so far beyond.
static float PullFor(float held, float size) {
    // The limit keeps the divisor below from reaching zero when the content stands a whole view
    // beyond.
    const float part = std::min(std::abs(held) / size, 0.99f);
    return held == 0 ? 0 : std::copysign(size * (1 / (1 - part) - 1) / 0.55f, held);
}

void ScrollView::OnDrag(const PointerEvent& event) {
    const auto finger = std::ranges::find(_fingers, event.pointer, &Finger::pointer);
    if (finger == _fingers.end()) return;
    const Vec2 at = Viewport().ScreenToLocal(event.position), way = Allowed(at - std::exchange(finger->at, at));
    // The place of each finger is kept up to date, but only the last that came moves the content.
    // When that one is lifted, the one before takes over without a jump.
    if (finger != _fingers.end() - 1) return;
    const Vec2 view = Viewport().Size();
    const auto each = [&](float (*of)(float, float), Vec2 beyond) {
        return _movement == Movement::Elastic ? Vec2{of(beyond.x, view.x), of(beyond.y, view.y)} : Vec2();
    };
    // If others have moved the content or its ends meanwhile, it is held where it is now.
    if ((Beyond(_pull - each(Held, _pull)) - _pull).Length() > SpringEnd) _pull = each(PullFor, Beyond({}));
    // _pull is how far beyond its end the content would be without resistance. In an elastic view
    // of 400, a way of 200 from the end makes a pull of 200 but moves the content by about 86, and
    // the same way back returns it to the end.
    const Vec2 wanted = _pull - each(Held, _pull) + way;
    _pull = Beyond(wanted);
    const Vec2 followed = wanted - _pull + each(Held, _pull);
    MoveBy(followed);
    _dragged = _dragged + followed;
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    std::erase_if(_fingers, [&](const Finger& finger) { return finger.pointer == event.pointer; });
}

void ScrollView::Disabled() {
    // Pointers tells nothing to a component that isn't running, so the end of these drags wouldn't
    // be heard.
    if (!std::exchange(_fingers, {}).empty()) Stop();
}

void ScrollView::OnWheel(const PointerEvent& event) {
    const float way = -event.wheel * WheelStep;
    Stop();
    MoveBy(Allowed(_vertical ? Vec2{0, way} : Vec2{-way, 0}));
    // The wheel doesn't stretch the view: what went too far is taken back at once.
    MoveBy(Beyond({}) * -1);
}

void ScrollView::LateUpdate() {
    const float seconds = Clock::Instance().UnscaledDelta();
    if (!_fingers.empty()) {
        const Vec2 speed = std::exchange(_dragged, {}) * (1 / std::max(seconds, 1e-4f));
        // In a frame of 0.016 seconds the speed takes on 16% of the difference, so a finger that
        // rests before it is lifted leaves little to glide.
        _speed = Lerp(_speed, speed, std::min(1.f, seconds * 10));
    } else {
        Glide(seconds);
    }
    // Compared with what was told last, so that moves by game code or a layout are noticed too.
    if (const Vec2 position = Position(); position != _told) OnMoved(_told = position);
}

void ScrollView::Glide(float seconds) {
    if (_speed != Vec2()) {
        MoveBy(_speed * seconds);
        _speed = _speed.Length() < SlowestGlide ? Vec2() : _speed * std::pow(GlideLeft, seconds);
    }
    const Vec2 beyond = Beyond({});
    if (beyond == Vec2()) return;
    const bool there = _movement == Movement::Clamped || beyond.Length() < SpringEnd;
    // In a frame of 0.016 seconds about 17% of the distance goes, until the rest is below
    // SpringEnd and goes in one step. A clamped view takes that step right away.
    MoveBy(beyond * -(there ? 1 : 1 - std::exp(-SpringRate * seconds)));
    _speed = there ? Vec2() : _speed * std::exp(-2 * SpringRate * seconds);
}

COMPONENT(ScrollView, CanvasPart, Optional(_viewport), Optional(_content), _horizontal, _vertical, _movement)

}  // namespace engine
