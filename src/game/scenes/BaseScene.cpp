/*
 * Guards the scene's virtual steps with one flag, so that a second Activate, or a Deactivate of an
 * inactive scene, does nothing.
 */
#include "game/scenes/BaseScene.h"

#include "core/process/CompositeProcess.h"
#include "engine/scene/Object.h"

namespace game::scenes {

std::shared_ptr<core::Process> BaseScene::CreateInitProcess() {
    auto process = std::make_shared<core::SerialProcess>(true, "BaseScene.CreateInitProcess");
    process->AddLazyItem([this] { return PerformCreateInitProcess(); }).SetDebugTag("PerformCreateInitProcess");
    return process;
}

void BaseScene::Activate() {
    if (_isActive) return;
    _isActive = true;
    PerformActivate();
    OnActivate();
}

void BaseScene::Deactivate() {
    // Listeners hear before PerformDeactivate, the reverse of Activate's order, and still find
    // IsActive() true.
    if (!_isActive) return;
    OnDeactivate();
    PerformDeactivate();
    _isActive = false;
}

void BaseScene::Dispose() {
    Deactivate();
    PerformDispose();
    engine::Destroy(&object);
}

}  // namespace game::scenes
