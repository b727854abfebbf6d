#pragma once
#include "base/Event.h"
#include "core/Action.h"
#include "engine/canvas/OpacityGroup.h"

namespace ui {

enum class PanelState { Showing, Shown, Hiding, Hided, Disabling, Disabled };

// A part of the screen that comes and goes and stays the same object: hidden it keeps its place, disabled it is
// switched off. A new one is hidden.
class BasePanel : public engine::Component {
public:
    Event<BasePanel&> OnShowing, OnShown, OnHiding, OnHided, OnDisabling, OnDisabled;

    PanelState State() const { return _state; }
    bool ClosedByHiderClick() const { return _closedByHiderClick; }  // whether a tap beside the panel closes it
    void SetClosedByHiderClick(bool closed) { _closedByHiderClick = closed; }

    // Each of these first lets a running animation jump to its end.
    virtual void Show();
    virtual void Hide();
    void Disable();
    virtual void HideImmediate();
    void Dispose();  // ends the panel; to be called instead of destroying its object

    void LockInteraction() { SetInteraction(false); }
    void AllowInteraction() { SetInteraction(true); }

    void Fields(engine::FieldList& list) override;

protected:
    void Created() override;
    void Destroyed() override;

    virtual void PlayShowAnimation(core::Action onDone) = 0;
    virtual void PlayHideAnimation(core::Action onDone) = 0;
    // Lets the running animation jump to its end, and calls its `onDone`.
    virtual void ForceCurrentAnimationComplete() = 0;
    virtual void PerformShown() {}
    virtual void PerformHided() {}
    virtual void StartHiding() {}
    virtual void ClearOnDestroy() {}  // ends what still runs, before the panel goes
    virtual void PerformDispose() {}

    engine::OpacityGroup& Group() const { return *_group; }

private:
    void SetInteraction(bool allowed);
    void Enter(PanelState state, const Event<BasePanel&>& event);

    engine::Ref<engine::OpacityGroup> _group;
    PanelState _state = PanelState::Hided;
    bool _closedByHiderClick = true;
    bool _isVerticalPanelGroup = false;  // whether the panel takes no room in its column until it has come up
    bool _isInitialized = false, _isDisposed = false;
};

}  // namespace ui
