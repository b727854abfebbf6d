/*
 * Computes where rectangles stand and how large they are, but only when somebody reads it. Setters
 * store a value and mark what depends on it as outdated; readers go through Resolve, which first
 * resolves the parent, lets the parent's layout group arrange its children, and then works out
 * room, size and place. Below an outdated rectangle nothing is current: that is why Resolve goes
 * from the top down and why Outdate can stop early. TellSizes compares the sizes with those last
 * told and calls the watchers.
 */
#include "engine/canvas/Rectangle.h"

#include <algorithm>

#include "engine/Guard.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"

namespace engine {

Rectangle::Rectangle() {
    object.transform.SetPlacement(this);
    OutdateChildren();  // until now they had no rectangle above them
}

// The cast relies on rectangles being the only Placement that a transform is given.
Rectangle* Rectangle::Of(const Object& object) { return static_cast<Rectangle*>(object.transform.PlacedBy()); }

Rectangle* Rectangle::Parent() const { return object.Parent() ? Of(*object.Parent()) : nullptr; }

void Rectangle::AddPart(KnownPart added, const std::type_info& kind) {
    if (std::ranges::find(_parts, added.kind, &KnownPart::kind) != _parts.end())
        throw std::logic_error(fmt::format("an object has one {} at most: {}", text::ClassName(kind), object.name));
    _parts.push_back(added);
}

void Rectangle::SetAnchors(Vec2 min, Vec2 max) {
    if (min == _anchorMin && max == _anchorMax) return;
    _anchorMin = min;
    _anchorMax = max;
    SizeOutdated();
}

void Rectangle::SetPivot(Vec2 pivot) {
    if (pivot == _pivot) return;
    _pivot = pivot;
    SizeOutdated();
}

Vec2 Rectangle::AnchoredPosition() const {
    Current();
    return _anchoredPosition;
}

void Rectangle::SetAnchoredPosition(Vec2 position) {
    _anchoredPosition = position;
    // The size doesn't depend on the position, so nothing has to be outdated; a rectangle that
    // isn't current is placed by its next Resolve.
    if (_current) Place();
}

Vec2 Rectangle::SizeDelta() const {
    Current();
    return _sizeDelta;
}

void Rectangle::SetSizeDelta(Vec2 delta) {
    if (delta == _sizeDelta) return;
    _sizeDelta = delta;
    SizeOutdated();
}

// With a position of (10, 0), a size delta of (100, 50) and the pivot in the middle, the offsets
// are (-40, -25) and (60, 25).
Vec2 Rectangle::OffsetMin() const { return AnchoredPosition() - _sizeDelta * _pivot; }
Vec2 Rectangle::OffsetMax() const { return AnchoredPosition() + _sizeDelta * (Vec2{1, 1} - _pivot); }

void Rectangle::SetOffsets(Vec2 min, Vec2 max) {
    // The size delta has to be set first, as the position is worked out from it.
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + _sizeDelta * _pivot);
}

Vec2 Rectangle::Size() const {
    Current();
    return _size;
}

void Rectangle::SetSize(Vec2 size) {
    Current();
    // In a room 300 wide, a width of 100 makes a delta of -200.
    SetSizeDelta(size - _room.Size());
}

Rect Rectangle::Area() const {
    const Vec2 size = Size(), corner = size * _pivot * -1;
    return {corner.x, corner.y, size.x, size.y};
}

std::array<Vec2, 4> Rectangle::WorldCorners() const {
    const Affine& toWorld = object.transform.ToWorld();
    const Vec2 min = Area().Min(), max = Area().Max();
    return {toWorld * min, toWorld * Vec2{min.x, max.y}, toWorld * max, toWorld * Vec2{max.x, min.y}};
}

bool Rectangle::Contains(Vec2 worldPoint) const {
    const Affine& to = object.transform.ToWorld();
    const float area = to.a * to.d - to.b * to.c;
    // A rectangle scaled to nothing has no inverse and contains no point.
    if (area == 0) return false;
    const Vec2 p = worldPoint - Vec2{to.tx, to.ty};
    return Area().Contains({(to.d * p.x - to.c * p.y) / area, (to.a * p.y - to.b * p.x) / area});
}

