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
    core::Action CloseCallback;  // once, when the window has been closed for good; twins leave it to their root
};

enum class WindowState { Opening, Open, Closing, Closed };

// A window from its making to its end. Another one may cover it meanwhile: then it hides, and shows itself again. Until
// it is shown it can neither be seen nor touched.
class BaseWindow : public engine::Component {
public:
    Event<BaseWindow&> OnLoaded;   // its content is ready
    Event<BaseWindow&> OnOpened;   // the next three also when another window has covered it
    Event<BaseWindow&> OnClosing;  // begins to hide
    Event<BaseWindow&> OnClosed;   // has hidden
    Event<BaseWindow&> OnEnded;    // once: it has been closed for good, and is about to go

    WindowState State() const { return _state; }
    bool IsShown() const { return _state == WindowState::Opening || _state == WindowState::Open; }
    bool ClosedByHiderClick() const { return _closedByHiderClick; }  // whether a tap beside it closes it
    void SetClosedByHiderClick(bool closed) { _closedByHiderClick = closed; }
    bool EndsWithScene() const { return _endsWithScene; }  // no: the player has to answer it, wherever the game goes
    void SetEndsWithScene(bool ends) { _endsWithScene = ends; }
    bool IsResident() const { return _isResident; }  // closed it waits unseen, and can be opened again after OnEnded
    void SetResident(bool resident) { _isResident = resident; }
    bool IsLocked() const { return _isLocked; }

    virtual void Load(const IWindowArgs&) {}
    void Prepare();  // its content, once
    void Show();     // from the end of this frame on
    void Hide(bool closing);
    virtual void Close();  // as the player does
    void Dispose();        // instead of destroying its object

    void LockInteraction();
    void AllowInteraction();

protected:
    void Created() override;
    void Destroyed() override;

    virtual void PrepareContent();  // whoever needs longer calls this one at the end
    virtual void BeginShow() {}
    virtual void AnimateShow(core::Action onDone) = 0;
    virtual void AnimateHide(core::Action onDone) = 0;
    virtual void PerformOpened() {}
    virtual void PerformClosed() {}
    virtual void ClearOnDestroy();  // before it goes: ends what still runs

    engine::OpacityGroup& Group() const { return *_group; }
    engine::Vec3 EndPosition() const { return _endPosition; }  // where it stands once it is shown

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
    bool _isPrepared = false, _isLocked = false, _isDisposed = false;
    bool _staysLocked = false;  // when it comes back: it was locked as it stood there
};

}  // namespace ui
