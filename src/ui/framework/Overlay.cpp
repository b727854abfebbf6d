/*
 * Runs the show and hide of a full-screen overlay together with its hider. Show switches the
 * object on and starts the content's animation, whose end lets taps on the hider close it. Hide
 * plays the content out first; OnAnimateHideDone then sends the hider away, and only the hider's
 * own end switches the object off and raises OnHideDone.
 */
#include "ui/framework/Overlay.h"

#include <algorithm>

#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowManager.h"

namespace ui {

static bool HasOverlay(const engine::Object& layer) {
    return std::ranges::any_of(layer.Children(),
                               [](const engine::Object* part) { return part->ActiveSelf() && part->Get<Overlay>(); });
}

// One that has made way for windows covers the rest when they have gone.
bool IsScreenCovered() {
    const UiCanvas& layers = *UiCanvas::Instance();
    return HasOverlay(layers.UiUpperLayer()) ||
           (HasOverlay(layers.WelcomeLayer()) && !WindowManager::Instance()->HasOpenedWindows());
}

void Overlay::Created() {
    _hider = &WindowsHider::Create(object);
    _hider->object.SetSiblingIndex(0);
    listening += _hider->OnHiderHide.Add([this] {
        object.SetActive(false);
        OnHideDone(*this);
    });
}

void Overlay::Show() {
    object.SetActive(true);
    object.BringToFront();
    _isHiding = false;
    DetachListeners();  // it may still be there
    AttachListeners();
    AnimateShowChildren();
    _hider->TryShow();
}

void Overlay::OnAnimateShowDone() {
    if (CanCloseByHider) _hiderClicks = _hider->OnHiderClick.Add([this] { Hide(); });
}

void Overlay::Hide() {
    // The flag stays set until the next Show, so a tap and the timer together still hide it only
    // once.
    if (std::exchange(_isHiding, true)) return;
    _stay.Kill();
    DetachListeners();
    _hiderClicks.reset();
    AnimateHideChildren();
}

void Overlay::HideByItself() {
    _stay.Kill();
    _stay = engine::DelayedCall(3, [this] { Hide(); }).SetOwner(this);
}

// It may have been shown again meanwhile.
void Overlay::OnAnimateHideDone() {
    if (!_isHiding) return;
    _hider->TryHide(false);
    // The callback is taken out before it is called, so it runs once even if it shows the overlay
    // again or sets a new one.
    if (_closeCallback) std::exchange(_closeCallback, {})();
}

}  // namespace ui