Vec2 Rectangle::ScreenToLocal(Vec2 pixel) const {
    const Canvas* canvas = object.GetInParents<Canvas>();
    return object.transform.WorldToLocal(canvas ? canvas->ScreenToWorld(pixel) : pixel);
}

Vec2 Rectangle::LocalToScreen(Vec2 point) const {
    const Canvas* canvas = object.GetInParents<Canvas>();
    const Vec2 inWorld = object.transform.ToWorld() * point;
    return canvas ? canvas->WorldToScreen(inWorld) : inWorld;
}

void Rectangle::Current() const { const_cast<Rectangle*>(this)->Resolve(); }

void Rectangle::Resolve() {
    if (_current) return;
    _room = {};
    LayoutGroup* layout = nullptr;
    if (Rectangle* parent = Parent()) {
        parent->Resolve();
        layout = parent->Part<LayoutGroup>();
        if (layout && !layout->IsEnabled()) layout = nullptr;
        // _arranged is set before the call: if Arrange reads a child, that child's Resolve comes
        // here again and must not start it a second time.
        if (layout && !std::exchange(layout->_arranged, true)) layout->Arrange();
        const Rect around = parent->Area();
        const Vec2 corner = around.Min() + around.Size() * _anchorMin, size = around.Size() * (_anchorMax - _anchorMin);
        // In a parent of 400 by 300 with its pivot in the middle, anchors of (0, 0) and (1, 0.5)
        // give a room of 400 by 150 from (-200, -150).
        _room = {corner.x, corner.y, size.x, size.y};
    } else if (auto* canvas = Part<Canvas>()) {
        _room = canvas->Fit();
        // A canvas without a rectangle above it is exactly as large as its fit, so a size or
        // position set before is dropped.
        _sizeDelta = _anchoredPosition = {};
    }
    _size = _room.Size() + _sizeDelta;
    // Under an enabled layout group, the group decides the size and the fitter here isn't asked.
    if (!layout) _size = Fitted(_size);
    // Written back so that the size equals the room plus the delta; FieldsChanged relies on this
    // to see whether a size was changed.
    _sizeDelta = _size - _room.Size();
    _current = true;
    Place();
}

void Rectangle::Place() { object.transform.Place(_room.Min() + _room.Size() * _pivot + _anchoredPosition); }

void Rectangle::Move(Vec2 position) {
    Resolve();
    // The inverse of Place. It needs the room, hence the Resolve before it.
    _anchoredPosition = position - _room.Min() - _room.Size() * _pivot;
}

void Rectangle::ChildrenChanged() {
    if (Part<LayoutGroup>()) ContentOutdated();
}

void Rectangle::Outdate() {
    if (!_current) return;
    _current = false;
    if (auto* layout = Part<LayoutGroup>()) layout->_arranged = false;
    object.transform.MarkMoved();
    OutdateChildren();
}

void Rectangle::OutdateChildren() {
    for (Object* child : object.Children())
        if (Rectangle* below = Of(*child)) below->Outdate();
}

void Rectangle::SizeOutdated() {
    Outdate();
    // ContentOutdated carries the change further up if the parent has a size fitter, and otherwise
    // only has the parent's children arranged again.
    if (Rectangle* parent = Parent(); parent && parent->Part<LayoutGroup>()) parent->ContentOutdated();
}

void Rectangle::ContentOutdated() {
    if (Part<SizeFitter>()) return SizeOutdated();
    auto* layout = Part<LayoutGroup>();
    if (!layout) return;
    layout->_arranged = false;
    OutdateChildren();
}

Vec2 Rectangle::Fitted(Vec2 size, bool keepsWidth) const {
    const auto* fitter = Part<SizeFitter>();
    return fitter && fitter->IsEnabled() ? fitter->Fit(size, keepsWidth) : size;
}

static std::vector<Ref<Rectangle>>& WatchedRectangles() {
    static std::vector<Ref<Rectangle>> list;
    return list;
}

