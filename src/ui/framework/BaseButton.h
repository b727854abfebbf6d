#pragma once
#include "base/Event.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Picture.h"
#include "engine/motion/Tween.h"

namespace ui {

// The base of all buttons of the game, beside the engine's button on the same object: it gives way under the finger,
// and says who was clicked. Size it by its rectangle, since a press leaves its scale at 1.
class BaseButton : public engine::Component, public engine::PointerDownHandler, public engine::PointerUpHandler {
public:
    Event<BaseButton&> OnClick;
    bool PlaySound = true;  // whether the next click makes a sound

    void ManualClick();  // clicks by code, without a sound

    virtual void Lock();
    virtual void Unlock();
    void Show() { AnimateShow(); }
    void Hide() { AnimateHide(); }

    void OnPointerDown(const engine::PointerEvent&) override;
    // The button comes back up, also if it was locked meanwhile.
    void OnPointerUp(const engine::PointerEvent&) override { PressTo(1); }
    void Fields(engine::FieldList& list) override;

protected:
    void Created() override;
    void Disabled() override;
    virtual void AnimateShow() {}
    virtual void AnimateHide() {}
    virtual void PerformOnClick();  // called before listeners hear of a click; the base makes the sound
    void Bounce(float height = 1.08f);

    engine::Button& Control() const;

private:
    void PressTo(float scale);

    engine::Ref<engine::Picture> _touchArea;  // a larger area that can be touched, if the button has one
    engine::Tween _tweener;
    bool _isPressed = false;
    Subscription _clicks;
};

}  // namespace ui
