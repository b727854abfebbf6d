#pragma once
#include "base/InstanceOf.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Ref.h"
#include "game/scenes/BaseScene.h"

namespace game::map {

// Where the endless event is played: a picture of its place. Its levels are played in the scene of all levels.
class AutoEventScene final : public scenes::BaseScene {
public:
    static constexpr const char* SCENE_NAME = "AutoEvent";
    static AutoEventScene* Instance() { return InstanceOf<AutoEventScene>::Current(); }
    AutoEventScene() : BaseScene(SCENE_NAME) {}

    // Sets the picture of the place; to be called before each showing.
    void SetPicture(engine::SpritePtr picture) { screenBg->SetSprite(std::move(picture)); }
    void Fields(engine::FieldList& list) override;

private:
    std::shared_ptr<core::Process> PerformCreateInitProcess() override;
    void PerformPrepareToActivate(core::Action onDone) override;
    void PerformActivate() override;
    void PerformPrepareToDeactivate() override;
    void PerformDeactivate() override;
    void PerformDispose() override { _instance.Clear(); }
    void SetSceneObjectsActive(bool active);
    void ResizeBgCamera();

    InstanceOf<AutoEventScene> _instance{this};
    engine::Ref<engine::Camera> sceneCamera, _mainCamera;
    engine::Ref<engine::SpriteRenderer> screenBg;
    Subscription _screen;
};

}  // namespace game::map
