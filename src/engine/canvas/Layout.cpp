/*
 * Sizes and places the children of layout groups, and fits rectangles to their content. Arrange()
 * takes the room within the margins, measures the active children and writes their places with
 * Put(). Wanted() does the same sums without placing anything, and SizeFitter asks it for the size
 * of a whole group. Since Put() overwrites a child's size, LayoutElement remembers the one from
 * before.
 */
#include "engine/canvas/Layout.h"

#include <algorithm>

#include "engine/canvas/Graphic.h"
#include "engine/scene/Fields.h"

namespace engine {

LayoutGroup::LayoutGroup() { BeFoundAs(this); }

void LayoutGroup::SetMargins(const Border& margins) {
    _margins = margins;
    ContentChanged();
}

std::vector<Rectangle*> LayoutGroup::Taking() const {
    std::vector<Rectangle*> taking;
    for (Object* child : object.Children())
        if (Rectangle* below = Rectangle::Of(*child); below && child->ActiveSelf()) taking.push_back(below);
    return taking;
}

Vec2 LayoutGroup::SizeOf(Rectangle& child, float width) {
    auto* element = child.Part<LayoutElement>();
    const Vec2 own = element ? element->OwnSize(child._sizeDelta) : child._sizeDelta;
    // A given width is kept while the height may still follow from it. The minimum size comes last
    // and so wins over both.
    const Vec2 size = child.Fitted(width > 0 ? Vec2{width, own.y} : own, width > 0);
    return element ? element->Enlarged(size) : size;
}

void LayoutGroup::Put(Rectangle& child, Vec2 upperLeft, Vec2 size) const {
    // Anchored to the parent's upper left corner, with y pointing up. For margins of 10 left and 5
    // top, a child of 40 x 20 with its pivot in the middle, put at (0, 30), gets the position (30,
    // -45).
    child._anchorMin = child._anchorMax = {0, 1};
    child._sizeDelta = size;
    child._anchoredPosition = {_margins.left + upperLeft.x + size.x * child._pivot.x,
                               -_margins.top - upperLeft.y - size.y * (1 - child._pivot.y)};
}

Vec2 LayoutGroup::Inner(Vec2 size) const {
    return {size.x - _margins.left - _margins.right, size.y - _margins.top - _margins.bottom};
}

// How much of the free room lies before the content.
static float Before(float room, Align align) { return room * static_cast<float>(align) / 2; }
// Values 0, 1 and 2 put none, half or all of the room before the content. Negative room makes
// content that is too large stick out by the same rule.
static float Before(float room, VerticalAlign align) { return room * static_cast<float>(align) / 2; }

void LineLayout::SetSpacing(float spacing) {
    _spacing = spacing;
    ContentChanged();
}

struct LineLayout::Line {
    std::vector<Rectangle*> children;
    std::vector<Vec2> sizes;
    Vec2 size;  // of all together
};

// `room` is what there is for the children; 0 where they decide.
LineLayout::Line LineLayout::Measure(Vec2 room) const {
    Line line{Taking(), {}, {}};
    const float spacing = _spacing * std::max(0.f, static_cast<float>(line.children.size()) - 1);
    float& along = _vertical ? room.y : room.x;
    // From here on this is one child's share: 320 for three children with a spacing of 10 gives
    // 100 each. Without children the loop below doesn't run, so the quotient isn't used.
    if (along > 0) along = (along - spacing) / static_cast<float>(line.children.size());
    for (Rectangle* child : line.children) {
        Vec2 size = SizeOf(*child, _stretchWidth ? room.x : 0);
        if (_stretchHeight && room.y > 0) size.y = room.y;
        line.sizes.push_back(size);
        line.size = _vertical ? Vec2{std::max(line.size.x, size.x), line.size.y + size.y}
                              : Vec2{line.size.x + size.x, std::max(line.size.y, size.y)};
    }
    (_vertical ? line.size.y : line.size.x) += spacing;
    return line;
}

void LineLayout::Arrange() {
    const Vec2 room = Inner(rectangle.Size());
    const Line line = Measure(room);
    // Across the line, the loop sets the place anew for each child, by that child's own size.
    Vec2 at{Before(room.x - line.size.x, _align), Before(room.y - line.size.y, _verticalAlign)};
    for (size_t i = 0; i < line.children.size(); ++i) {
        const Vec2 size = line.sizes[i];
        if (_vertical)
            at.x = Before(room.x - size.x, _align);
        else
            at.y = Before(room.y - size.y, _verticalAlign);
        Put(*line.children[i], at, size);
        (_vertical ? at.y : at.x) += (_vertical ? size.y : size.x) + _spacing;
    }
}

Vec2 LineLayout::Wanted(float width) {
    const float inner = width > 0 ? Inner({width, 0}).x : 0;
    // Inner({}) is the margins taken from nothing, so subtracting it adds them: with 10 on either
    // side, 100 becomes 120.
    return Measure({inner, 0}).size - Inner({});
}

size_t GridLayout::Columns(size_t count, float width) const {
    if (_columns > 0) return static_cast<size_t>(_columns);
    // At least 1 even without children, because the callers divide by it.
    if (width <= 0) return std::max<size_t>(count, 1);
    // A row has one gap less than cells, so one spacing is added to the width: 320 with cells of
    // 100 and a spacing of 10 gives 330 / 110 = 3. The 0.01 keeps a rounding error from costing a
    // column.
    return static_cast<size_t>(std::max(1.f, (width + _spacing.x + 0.01f) / (_cellSize.x + _spacing.x)));
}

static Vec2 CellsSize(Vec2 cell, Vec2 spacing, size_t columns, size_t rows) {
    return (cell + spacing) * Vec2{static_cast<float>(columns), static_cast<float>(rows)} - spacing;
}

void GridLayout::Arrange() {
    const Vec2 room = Inner(rectangle.Size());
    const std::vector<Rectangle*> children = Taking();
    const size_t count = children.size(), columns = Columns(count, room.x), rows = (count + columns - 1) / columns;
    const float top = Before(room.y - CellsSize(_cellSize, _spacing, columns, rows).y, _verticalAlign);
    for (size_t i = 0; i < count; ++i) {
        // The last row may be shorter and is aligned by itself: 7 children in 3 columns make 3
        // rows, the last with 1 cell.
        const size_t row = i / columns, inRow = std::min(columns, count - row * columns);
        const float left = Before(room.x - CellsSize(_cellSize, _spacing, inRow, 1).x, _align);
        const Vec2 cell{static_cast<float>(i % columns), static_cast<float>(row)};
        Put(*children[i], Vec2{left, top} + (_cellSize + _spacing) * cell, _cellSize);
    }
}

Vec2 GridLayout::Wanted(float width) {
    const size_t count = Taking().size();
    // Just the margins; CellsSize() would return a negative spacing for no rows.
    if (count == 0) return Inner({}) * -1;
    const size_t columns = Columns(count, width > 0 ? Inner({width, 0}).x : 0);
    return CellsSize(_cellSize, _spacing, std::min(columns, count), (count + columns - 1) / columns) - Inner({});
}

LayoutElement::LayoutElement() { BeFoundAs(this); }

// A layout writes the size that it gives into the child's rectangle. As long as that still stands there, the size that
// the child wants is the one from before.
Vec2 LayoutElement::OwnSize(Vec2 current) const { return current == _given ? _own : current; }

Vec2 LayoutElement::Enlarged(Vec2 size) {
    // With a minimum width of 60, a child of 40 x 20 is given 60 x 20, but 40 x 20 is kept as its
    // own size, so a smaller minimum can shrink it again.
    _own = size;
    return _given = {std::max(size.x, _minSize.x), std::max(size.y, _minSize.y)};
}

void LayoutElement::SetMinSize(Vec2 size) {
    _minSize = size;
    SizeChanged();
}

SizeFitter::SizeFitter() { BeFoundAs(this); }

Vec2 SizeFitter::Fit(Vec2 size, bool keepsWidth) const {
    auto* layout = rectangle.Part<LayoutGroup>();
    auto* graphic = rectangle.Part<Graphic>();
    auto wanted = [&](float width) {
        // A layout group goes before a graphic on the same object, which may be just its
        // background.
        return layout ? layout->Wanted(width) : graphic ? graphic->Wanted(width) : Vec2();
    };
    // The width is settled first because the height can depend on it, as with a text that wraps.
    if (_width && !keepsWidth) size.x = wanted(0).x;
    if (_height) size.y = wanted(size.x).y;
    return size;
}

COMPONENT_FIELDS(LayoutGroup, CanvasPart, _margins, _align, _verticalAlign)
COMPONENT_FIELDS(LineLayout, LayoutGroup, _spacing, _stretchWidth, _stretchHeight)
COMPONENT(HorizontalLayout)
COMPONENT(VerticalLayout)
COMPONENT(GridLayout, LayoutGroup, _cellSize, _spacing, _columns)
COMPONENT(LayoutElement, CanvasPart, _minSize)
COMPONENT(SizeFitter, CanvasPart, _width, _height)

}  // namespace engine
