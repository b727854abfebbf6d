#pragma once
#include "base/InstanceOf.h"
#include "base/Ordered.h"
#include "engine/scene/Ref.h"
#include "game/scenes/BaseScene.h"

namespace engine {
class Assets;
}

namespace game::scenes {

// The scenes that the game moves between, and which of them is on the screen. Each is loaded when it is first needed,
// beside the others, and stays loaded until it is disposed.
class SceneController {
public:
    static SceneController* Instance() { return InstanceOf<SceneController>::Current(); }

    BaseScene* CurrentScene() const { return _currentScene.Get(); }  // null while none is active
    BaseScene* FindScene(const std::string& sceneName) const;        // the scene of that name; null unless it is loaded

    // Loads the scene and makes it ready; there is nothing to do if that has been done. The assets have its template.
    std::shared_ptr<core::Process> GetLoadSceneProcess(const std::string& sceneName, engine::Assets& assets);

    void ActivateScene(BaseScene& scene);
    void DeactivateScene(BaseScene& scene);

private:
    void DetectScene(const std::string& sceneName);

    InstanceOf<SceneController> _instance{this};
    OrderedMap<std::string, engine::Ref<BaseScene>> _scenes;
    engine::Ref<BaseScene> _currentScene;
};

}  // namespace game::scenes
