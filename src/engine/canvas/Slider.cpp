/*
 * Turns a press or a drag into a value between the limits, and the value into anchors for the fill
 * and the handle. Both pointer handlers pass through Follow to SetValue, which shows the new value
 * before it tells the listeners.
 */
#include "engine/canvas/Slider.h"

#include <algorithm>

#include "engine/canvas/Picture.h"
#include "engine/scene/Fields.h"

namespace engine {

void Slider::SetValue(float value) {
    // The inner max keeps the range valid for std::clamp when the limits are reversed: with 5 and
    // 2, each value becomes 5.
    value = std::clamp(value, _min, std::max(_min, _max));
    if (std::exchange(_value, value) == value) return;
    Show();
    OnChanged(value);
}

void Slider::Show() {
    // Between 10 and 20, a value of 15 gives 0.5. Equal limits give 0 instead of a division by
    // zero.
    const float part = _max > _min ? (_value - _min) / (_max - _min) : 0;
    if (_fill) {
        auto* picture = _fill->object.Get<Picture>();
        if (picture && picture->FillsUp())
            picture->SetFill(part);
        else
            _fill->SetAnchors({0, 0}, _vertical ? Vec2{1, part} : Vec2{part, 1});
    }
    if (_handle) {
        const Vec2 min = _handle->AnchorMin(), max = _handle->AnchorMax();
        _vertical ? _handle->SetAnchors({min.x, part}, {max.x, part})
                  : _handle->SetAnchors({part, min.y}, {part, max.y});
    }
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsInteractive()) return;
    const Rect area = rectangle.Area();
    const Vec2 point = rectangle.ScreenToLocal(event.position) - area.Min();
    SetValue(Lerp(_min, _max, _vertical ? point.y / area.height : point.x / area.width));
}

COMPONENT(Slider, Control, Optional(_fill), Optional(_handle), _min, _max, _value, _vertical)

}  // namespace engine
