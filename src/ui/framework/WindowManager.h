#pragma once
#include "base/InstanceOf.h"
#include "ui/framework/BaseWindow.h"
#include "ui/framework/WindowsHider.h"

namespace ui {

// Decides which window is on the screen. Those that are opened with the queue come one after the other; one that is
// opened without it covers what is shown until it closes. Below the topmost stands the hider.
class WindowManager {
public:
    static WindowManager* Instance() { return InstanceOf<WindowManager>::Current(); }
    WindowManager(engine::Object& windowsLayer, engine::Object& pendingWindowsLayer);
    virtual ~WindowManager();

    Life life;
    Event<> OnAllWindowsClosedEvent;
    Event<BaseWindow&> OnWindowOpeningEvent;  // a window's content is ready, and the window comes up
    Event<BaseWindow&> OnWindowOpenedEvent;
    Event<BaseWindow&> OnWindowClosedEvent;  // a window was told to close, and isn't gone yet

    // From here on the manager has the window, and disposes of it at its end, unless it is resident. The opener, if
    // there is one, is where a window without twins comes from.
    void Open(BaseWindow& window, bool useQueue, engine::Object* opener = nullptr);
    void Close(BaseWindow& window);
    void EndFailed(BaseWindow& window);  // ends a window that couldn't be shown, with the whole that it is a part of
    void CloseCurrent();                 // closes the topmost window, as a tap beside it does
    void GoBack();                       // presses the topmost window's cross; without one it is as CloseCurrent
    void ClearQueue();                   // closes the windows that wait
    // Closes all windows, also those that wait; `immediate`: only OnAllWindowsClosedEvent tells of it.
    void CloseAllWindows(bool immediate);
    void CloseWindowsOfScene();        // closes the windows that end with their scene; others stay, or still come
    bool HasWindowOverScenes() const;  // whether a window is on the screen

    // The shown window that came from the queue, or null.
    BaseWindow* ActiveWindow() const { return _activeWindow.Get(); }
    BaseWindow* TopWindow() const;  // the window that is seen, or null
    bool IsTopNoticed() const;      // false while a tap may be meant for what stood there before that window
    WindowsHider& Hider() const { return *_hider; }
    bool HasOpenedWindows() const { return OpenedWindowsAmount() > 0; }
    int OpenedWindowsAmount() const;  // how many windows there are, with those that wait

protected:
    virtual void CloseOnHiderClick(BaseWindow& window) { window.Close(); }

private:
    struct Shown {  // a window that is shown or covered
        engine::Ref<BaseWindow> window;
        bool isLoaded = false, isEnding = false;
        Subscriptions listeners = {};
    };
    std::vector<Shown>::iterator Find(const BaseWindow& window);
    void Place(BaseWindow& window, engine::Object* opener);
    void Bring(BaseWindow& window);
    std::vector<engine::Ref<BaseWindow>> AllWindows() const;
    void OnWindowReadyToOpen(BaseWindow& window);
    void ShowTop();
    void End(BaseWindow& window);
    void PutAway(BaseWindow& window);
    void CheckAllWindowsClosed(bool immediate);
    void OnHiderClick();

    InstanceOf<WindowManager> _instance{this};
    engine::Object& _windowsLayer;
    engine::Object& _pendingWindowsLayer;
    engine::Ref<WindowsHider> _hider;
    engine::Ref<BaseWindow> _activeWindow;
    std::vector<engine::Ref<BaseWindow>> _queuedWindows;  // windows that wait: first in, first out
    std::vector<Shown> _shownWindows;  // shown windows: the last one is the topmost, and the only one that is seen
    Subscription _hiderClicks, _topOpens;
};

}  // namespace ui
