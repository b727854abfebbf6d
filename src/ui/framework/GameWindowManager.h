#pragma once
#include <string>

#include "ui/framework/OrientableWindow.h"
#include "ui/framework/WindowManager.h"

namespace ui {

// The map's camera, as far as windows know it.
class IMapCamera {
public:
    static IMapCamera* Instance() { return InstanceOf<IMapCamera>::Current(); }
    virtual ~IMapCamera() = default;
    // It doesn't react to touches as long as there are locks. Each holder has its own count; one it doesn't have isn't
    // removed.
    virtual void AddInteractionLock(const void* holder) = 0;
    virtual void RemoveInteractionLock(const void* holder) = 0;

private:
    InstanceOf<IMapCamera> _instance{this};
};

// The game's windows. Each has an operation of its own that opens it, in its own header; what they share stands here.
class GameWindowManager final : public WindowManager {
public:
    GameWindowManager(engine::Object& windowsLayer, engine::Object& pendingWindowsLayer);
    ~GameWindowManager() override { CloseAllWindows(true); }

    // Makes the window of that template, gives both of its twins the arguments and opens it. The one that fits the
    // screen comes back, so that the caller may close it.
    template <class TWindow>
    static TWindow& OpenWindow(const std::string& templateName, const IWindowArgs& args, bool useQueue = true,
                               engine::Object* opener = nullptr) {
        OrientableWindow& root = LoadWindow(templateName, args);
        Instance()->Open(root, useQueue, opener);
        return *root.CurrentActiveWindow().object.Get<TWindow>();
    }

    // Makes the window of that template without opening it; the window has to be on the template's root.
    static engine::Object& InstantiateWindow(const std::string& templateName);

protected:
    void CloseOnHiderClick(BaseWindow& window) override;

private:
    static OrientableWindow& LoadWindow(const std::string& templateName, const IWindowArgs& args);

    void LockMap(bool locked);

    Subscriptions _windows;
};

}  // namespace ui
