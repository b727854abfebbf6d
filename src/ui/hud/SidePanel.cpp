/*
 * Shows a side panel only while two things hold, that its set has called for it and that it is
 * wanted, and stacks children into columns. Each of the two is remembered alone, so they may
 * change in either order.
 */
#include "ui/hud/SidePanel.h"

#include <algorithm>

#include "engine/scene/Fields.h"

namespace ui {

using engine::Vec2;

// ---- SidePanel

void SidePanel::SetWanted(bool wanted) {
    if (std::exchange(_isWanted, wanted) == wanted || !_isCalled) return;
    wanted ? PanelVerticalGroup::Show() : PanelVerticalGroup::Hide();
}

void SidePanel::Show() {
    _isCalled = true;
    if (_isWanted) PanelVerticalGroup::Show();
}

void SidePanel::Hide() {
    _isCalled = false;
    PanelVerticalGroup::Hide();
}

void SidePanel::HideImmediate() {
    _isCalled = false;
    PanelVerticalGroup::HideImmediate();
    object.SetActive(false);
}

// ---- ColumnLayout

COMPONENT(ColumnLayout, LayoutGroup, _spacing)

void ColumnLayout::Arrange() {
    const Vec2 room = Inner(rectangle.Size());
    const bool isRight = _align == engine::Align::Right, isLow = _verticalAlign == engine::VerticalAlign::Bottom;
    Vec2 at;  // from the corner
    float columnWidth = 0;
    for (engine::Rectangle* child : Taking()) {
        const Vec2 size = SizeOf(*child, 0);
        // With a height of 100, a spacing of 10 and children 40 high, two fit at 0 and 50; the
        // third would end at 140 and begins a new column. A child higher than the room stays at
        // the start of its column, since at.y is 0 there.
        if (at.y > 0 && at.y + size.y > room.y) at = {at.x + std::exchange(columnWidth, 0.f) + _spacing, 0};
        columnWidth = std::max(columnWidth, size.x);
        Put(*child, {isRight ? room.x - at.x - size.x : at.x, isLow ? room.y - at.y - size.y : at.y}, size);
        at.y += size.y + _spacing;
    }
}

// It is given its size: what it wants depends on it.
Vec2 ColumnLayout::Wanted(float) { return rectangle.Size(); }

}  // namespace ui
