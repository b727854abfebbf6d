/*
 * Loads scenes by name and passes activation on to them while noting which is current. A load runs
 * in a fixed order: the engine loads the scene, DetectScene enters its component in _scenes, and
 * the scene's own init process follows. FindScene reads the same map, so a scene is found before
 * its init has run.
 */
#include "game/scenes/SceneController.h"

#include <stdexcept>

#include "core/process/CompositeProcess.h"
#include "engine/scene/Scene.h"
#include "engine/scene/World.h"

namespace game::scenes {

BaseScene* SceneController::FindScene(const std::string& sceneName) const {
    auto found = _scenes.find(sceneName);
    return found == _scenes.end() ? nullptr : found->second.Get();
}

std::shared_ptr<core::Process> SceneController::GetLoadSceneProcess(const std::string& sceneName,
                                                                    engine::Assets& assets) {
    if (FindScene(sceneName)) return core::ProcessFactory::CreateEmpty();
    auto process = std::make_shared<core::SerialProcess>();
    process->AddAsyncOperation([sceneName, &assets] { return engine::LoadScene(sceneName, assets); }).SetWeight(7);
    process->AddSyncAction([this, sceneName] { DetectScene(sceneName); });
    // Built lazily, because FindScene gives null for this name until the step before has run.
    process->AddLazyItem([this, sceneName] { return FindScene(sceneName)->CreateInitProcess(); }).SetWeight(80);
    return process;
}

// The root object must bear the scene's name, and the component's SceneName must equal it too;
// otherwise it throws and nothing is entered.
void SceneController::DetectScene(const std::string& sceneName) {
    engine::Object* root = engine::World::Root().Find(sceneName);
    BaseScene* scene = root ? root->GetInChildren<BaseScene>() : nullptr;
    if (!scene) throw std::logic_error("BaseScene component not found in loaded scene: " + sceneName);
    if (scene->SceneName != sceneName)
        throw std::logic_error("the scene " + sceneName + " has the component of " + scene->SceneName);
    _scenes[sceneName] = scene;
}

void SceneController::ActivateScene(BaseScene& scene) {
    if (scene.IsActive()) return;
    // Set before Activate, so listeners of OnActivate already find this scene in CurrentScene().
    _currentScene = &scene;
    scene.Activate();
}

void SceneController::DeactivateScene(BaseScene& scene) {
    if (!scene.IsActive()) return;
    _currentScene = nullptr;
    scene.Deactivate();
}

}  // namespace game::scenes
