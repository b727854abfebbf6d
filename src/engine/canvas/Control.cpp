/*
 * Colours a control's graphic by its state. Pointer events only set _over and _pressed; LateUpdate
 * then asks Wanted for the tint and fades towards it. The tint aimed at is remembered by its
 * address within _tints, so a change of state is noticed even between equal colours.
 */
#include "engine/canvas/Control.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/scene/Fields.h"

namespace engine {

bool Control::IsInteractive() const { return _interactive && OpacityGroup::Interactive(&object); }

void Control::OnPointerEnter(const PointerEvent&) { _over = true; }
void Control::OnPointerExit(const PointerEvent&) { _over = false; }
void Control::OnPointerDown(const PointerEvent&) { _pressed = true; }
void Control::OnPointerUp(const PointerEvent&) { _pressed = false; }

// A control keeps its colours while only a group above it forbids its use, as a window does on its way to the screen.
const Color& Control::Wanted() const {
    if (!_interactive) return _tints.disabled;
    // A press that has slid off the control shows the normal tint, and the pressed one again when
    // it comes back.
    return _pressed && _over ? _tints.pressed : _over ? _tints.over : _tints.normal;
}

void Control::Enabled() {
    _over = _pressed = false;
    _toward = &Wanted();
    _from = _tint = *_toward;
    // Left at 0 although both ends are equal, so that the next LateUpdate still hands the tint to
    // the graphic.
    _way = 0;
}

void Control::LateUpdate() {
    if (const Color* wanted = &Wanted(); wanted != _toward) {
        // Starts from the tint now shown, so a change in the middle of a fade doesn't jump.
        _from = _tint;
        _toward = wanted;
        _way = 0;
    }
    if (_way >= 1) return;
    // With a fade of 0.1 and frames of 0.025 seconds this takes four frames. A fade of zero
    // arrives at once, without a division by it.
    _way = _tints.fade > 0 ? std::min(1.f, _way + Clock::Instance().UnscaledDelta() / _tints.fade) : 1;
    _tint = Lerp(_from, *_toward, _way);
    if (Graphic* target = _target ? _target.Get() : rectangle.Part<Graphic>()) target->SetTint(_tint);
}

COMPONENT_FIELDS(Control, CanvasPart, Optional(_target), _interactive, _tints.normal, _tints.over, _tints.pressed,
                 _tints.disabled, _tints.fade)

}  // namespace engine
