/*
 * Animates an icon and its background together, and tints the icon along with the button's lock.
 */
#include "ui/components/IconButton.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(IconButton, BaseButton, _icon, _background)

void IconButton::PrepareForAnimation(float delayCoeff) {
    constexpr float ANIM_DELAY = 0.08f;
    // The third place after the first, 3, waits 0.24 seconds.
    _delay = delayCoeff * ANIM_DELAY;
    for (const auto& part : {_background, _icon}) part->object.transform.SetScale({0, 0, 1});
}

void IconButton::ScaleParts(float scale, engine::Ease ease, const Event<>& onDone) {
    constexpr float ANIM_DURATION = 0.16f;
    auto grow = [&](engine::Picture& part) {
        return ScaleTo(part.object, scale, ANIM_DURATION).SetEase(ease).SetDelay(_delay);
    };
    grow(*_background);
    // Both parts take equally long, so the icon alone reports the end. The event is held by
    // reference and must outlive the animation, as this button's own events do.
    grow(*_icon).OnComplete(While(this, [&onDone] { onDone(); }));
}

void IconButton::PerformOnClick() {
    Bounce(1.1f);
    BaseButton::PerformOnClick();
}

void IconButton::Lock() {
    _icon->SetTint(Control().StateTints().disabled);
    BaseButton::Lock();
}

void IconButton::Unlock() {
    _icon->SetTint(Control().StateTints().normal);
    BaseButton::Unlock();
}

}  // namespace ui
