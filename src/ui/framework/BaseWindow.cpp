/*
 * Takes a window from preparing its content through showing and hiding to its disposal. Show marks
 * it as Opening and starts a coroutine, which begins the subclass's animation at the end of the
 * frame. Run plays shows and hides alike, one at a time in _currentProcess, and the end of each
 * sets the final state and tells listeners. Dispose stops both coroutine and process before the
 * object goes; without it Destroyed throws, unless the app is quitting.
 */
#include "ui/framework/BaseWindow.h"

#include <stdexcept>

#include "core/process/ProcessFactory.h"
#include "engine/Guard.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Fields.h"
#include "ui/framework/WindowManager.h"

namespace ui {

void BaseWindow::Created() {
    _group = &object.Add<engine::OpacityGroup>();
    _group->SetOpacity(0);
    _endPosition = object.transform.Position();
    LockInteraction();
}

void BaseWindow::Destroyed() {
    if (!_isDisposed && !core::AppQuitUtil::isAppQuitting)
        throw std::logic_error("Window error: dispose method must be called before destroy, but it wasn't (" +
                               text::ClassName(typeid(*this)) + ")");
}

void BaseWindow::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    ClearOnDestroy();
    engine::Tweens::KillThoseOf(object);
    Destroy(&object);
}

void BaseWindow::ClearOnDestroy() {
    core::Juggler::StopCoroutine(_showing);
    KillProcess();
}

void BaseWindow::KillProcess() {
    // The member is emptied before the kill, so whatever that sets off finds no old process here.
    if (const auto process = std::exchange(_currentProcess, nullptr)) process->KillIfIncomplete();
}

void BaseWindow::Close() { WindowManager::Instance()->Close(*this); }

// ---- Content

void BaseWindow::Prepare() {
    // Content that is ready is only announced again, neither locked nor made anew.
    if (_isPrepared) return OnLoaded(*this);
    LockInteraction();
    PrepareContent();
}

void BaseWindow::PrepareContent() {
    _isPrepared = true;
    OnLoaded(*this);
}

// ---- Showing and hiding

void BaseWindow::Show() {
    object.SetActive(true);
    if (IsShown()) return;
    KillProcess();  // a hide that still runs would end after this
    _state = WindowState::Opening;
    _isNoticed = false;
    _showing = core::Juggler::StartCoroutine(this, ShowAtFrameEnd());
}

engine::Routine BaseWindow::ShowAtFrameEnd() {
    co_await engine::FrameEnd();
    if (_state != WindowState::Opening) co_return;
    const bool hasBegun = engine::Guarded([this] {
        BeginShow();
        Run(&BaseWindow::AnimateShow, &BaseWindow::OnShowAnimationDone);
    });
    // A failed start leaves no animation to bring the window out of Opening, so it is handed to
    // the manager.
    if (!hasBegun && _state == WindowState::Opening) WindowManager::Instance()->EndFailed(*this);
    co_await engine::NextFrame();  // this one may take long: the window is made in it
    const engine::Frame& frame = engine::Frame::Instance();
    // `calm` is the time since something last went down: a tap at 0.5 seconds sets it back, and
    // the window counts as noticed at about 1.1. Steady tapping runs into the limit of 2.2.
    for (float passed = 0, calm = 0; calm < 0.6f && passed < 2.2f; passed += frame.clock.Delta()) {
        co_await engine::NextFrame();
        calm = frame.input.AnythingWentDown() ? 0 : calm + frame.clock.Delta();
    }
    _isNoticed = true;
}

void BaseWindow::OnShowAnimationDone() {
    _state = WindowState::Open;
    if (!_staysLocked) AllowInteraction();
    PerformOpened();
    OnOpened(*this);
}

void BaseWindow::Hide(bool closing) {
    // With `closing` a window that is already hidden goes through it too, so its close still ends
    // in OnClosed.
    if (!closing && !IsShown()) return;
    // Stops a show that still waits for the end of its frame, or the wait that would set
    // _isNoticed.
    core::Juggler::StopCoroutine(_showing);
    // Read only when Open: before that the window is locked by its own opening, which says nothing
    // of how it should come back.
    if (_state == WindowState::Open) _staysLocked = _isLocked;
    _state = WindowState::Closing;
    OnClosing(*this);
    LockInteraction();
    Run(&BaseWindow::AnimateHide, &BaseWindow::OnHideAnimationDone);
}

void BaseWindow::OnHideAnimationDone() {
    _state = WindowState::Closed;
    PerformClosed();
    OnClosed(*this);
}

// A new animation takes the place of the one that runs.
void BaseWindow::Run(void (BaseWindow::*animate)(core::Action), void (BaseWindow::*onDone)()) {
    KillProcess();
    const auto process = core::ProcessFactory::FromAsyncAction(
        [this, animate](core::Action done) { (this->*animate)(std::move(done)); });
    _currentProcess = process;
    process->Execute(While(this, [this, onDone] {
        // Let go before `onDone`, whose listeners may start another animation; a reset after it
        // would drop that new process.
        _currentProcess.reset();
        (this->*onDone)();
    }));
}

void BaseWindow::LockInteraction() {
    _isLocked = true;
    // The flag is kept even while there is no group to pass it on to.
    if (!_group) return;
    _group->SetInteractive(false);
    _group->SetCatchesInput(false);
}

void BaseWindow::AllowInteraction() {
    _isLocked = false;
    if (!_group) return;
    _group->SetInteractive(true);
    _group->SetCatchesInput(true);
}

}  // namespace ui
