#pragma once
#include "base/Event.h"
#include "ui/framework/WindowsHider.h"

namespace ui {

bool IsScreenCovered();  // whether one of the overlays covers the screen

// The base of what covers the whole screen for a moment. It has a hider of its own behind its content, and is switched
// off between its shows.
class Overlay : public engine::Component {
public:
    bool CanCloseByHider = true;  // whether a tap beside the content closes the overlay, once it stands
    Event<Overlay&> OnHideDone;

    virtual void Show();
    virtual void Hide();
    void HideByItself();  // lets the overlay go by itself after three seconds

protected:
    // For so many seconds a quick second tap is still meant for what the first one was.
    static constexpr float SECOND_TAP = 0.4f;

    void Created() override;
    void Destroyed() override { ClearAnimation(); }

    // Whoever animates calls these two bases when that is done.
    virtual void AnimateShowChildren() { OnAnimateShowDone(); }
    virtual void AnimateHideChildren() { OnAnimateHideDone(); }
    virtual void OnAnimateShowDone();
    void OnAnimateHideDone();

    virtual void ClearAnimation() {}
    virtual void AttachListeners() {}
    void DetachListeners() { listeners.clear(); }

    WindowsHider& Hider() const { return *_hider; }
    Subscriptions listeners;
    core::Action _closeCallback;  // called once, when the overlay has gone

private:
    engine::Ref<WindowsHider> _hider;
    Subscription _hiderClicks;
    engine::Tween _stay;
    bool _isHiding = false;
};

}  // namespace ui
