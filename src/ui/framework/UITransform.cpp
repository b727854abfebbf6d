/*
 * Shrinks and shifts a rectangle by an offset, counted from the size and place noted in Start,
 * which therefore has to run first.
 */
#include "ui/framework/UITransform.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(UITransform)

void UITransform::Start() {
    _initialSize = rectangle.SizeDelta();
    _initialPosition = rectangle.AnchoredPosition();
}

void UITransform::SetSafeAreaOffset(engine::Vec2 offset) {
    // Room at the left is a positive x and room at the top a negative y, hence the two signs:
    // {100, -60} takes 100 from the width and 60 from the height. With the pivot in the middle,
    // the move by {50, -30} leaves the right and lower edges where they were.
    rectangle.SetSizeDelta({_initialSize.x - offset.x, _initialSize.y + offset.y});
    rectangle.SetAnchoredPosition(_initialPosition + offset * 0.5f);
}

}  // namespace ui
