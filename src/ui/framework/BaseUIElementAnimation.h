#pragma once
#include "base/Event.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace ui {

// How a part of a window comes and goes by itself, once the window stands.
class BaseUIElementAnimation : public engine::Component {
public:
    virtual void Prepare() {}  // hides the part until it is shown
    virtual void AnimateShow() {}
    virtual void AnimateHide() {}

    void Fields(engine::FieldList& list) override;

protected:
    float _delay = 0, _duration = 0.28f;
};

// Drops into its place from above, or climbs there from a height below 0, and gives a little. It can be touched once it
// is there.
class UIDropdownAnimation final : public BaseUIElementAnimation {
public:
    Event<> OnShown;
    void SetDelay(float delay) { _delay = delay; }

    void Prepare() override;
    void AnimateShow() override;
    void AnimateHide() override;
    void Fields(engine::FieldList& list) override;

private:
    void Created() override;

    float _dropHeight = 60;
    engine::Ref<engine::OpacityGroup> _opacityGroup;
    engine::Vec3 _targetPosition;
    engine::Tween _sequence;
};

// Fades a text in.
class UITextAnimation final : public BaseUIElementAnimation {
public:
    void Prepare() override;
    void AnimateShow() override;
    void AnimateHide() override;
};

}  // namespace ui
