#pragma once
#include "base/Event.h"
#include "core/Action.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Picture.h"
#include "engine/canvas/Pointers.h"
#include "engine/motion/Tween.h"

namespace ui {

// Dims everything below the topmost window, and hears the taps beside it.
class WindowsHider final : public engine::Component,
                           public engine::PointerDownHandler,
                           public engine::PointerClickHandler {
public:
    static constexpr float FULL_ALPHA = 0.8f, SHOW_DURATION = 0.2f, HIDE_DURATION = 0.15f;

    // Makes a hider over the whole layer, which isn't seen at first.
    static WindowsHider& Create(engine::Object& layer);

    Event<> OnHiderClick;
    Event<> OnHiderHide;  // told when the hider has gone

    void TryShow();
    void TryHide(bool immediate);

    // While it is locked a tap beside the window does nothing.
    void LockState() { _isLocked = true; }
    void UnlockState() { _isLocked = false; }
    // A tap that has begun already does nothing: it was meant for what was there before.
    void ForgetTap() { _isTapped = false; }
    void ChangeTargetColor(engine::Color color) { _targetColor = color; }

    void OnPointerDown(const engine::PointerEvent&) override { _isTapped = true; }
    void OnPointerClick(const engine::PointerEvent&) override;

private:
    enum class State { Showing, Show, Hiding, Hide };
    void Created() override;
    void FadeTo(engine::Color color, float duration, core::Action onDone);
    void OnHidden();

    engine::Picture& _view = object.Add<engine::Picture>();
    engine::OpacityGroup& _group = object.Add<engine::OpacityGroup>();
    State _state = State::Hide;
    engine::Color _targetColor{0, 0, 0, FULL_ALPHA};
    engine::Tween _tweener;
    bool _isLocked = false, _isTapped = false;
};

}  // namespace ui
