/*
 * Shows two overlays for a running request, each fetched by its name from the canvas. The throbber
 * holds a Wait from Show to Hide, to which the handlers of answers are bound. The clock goes in
 * two steps: Hide starts a clip, and the animator's event ends the overlay.
 */
#include "ui/windows/screen/WaitingOverlays.h"

#include "engine/scene/Fields.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

COMPONENT(ThrobberLoadingOverlay)
COMPONENT(ClocksLoaderOverlay, Overlay, _animator)

ThrobberLoadingOverlay& ShowThrobberLoadingOverlay() {
    auto& overlay = *UiCanvas::Instance()->UpperPart("ThrobberLoadingOverlay").Get<ThrobberLoadingOverlay>();
    overlay.Show();
    return overlay;
}

void ThrobberLoadingOverlay::Show() {
    // Replaces a wait that still runs, so a late answer to the earlier request no longer hides
    // this one.
    wait.emplace();
    Overlay::Show();
}

void ThrobberLoadingOverlay::AnimateShowChildren() {
    _deaf.Kill();
    _deaf = engine::DelayedCall(SECOND_TAP, [this] {
                // A tap made during the delay is dropped before the overlay counts as shown.
                Hider().ForgetTap();
                OnAnimateShowDone();
            }).SetOwner(this);
}

void ThrobberLoadingOverlay::Hide() {
    _deaf.Kill();
    wait.reset();
    Overlay::Hide();
}

ClocksLoaderOverlay& ShowClockLoaderOverlay(core::Action closeCallback) {
    auto& overlay = *UiCanvas::Instance()->UpperPart("ClocksLoaderOverlay").Get<ClocksLoaderOverlay>();
    overlay.Load(std::move(closeCallback));
    overlay.Show();
    return overlay;
}

void ClocksLoaderOverlay::Created() {
    Overlay::Created();
    // The event's name is not looked at, so an event in the clip "on" would hide the overlay too.
    listening += _animator->OnEvent.Add([this](const std::string&) {
        _isShowing = false;
        Overlay::Hide();
    });
}

void ClocksLoaderOverlay::AnimateShowChildren() {
    _isShowing = true;
    _animator->Play("on");
}

void ClocksLoaderOverlay::Hide() {
    if (_isShowing) _animator->Play("off");
}

}  // namespace ui
