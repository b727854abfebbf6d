/*
 * Moves a panel through its states and tells listeners of each change, while subclasses supply the
 * animations. Show, Hide and Disable enter a passing state at once, and the final one only when
 * the animation calls its `onDone`. They first force a running animation to its end, so that its
 * final state is entered before the new one begins. Dispose has to come before destruction:
 * Destroyed throws otherwise, unless the app is quitting.
 */
#include "ui/framework/BasePanel.h"

#include <stdexcept>

#include "core/Juggler.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT_FIELDS(BasePanel, Component, _isVerticalPanelGroup)

void BasePanel::Created() {
    _group = &object.Add<engine::OpacityGroup>();
    _group->SetOpacity(0);
    LockInteraction();
    _isInitialized = true;
}

void BasePanel::Destroyed() {
    if (!_isDisposed && !core::AppQuitUtil::isAppQuitting)
        throw std::logic_error("Panel error: dispose method must be called before destroy, but it wasn't (" +
                               text::ClassName(typeid(*this)) + ")");
}

void BasePanel::Dispose() {
    if (!_isInitialized || _isDisposed)
        throw std::logic_error("Panel [" + object.name + "] error: something wrong (" + text::ClassName(typeid(*this)) +
                               ")");
    // Set before the object is destroyed, since Destroyed checks it; a second Dispose throws
    // above.
    _isDisposed = true;
    PerformDispose();
    ClearOnDestroy();
    engine::Tweens::KillThoseOf(object);
    Destroy(&object);
}

void BasePanel::Enter(PanelState state, const Event<BasePanel&>& event) {
    _state = state;
    event(*this);
}

void BasePanel::Show() {
    ForceCurrentAnimationComplete();
    // A panel of a vertical group is switched on only when its animation is done. One that is
    // already shown stays active.
    if (_state != PanelState::Shown) object.SetActive(!_isVerticalPanelGroup);
    Enter(PanelState::Showing, OnShowing);
    PlayShowAnimation(While(this, [this] {
        object.SetActive(true);
        AllowInteraction();
        PerformShown();
        Enter(PanelState::Shown, OnShown);
    }));
}

void BasePanel::Hide() {
    // Checked before the running animation is forced: a Hide while Showing first brings OnShown,
    // then OnHiding.
    if (_state != PanelState::Showing && _state != PanelState::Shown) return;
    ForceCurrentAnimationComplete();
    Enter(PanelState::Hiding, OnHiding);
    StartHiding();
    LockInteraction();
    PlayHideAnimation(While(this, [this] {
        PerformHided();
        Enter(PanelState::Hided, OnHided);
    }));
}

void BasePanel::Disable() {  // NOLINT(bugprone-virtual-near-miss): not what a component hears when it is switched off
    ForceCurrentAnimationComplete();
    Enter(PanelState::Disabling, OnDisabling);
    LockInteraction();
    PlayHideAnimation(While(this, [this] {
        object.SetActive(false);
        Enter(PanelState::Disabled, OnDisabled);
    }));
}

void BasePanel::HideImmediate() {
    ForceCurrentAnimationComplete();
    // Forcing has settled the state: a show that was running is now Shown and is hidden here,
    // while a hide that was running has already told OnHided.
    if (_state != PanelState::Shown) return;
    _group->SetOpacity(0);
    LockInteraction();
    Enter(PanelState::Hided, OnHided);
}

void BasePanel::SetInteraction(bool allowed) {
    _group->SetInteractive(allowed);
    _group->SetCatchesInput(allowed);
}

}  // namespace ui
