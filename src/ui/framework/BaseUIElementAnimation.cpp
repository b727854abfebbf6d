/*
 * Brings single parts of a window in and out: one animation drops an object into place, the other
 * fades a label. Prepare makes the part invisible, and AnimateShow then brings it in after _delay.
 * The drop relies on the group and the resting place taken in Created, and keeps its tween in
 * _sequence; the text animation stores nothing of its own.
 */
#include "ui/framework/BaseUIElementAnimation.h"

#include "core/tween/GuardedTweens.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT_FIELDS(BaseUIElementAnimation, Component, _delay, _duration)
COMPONENT(UIDropdownAnimation, BaseUIElementAnimation, _dropHeight)
COMPONENT(UITextAnimation)

void UIDropdownAnimation::Created() {
    _opacityGroup = &object.Add<engine::OpacityGroup>();
    // Taken once, because AnimateShow moves the object away from here; reading it later could take
    // a place in mid-drop.
    _targetPosition = object.transform.Position();
}

void UIDropdownAnimation::Prepare() {
    _sequence.Kill();
    _opacityGroup->SetOpacity(0);
    _opacityGroup->SetCatchesInput(false);
}

void UIDropdownAnimation::AnimateShow() {
    const float half = _duration / 2, quarter = _duration / 4;
    // Set at once, not after the delay, so the part waits at the start of its drop.
    object.transform.SetPosition(_targetPosition + engine::Vec3{0, _dropHeight, 0});
    engine::Sequence drop;
    drop.Insert(0, MoveYTo(object, _targetPosition.y, half));
    drop.Insert(0, core::DOFadeDbg(_opacityGroup.Get(), "UIDropdownAnimation", 1, half));
    // With a duration of 0.28 the part arrives at 0.14 seconds, is squashed until 0.21 and has its
    // own shape again at 0.28, all counted after the delay.
    drop.Insert(half, ScaleTo(object, engine::Vec3{1.05f, 0.95f, 1}, quarter));
    drop.Insert(half + quarter, ScaleTo(object, 1, quarter).SetEase(engine::Ease::OutBack));
    _sequence = drop.SetDelay(_delay).SetOwner(this).OnComplete([this] {
        _opacityGroup->SetCatchesInput(true);
        OnShown();
    });
}

void UIDropdownAnimation::AnimateHide() {
    _sequence.Kill();
    _sequence = core::DOFadeDbg(_opacityGroup.Get(), "UIDropdownAnimation", 0, _duration / 4);
}

static engine::Tween FadeText(engine::Object& object, float to, float duration) {
    return core::DOFadeDbg(object.Get<engine::Label>(), "UITextAnimation", to, duration);
}

void UITextAnimation::Prepare() {
    auto* text = object.Get<engine::Label>();
    engine::Color color = text->Color();
    // Only alpha changes, so the fade brings back the label's own colour.
    color.a = 0;
    text->SetColor(color);
}

void UITextAnimation::AnimateShow() { FadeText(object, 1, _duration).SetDelay(_delay); }
void UITextAnimation::AnimateHide() { FadeText(object, 0, _duration); }

}  // namespace ui
