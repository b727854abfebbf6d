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
    bool PlaySound = true;  // for the next click

    void ManualClick();  // by code, without its sound

    virtual void Lock();
    virtual void Unlock();
    void Show() { AnimateShow(); }
    void Hide() { AnimateHide(); }

    void OnPointerDown(const engine::PointerEvent&) override;
    void OnPointerUp(const engine::PointerEvent&) override { PressTo(1); }  // also if it was locked meanwhile
    void Fields(engine::FieldList& list) override;

protected:
    void Created() override;
    virtual void AnimateShow() {}
    virtual void AnimateHide() {}
    virtual void PerformOnClick();  // before the listeners hear of it; the base makes the sound

    engine::Button& Control() const;

private:
    void PressTo(float scale);

    engine::Ref<engine::Picture> _touchArea;  // a larger area than its picture, if it has one
    engine::Tween _tweener;
    Subscription _clicks;
};

}  // namespace ui
