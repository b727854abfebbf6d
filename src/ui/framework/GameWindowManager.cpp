#include "ui/framework/GameWindowManager.h"

#include <utility>

#include "game/assets/GameAssetsController.h"
#include "ui/framework/UiCanvas.h"

namespace ui {

GameWindowManager::GameWindowManager(engine::Object& windowsLayer, engine::Object& pendingWindowsLayer)
    : WindowManager(windowsLayer, pendingWindowsLayer) {
    _windows += OnWindowOpeningEvent.Add([this](BaseWindow&) { LockMap(true); });
    _windows += OnAllWindowsClosedEvent.Add([this] { LockMap(false); });
}

void GameWindowManager::LockMap(bool locked) {
    IMapCamera* camera = IMapCamera::Instance();
    if (!camera || std::exchange(_mapIsLocked, locked) == locked) return;
    locked ? camera->AddInteractionLock(this) : camera->RemoveInteractionLock(this);
}

engine::Object& GameWindowManager::InstantiateWindow(const std::string& templateName) {
    return *game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject(
        templateName, &UiCanvas::Instance()->PendingWindowsLayer());
}

OrientableWindow& GameWindowManager::LoadWindow(const std::string& templateName, const IWindowArgs& args) {
    auto& root = *InstantiateWindow(templateName).Get<OrientableWindow>();
    root.Load(args);
    return root;
}

// The twin that is seen may have more to do than to close.
void GameWindowManager::CloseOnHiderClick(BaseWindow& window) {
    auto* twins = dynamic_cast<OrientableWindow*>(&window);
    twins ? twins->CurrentActiveWindow().Close() : window.Close();
}

}  // namespace ui
