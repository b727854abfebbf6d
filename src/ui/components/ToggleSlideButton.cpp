/*
 * Flips a switch on each tap: the state and the background change at once, while the knob slides
 * to the guide object of its new end.
 */
#include "ui/components/ToggleSlideButton.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(ToggleSlideButton, BaseButton, _background, _toggle, _enabledBackground, _disabledBackground, _leftGuiding,
          _rightGuiding)

void ToggleSlideButton::SetIsToggled(bool toggled) {
    constexpr float TOGGLE_ANIM_DURATION = 0.1f;
    _isToggled = toggled;
    _background->SetSprite(toggled ? _enabledBackground : _disabledBackground);
    const engine::Object& end = toggled ? *_rightGuiding : *_leftGuiding;
    // Ends a slide that is still under way, so that two of them don't pull the knob to different
    // ends.
    _tween.Kill();
    _tween = MoveXTo(_toggle->object, end.transform.Position().x, TOGGLE_ANIM_DURATION);
}

void ToggleSlideButton::PerformOnClick() {
    BaseButton::PerformOnClick();
    SetIsToggled(!_isToggled);
}

}  // namespace ui
