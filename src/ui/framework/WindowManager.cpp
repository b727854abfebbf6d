/*
 * Leads windows from a queue onto the screen and off again, with one entry in _shownWindows for
 * each that is shown or covered. Open places a window, then queues it or hands it to Bring; once
 * it has loaded, OnWindowReadyToOpen has ShowTop lift the topmost one above the hider. Close hides
 * a window, and when that reports OnClosed, End drops its entry and brings up what comes next.
 * Listeners may open or close windows in the middle of these steps, so the loops that close
 * windows run over copies of the lists.
 */
#include "ui/framework/WindowManager.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/Guard.h"

namespace ui {

WindowManager::WindowManager(engine::Object& windowsLayer, engine::Object& pendingWindowsLayer)
    : _windowsLayer(windowsLayer),
      _pendingWindowsLayer(pendingWindowsLayer),
      _hider(&WindowsHider::Create(windowsLayer)),
      _hiderClicks(_hider->OnHiderClick.Add([this] { OnHiderClick(); })) {}

WindowManager::~WindowManager() {
    // The windows go first, since the last step of closing them still uses the hider.
    CloseAllWindows(true);
    if (_hider) Destroy(&_hider->object);
}

std::vector<WindowManager::Shown>::iterator WindowManager::Find(const BaseWindow& window) {
    return std::ranges::find_if(_shownWindows, [&](const Shown& shown) { return shown.window.Get() == &window; });
}

BaseWindow* WindowManager::TopWindow() const {
    return _shownWindows.empty() ? nullptr : _shownWindows.back().window.Get();
}

bool WindowManager::IsTopNoticed() const { return !TopWindow() || TopWindow()->IsNoticed(); }

int WindowManager::OpenedWindowsAmount() const {
    return static_cast<int>(_shownWindows.size() + _queuedWindows.size());
}

// ---- Opening

void WindowManager::Open(BaseWindow& window, bool useQueue, engine::Object* opener) {
    Place(window, opener);
    // Say A and B are opened with the queue and C without it: A becomes active, B waits, C covers
    // A. When C ends A is still active and comes back; B comes up only after A has ended.
    if (useQueue && (_activeWindow || !_queuedWindows.empty())) {
        _queuedWindows.emplace_back(&window);
        return;
    }
    if (useQueue) _activeWindow = &window;
    Bring(window);
}

void WindowManager::Place(BaseWindow& window, engine::Object* opener) {
    if (window.object.Parent() != &_pendingWindowsLayer) window.object.SetParent(_pendingWindowsLayer);
    if (opener) window.object.transform.SetWorldPosition(opener->transform.WorldPosition());
}

void WindowManager::Bring(BaseWindow& window) {
    if (BaseWindow* covered = TopWindow()) covered->Hide(false);
    Shown& shown = _shownWindows.emplace_back(Shown{&window});
    // Subscribed before Prepare, so that a load which ends within that call is heard too.
    shown.listeners += window.OnLoaded.Add([this](BaseWindow& loaded) { OnWindowReadyToOpen(loaded); });
    window.Prepare();
}

void WindowManager::OnWindowReadyToOpen(BaseWindow& window) {
    Shown& shown = *Find(window);
    shown.isLoaded = true;
    shown.listeners.clear();
    shown.listeners += window.OnOpened.Add([this](BaseWindow& opened) {
        Find(opened)->listeners.clear();  // the first time only
        OnWindowOpenedEvent(opened);
    });
    _hider->TryShow();
    // The topmost entry needn't be this window, as another may have been opened over it while it
    // loaded.
    ShowTop();
    OnWindowOpeningEvent(window);
}

// One that still loads comes up when it has.
void WindowManager::ShowTop() {
    const Shown& top = _shownWindows.back();
    if (!top.isLoaded || top.isEnding) return;
    if (top.window->object.Parent() != &_windowsLayer) top.window->object.SetParent(_windowsLayer, true);
    // First the hider, then the window: so the hider lies over the covered windows and right below
    // the topmost.
    _hider->object.BringToFront();
    top.window->object.BringToFront();
    // Takes the place of the subscription to the former top. A press that began before the window
    // was open is dropped, so its release doesn't close the window.
    _topOpens = top.window->OnOpened.Add([this](BaseWindow&) { _hider->ForgetTap(); });
    top.window->Show();
}

// ---- Closing

void WindowManager::Close(BaseWindow& window) {
    if (auto waiting = std::ranges::find(_queuedWindows, engine::Ref<BaseWindow>(&window));
        waiting != _queuedWindows.end()) {
        // It was never shown, so there is nothing to hide and no OnClosed to wait for: it ends
        // right here.
        _queuedWindows.erase(waiting);
        OnWindowClosedEvent(window);
        engine::Guarded([&] { window.OnEnded(window); });
        return PutAway(window);
    }
    const auto shown = Find(window);
    if (shown == _shownWindows.end()) {
        logs::Error(
            "WindowManager -> Close : window not registered in WindowManager. Check if BaseWindow.open() has been "
            "called!");
        return;
    }
    // A second call while the window is still hiding does nothing.
    if (std::exchange(shown->isEnding, true)) return;
    // Without this a window that is closed while it loads would still come up when it is ready.
    shown->listeners.clear();
    shown->listeners += window.OnClosed.Add([this](BaseWindow& closed) { End(closed); });
    window.Hide(true);
    OnWindowClosedEvent(window);
}

// Whoever hears of the end may open the next window, or close all, or fail: the way is free all the same.
void WindowManager::End(BaseWindow& window) {
    // If a listener of OnEnded closes all windows at once, this reference is empty afterwards and
    // the lists are cleared already.
    const engine::Ref<BaseWindow> ended = &window;
    engine::Guarded([&] { window.OnEnded(window); });
    if (!ended) return;
    // Looked up only after OnEnded, because a window opened there can move the entries. It also
    // makes the ended one no longer the topmost, and the new one is left alone.
    const auto shown = Find(window);
    const bool wasOnTop = std::next(shown) == _shownWindows.end();
    const Subscriptions listeners = std::move(shown->listeners);  // the call that runs is one of them
    _shownWindows.erase(shown);
    if (_activeWindow == ended) _activeWindow = nullptr;
    PutAway(window);
    // The end of a covered window changes nothing that is seen.
    if (!wasOnTop) return;
    // The queue goes before covered windows: these come back only when none waits or the active
    // one is still there.
    if (!_activeWindow && !_queuedWindows.empty()) {
        _activeWindow = _queuedWindows.front();
        _queuedWindows.erase(_queuedWindows.begin());
        Bring(*_activeWindow);
    } else if (!_shownWindows.empty()) {
        ShowTop();
    }
    CheckAllWindowsClosed(false);
}

void WindowManager::PutAway(BaseWindow& window) {
    window.IsResident() ? window.object.SetParent(_pendingWindowsLayer, true) : window.Dispose();
}

// Half shown, it could neither be used nor left.
void WindowManager::EndFailed(BaseWindow& window) {
    // The window that failed may be one of two twins, while the entry holds their root; so the
    // entry is also found through the object above it.
    const auto shown = std::ranges::find_if(_shownWindows, [&](const Shown& shown) {
        return shown.window.Get() == &window || (shown.window && window.object.IsBelow(shown.window->object));
    });
    if (shown == _shownWindows.end() || std::exchange(shown->isEnding, true)) return;
    BaseWindow& root = *shown->window;
    OnWindowClosedEvent(root);
    End(root);
}

void WindowManager::CheckAllWindowsClosed(bool immediate) {
    if (HasOpenedWindows()) return;
    if (_hider) _hider->TryHide(immediate);
    OnAllWindowsClosedEvent();
}

// First those that wait: so none of them comes up if all are closed.
std::vector<engine::Ref<BaseWindow>> WindowManager::AllWindows() const {
    std::vector<engine::Ref<BaseWindow>> windows = _queuedWindows;
    for (const Shown& shown : _shownWindows) windows.push_back(shown.window);
    return windows;
}

void WindowManager::CloseWindowsOfScene() {
    for (const auto& window : AllWindows())
        if (window && window->EndsWithScene()) Close(*window);
}

bool WindowManager::HasWindowOverScenes() const {
    // Covered windows count here, those that wait don't.
    return std::ranges::any_of(_shownWindows, [](const Shown& shown) { return !shown.window->EndsWithScene(); });
}

void WindowManager::ClearQueue() {
    for (const auto& window : std::vector(_queuedWindows))
        if (window) Close(*window);
}

void WindowManager::CloseAllWindows(bool immediate) {
    const std::vector<engine::Ref<BaseWindow>> windows = AllWindows();
    if (!immediate) {
        for (const auto& window : windows)
            if (window) Close(*window);
        return;
    }
    // The lists are emptied before anything is disposed of. The listeners go with their entries,
    // so End isn't called for these windows.
    _queuedWindows.clear();
    _shownWindows.clear();
    _activeWindow = nullptr;
    for (const auto& window : windows)
        if (window) window->Dispose();
    CheckAllWindowsClosed(true);
}

void WindowManager::OnHiderClick() {
    if (IsTopNoticed()) CloseCurrent();
}

void WindowManager::CloseCurrent() {
    BaseWindow* top = TopWindow();
    // A window that is still coming or going ignores the tap, as does a locked one.
    if (top && top->State() == WindowState::Open && top->ClosedByHiderClick() && !top->IsLocked())
        CloseOnHiderClick(*top);
}

void WindowManager::GoBack() {
    if (TopWindow() && !TopWindow()->PressCross()) CloseCurrent();
}

}  // namespace ui
