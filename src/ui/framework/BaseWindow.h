#pragma once
#include "base/Event.h"
#include "core/Action.h"
#include "core/Juggler.h"
#include "core/process/Process.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/scene/Component.h"

namespace ui {

// What a window is opened with: each has a record of its own, derived from this one.
struct IWindowArgs {
    virtual ~IWindowArgs() = default;
    // Called once, when the window has been closed for good; of twins only their root calls it.
    core::Action CloseCallback;
};

enum class WindowState { Opening, Open, Closing, Closed };

// A window from its making to its end. Another one may cover it meanwhile: then it hides, and shows itself again. Until
// it is shown it can neither be seen nor touched.
class BaseWindow : public engine::Component {
public:
    Event<BaseWindow&> OnLoaded;  // the window's content is ready
    // The window has come up. Also told, like the next two, when another window had covered it.
    Event<BaseWindow&> OnOpened;
    Event<BaseWindow&> OnClosing;  // the window begins to hide
    Event<BaseWindow&> OnClosed;   // the window has hidden
    Event<BaseWindow&> OnEnded;    // once: it has been closed for good, and is about to go

    WindowState State() const { return _state; }
    bool IsShown() const { return _state == WindowState::Opening || _state == WindowState::Open; }
    // False each time it comes up, until nobody has tapped for a moment: a tap may still be meant for what stood there
    // before. 2.2 seconds are enough in any case: a button mustn't stay dead for whoever is in haste.
    bool IsNoticed() const { return _isNoticed; }
    bool ClosedByHiderClick() const { return _closedByHiderClick; }  // whether a tap beside the window closes it
    void SetClosedByHiderClick(bool closed) { _closedByHiderClick = closed; }
    // False: the player has to answer the window, wherever the game goes.
    bool EndsWithScene() const { return _endsWithScene; }
    void SetEndsWithScene(bool ends) { _endsWithScene = ends; }
    // A resident window isn't destroyed when it is closed: it waits unseen, and can be opened again after OnEnded.
    bool IsResident() const { return _isResident; }
    void SetResident(bool resident) { _isResident = resident; }
    bool IsLocked() const { return _isLocked; }

    virtual void Load(const IWindowArgs&) {}
    void Prepare();  // prepares the window's content, once
    void Show();     // shows the window from the end of this frame on
    void Hide(bool closing);
    virtual void Close();  // closes the window as the player does
    void Dispose();        // ends the window; to be called instead of destroying its object
    // For the back key, which does what a finger on the cross would. False: there is no cross.
    virtual bool PressCross() { return false; }

    void LockInteraction();
    void AllowInteraction();

protected:
    void Created() override;
    void Destroyed() override;

    virtual void PrepareContent();  // makes the content ready; a subclass that needs longer calls this one at the end
    virtual void BeginShow() {}
    virtual void AnimateShow(core::Action onDone) = 0;
    virtual void AnimateHide(core::Action onDone) = 0;
    virtual void PerformOpened() {}
    virtual void PerformClosed() {}
    virtual void ClearOnDestroy();  // ends what still runs, before the window goes

    engine::OpacityGroup& Group() const { return *_group; }
    engine::Vec3 EndPosition() const { return _endPosition; }  // where the window stands once it is shown

private:
    engine::Routine ShowAtFrameEnd();
    void Run(void (BaseWindow::*animate)(core::Action), void (BaseWindow::*onDone)());
    void KillProcess();
    void OnShowAnimationDone();
    void OnHideAnimationDone();

    engine::Ref<engine::OpacityGroup> _group;
    engine::Vec3 _endPosition;
    core::Juggler::Coroutine _showing;
    std::shared_ptr<core::Process> _currentProcess;
    WindowState _state = WindowState::Closed;
    bool _closedByHiderClick = true, _endsWithScene = true, _isResident = false;
    bool _isPrepared = false, _isLocked = false, _isDisposed = false, _isNoticed = false;
    bool _staysLocked = false;  // whether the window comes back locked, as it was when it was covered
};

}  // namespace ui