Subscription Rectangle::WatchSize(std::function<void()> handler) {
    // A change that earlier watchers haven't heard of yet must not get lost, so the size is noted
    // only when there are none.
    if (!_onSize) _toldSize = Size();
    if (!std::exchange(_watched, true)) WatchedRectangles().push_back(this);
    return _onSize.Add(std::move(handler));
}

// A handler may change other sizes, or the one that it hears of: that is told at once, too, but not for ever.
void Rectangle::TellSizes() {
    auto& list = WatchedRectangles();
    bool changed = true;
    for (int round = 0; changed && round < 8; ++round) {
        changed = false;
        // By index, as a handler may call WatchSize and make the list grow.
        for (size_t i = 0; i < list.size(); ++i) {
            Rectangle* watched = list[i].Get();
            if (!watched || !watched->IsRunning() || watched->Size() == watched->_toldSize) continue;
            // Noted before the handler runs, so that a size which the handler changes itself shows
            // up as new.
            watched->_toldSize = watched->_size;
            changed = true;
            Guarded([&] { watched->_onSize(); });
        }
    }
    // Rectangles that are gone or have no handlers left drop out. _watched becomes false with it,
    // so that a later WatchSize lists them again.
    std::erase_if(list, [](auto& ref) { return !ref || !(ref->_watched = bool(ref->_onSize)); });
}

static Rectangle& RectangleFor(Object& object) {
    Rectangle* found = Rectangle::Of(object);
    return found ? *found : object.Add<Rectangle>();
}

CanvasPart::CanvasPart() : rectangle(RectangleFor(object)) {}

// "top left", "bottom", "wide top", "fill": the middle where nothing else is said. Four numbers are the two points.
void Rectangle::SetAnchor(std::string words) {
    static const struct {
        std::string_view word;
        float Vec2::*axis;
        float min, max;
    } known[] = {{"left", &Vec2::x, 0, 0},   {"right", &Vec2::x, 1, 1}, {"wide", &Vec2::x, 0, 1},
                 {"bottom", &Vec2::y, 0, 0}, {"top", &Vec2::y, 1, 1},   {"high", &Vec2::y, 0, 1}};
    float points[] = {0.5f, 0.5f, 0.5f, 0.5f};
    if (words.find_first_of("0123456789") != words.npos) {
        ReadNumbers(words, points, 4);
        words.clear();
    }
    _anchorMin = {points[0], points[1]};
    _anchorMax = {points[2], points[3]};
    if (words == "fill") words = "wide high";
    for (std::string_view word : text::Split(words, ' ')) {
        auto meant = std::ranges::find(known, word, [](auto& one) { return one.word; });
        if (word.empty()) continue;
        if (meant == std::end(known)) throw FieldError("expected words such as top left, bottom, wide top, fill");
        // "wide top" sets x to 0 and 1 and y to 1 and 1, so the points are (0, 1) and (1, 1).
        _anchorMin.*meant->axis = meant->min;
        _anchorMax.*meant->axis = meant->max;
    }
    // As large as the room between the anchors, until a size is given.
    if (_anchorMin.x != _anchorMax.x) _sizeDelta.x = 0;
    if (_anchorMin.y != _anchorMax.y) _sizeDelta.y = 0;
}

void Rectangle::SetMargins(Border margins) {
    // Margins count inwards, offsets to the right and up: 10 on each side gives (10, 10) and (-10,
    // -10).
    SetOffsets({margins.left, margins.bottom}, {-margins.right, -margins.top});
}

// Where a clip has only moved the rectangle, a layout group around it isn't asked to place its children anew: it would
// put the rectangle back.
void Rectangle::FieldsChanged() {
    if (_current && _size == _room.Size() + _sizeDelta)
        Place();
    else
        SizeOutdated();
}

void Rectangle::Fields(FieldList& list) {
    Component::Fields(list);
    // The anchor stands before the size, because SetAnchor clears the size delta of a stretched
    // axis, and the margins after the pivot, because SetOffsets reads it.
    list.Add("anchor", this, setBy<&Rectangle::SetAnchor>);
    list.All("pivot, size, position", _pivot, _sizeDelta, _anchoredPosition);
    list.Add("margins", this, setBy<&Rectangle::SetMargins>);
}
COMPONENT(Rectangle)

}  // namespace engine
