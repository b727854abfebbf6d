/*
 * Fades one picture over the whole layer in and out, and passes on taps that both began and ended
 * on it. TryShow and TryHide move the state through Showing, Show, Hiding and Hide, and a call
 * towards the state it is in or heading for does nothing. Both may break into a running fade,
 * which goes on from the present colour.
 */
#include "ui/framework/WindowsHider.h"

namespace ui {

static constexpr engine::Color ClearColor{0, 0, 0, 0};

WindowsHider& WindowsHider::Create(engine::Object& layer) { return layer.AddChild("WindowsHider").Add<WindowsHider>(); }

void WindowsHider::Created() {
    _view.rectangle.SetAnchors({0, 0}, {1, 1});
    _view.rectangle.SetOffsets({0, 0}, {0, 0});
    _view.SetColor(ClearColor);
    _view.SetEnabled(false);
    _group.SetInteractive(false);
    _group.SetCatchesInput(false);
}

void WindowsHider::OnPointerClick(const engine::PointerEvent&) {
    if (_isTapped && !_isLocked) OnHiderClick();
}

// Half faded in, it takes half the time.
void WindowsHider::FadeTo(engine::Color color, float duration, core::Action onDone) {
    _tweener.Kill();
    _tweener = engine::Animate<engine::Color>([this] { return _view.Color(); },
                                              [this](engine::Color now) { _view.SetColor(now); }, color, duration)
                   .SetOwner(this)
                   .OnComplete(std::move(onDone));
}

void WindowsHider::TryShow() {
    if (_state == State::Showing || _state == State::Show) return;
    // Input is caught from the start of the fade, but the group is interactive only at its end.
    _group.SetCatchesInput(true);
    _state = State::Showing;
    _view.SetEnabled(true);
    // From alpha 0.4 half the way is left: (1 - 0.4 / 0.8) * 0.2 = 0.1 seconds.
    FadeTo(_targetColor, (1 - _view.Color().a / FULL_ALPHA) * SHOW_DURATION, [this] {
        _state = State::Show;
        _group.SetInteractive(true);
    });
}

void WindowsHider::TryHide(bool immediate) {
    if (_state == State::Hiding || _state == State::Hide) return;
    _state = State::Hiding;
    _group.SetInteractive(false);
    if (!immediate) return FadeTo(ClearColor, _view.Color().a / FULL_ALPHA * HIDE_DURATION, [this] { OnHidden(); });
    // A fade in that still runs would otherwise set the state back to Show.
    _tweener.Kill();
    _view.SetColor(ClearColor);
    OnHidden();
}

void WindowsHider::OnHidden() {
    _view.SetEnabled(false);
    _state = State::Hide;
    _group.SetCatchesInput(false);
    OnHiderHide();
}

}  // namespace ui
