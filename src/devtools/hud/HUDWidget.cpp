/*
 * Closes a panel once its tool can't be used, draws it otherwise, and keeps a dragged panel inside
 * its parent.
 */
#include "devtools/hud/HUDWidget.h"

#include "devtools/hud/HUDNode.h"
#include "engine/scene/Fields.h"

namespace devtools {

COMPONENT(DragComponent)

void HUDWidget::Update() {
    if (!ParentNode->IsVisible()) return ParentNode->DismissWidget();
    Draw();
}

void DragComponent::OnDrag(const engine::PointerEvent& event) {
    object.transform.SetWorldPosition(object.transform.WorldPosition() + event.delta);
    KeepInside(rectangle);
}

// What is larger than its room keeps its upper left corner there.
void KeepInside(engine::Rectangle& rectangle) {
    const engine::Rect room = rectangle.Parent()->Area(), own = rectangle.Area();
    const engine::Vec2 at = rectangle.object.transform.Position().xy();
    const engine::Vec2 lower = room.Min() - own.Min() - at, upper = room.Max() - own.Max() - at;
    // In a room from 0 to 100, a panel from 90 to 120 has upper.x = -20 and moves left by 20. One
    // too wide is held by lower.x.
    const engine::Vec2 way{std::max(std::min(0.f, upper.x), lower.x), std::min(std::max(0.f, lower.y), upper.y)};
    rectangle.SetAnchoredPosition(rectangle.AnchoredPosition() + way);
}

}  // namespace devtools
