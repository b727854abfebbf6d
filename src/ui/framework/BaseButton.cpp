/*
 * Turns clicks of the engine's button into OnClick with a sound, and shrinks the button while it
 * is pressed. Created subscribes to the control; a click then runs PerformOnClick before the
 * listeners. PressTo and Bounce share _tweener and kill what runs there, so that two animations
 * don't pull at the same scale.
 */
#include "ui/framework/BaseButton.h"

#include "core/audio/AudioController.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT_FIELDS(BaseButton, Component, Optional(_touchArea), PlaySound)

void BaseButton::Created() {
    if (_touchArea) {
        _touchArea->SetTouchable(true);
        Control().SetTarget(_touchArea.Get());
    }
    _clicks = Control().OnClick.Add([this] {
        PerformOnClick();
        // Silence lasts for one click. It is lifted before the listeners run, so one that clears
        // PlaySound silences the next click.
        PlaySound = true;
        OnClick(*this);
    });
}

engine::Button& BaseButton::Control() const { return *object.Get<engine::Button>(); }

void BaseButton::ManualClick() {
    PlaySound = false;
    Control().Click();
    PlaySound = true;  // also if it was locked
}

void BaseButton::PerformOnClick() {
    if (PlaySound) core::AudioController::PlayClip(*this, "click", 1, false, core::AudioController::EType::Sound);
}

void BaseButton::Lock() { Control().SetInteractive(false); }
void BaseButton::Unlock() { Control().SetInteractive(true); }

void BaseButton::OnPointerDown(const engine::PointerEvent&) {
    if (Control().IsInteractive()) PressTo(0.95f);
}

// It isn't told then that the finger is lifted.
void BaseButton::Disabled() {
    if (!_isPressed) return;
    PressTo(1);
    // Jumps to full size at once, so the button isn't still small when it is enabled again.
    _tweener.Complete();
}

void BaseButton::PressTo(float scale) {
    _isPressed = scale < 1;
    _tweener.Kill();
    _tweener = ScaleTo(object, scale, 0.2f);
}

void BaseButton::Bounce(float height) {
    engine::Sequence bounce;
    bounce.Append(ScaleTo(object, 0.9f, 0.08f));
    bounce.Append(ScaleTo(object, height, 0.17f));
    bounce.Append(ScaleTo(object, 1, 0.08f));
    _tweener.Kill();
    _tweener = bounce;
}

}  // namespace ui
