#include "ui/framework/GameWindowManager.h"

#include "game/assets/GameAssetsController.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

GameWindowManager::GameWindowManager(engine::Object& windowsLayer, engine::Object& pendingWindowsLayer)
    : WindowManager(windowsLayer, pendingWindowsLayer) {
    _windows += OnWindowOpeningEvent.Add([this](BaseWindow&) { LockMap(true); });
    _windows += OnAllWindowsClosedEvent.Add([this] { LockMap(false); });
}

// Once, however many windows there are. Each visit to the map has a camera of its own.
void GameWindowManager::LockMap(bool locked) {
    IMapCamera* camera = IMapCamera::Instance();
    if (!camera) return;
    camera->RemoveInteractionLock(this);
    if (locked) camera->AddInteractionLock(this);
}

engine::Object& GameWindowManager::InstantiateWindow(const std::string& templateName) {
    return *game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject(
        templateName, &UiCanvas::Instance()->PendingWindowsLayer());
}

OrientableWindow& GameWindowManager::LoadWindow(const std::string& templateName, const IWindowArgs& args) {
    auto& root = *InstantiateWindow(templateName).Get<OrientableWindow>();
    try {
        root.Load(args);
    } catch (...) {
        root.Dispose();
        if (args.CloseCallback) args.CloseCallback();  // whoever waits for its end goes on
        throw;
    }
    return root;
}

// The twin that is seen may have more to do than to close.
void GameWindowManager::CloseOnHiderClick(BaseWindow& window) {
    auto* twins = dynamic_cast<OrientableWindow*>(&window);
    twins ? twins->CurrentActiveWindow().Close() : window.Close();
}

}  // namespace ui
