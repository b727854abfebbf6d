/*
 * Shows one picture across the screen in place of the map, by swapping the main camera for the
 * scene's own. The init process finds the main camera and hides the scene; preparing to activate
 * shows it and fits the view, which then follows each change of the screen's size until the scene
 * is deactivated. The event's interface appears on activation and goes first on the way out.
 */
#include "game/map/AutoEventScene.h"

#include <algorithm>

#include "core/process/ProcessFactory.h"
#include "engine/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "game/map/IMapGame.h"
#include "game/scenes/Music.h"
#include "game/shared/ITutorial.h"
#include "ui/framework/ScreenWatcher.h"

namespace game::map {

// _mainCamera isn't named here, since it is looked up when the scene starts.
COMPONENT(AutoEventScene, Component, sceneCamera, screenBg)

std::shared_ptr<core::Process> AutoEventScene::PerformCreateInitProcess() {
    return core::ProcessFactory::FromSyncAction([this] {
        if (engine::Object* camera = engine::World::FindTagged("MainCamera"))
            _mainCamera = camera->Get<engine::Camera>();
        SetSceneObjectsActive(false);
    });
}

// The scene's camera and the main one are always switched in opposite ways; without a main camera
// only the scene's objects change.
void AutoEventScene::SetSceneObjectsActive(bool active) {
    sceneCamera->object.SetActive(active);
    screenBg->object.SetActive(active);
    if (_mainCamera) _mainCamera->object.SetActive(!active);
}

void AutoEventScene::PerformPrepareToActivate(core::Action onDone) {
    SetSceneObjectsActive(true);
    _screen = ui::ScreenWatcher::Instance()->OnRectDimensionsChanged.Add([this] { ResizeBgCamera(); });
    // Fits the view before onDone, without waiting for the screen to change.
    ResizeBgCamera();
    onDone();
}

// The picture covers the whole screen, and loses what doesn't fit.
void AutoEventScene::ResizeBgCamera() {
    const engine::Vec2 picture = screenBg->WorldBounds().Size(), screen = engine::Screen::Instance().Size();
    const float pictureAspect = picture.x / picture.y, screenAspect = screen.x / screen.y;
    // The size is half the view's height. A picture of 20 by 10 on a square screen gives 5, so the
    // view is 10 by 10 and the sides are lost; on a screen three times as wide as high it gives
    // 3.33, so the view is 20 wide and top and bottom are lost.
    sceneCamera->SetSize(picture.y / 2 * std::min(1.f, pictureAspect / screenAspect));
}

void AutoEventScene::PerformActivate() {
    IMapGame::Instance()->ShowEventUI();
    shared::ITutorial::Instance().ActivateTrigger(shared::TutorialTrigger::AutoEventSceneEnteredWithProgress);
    ui::ScreenWatcher::Instance()->SetMainCamera(*sceneCamera);
}

void AutoEventScene::PerformPrepareToDeactivate() { IMapGame::Instance()->HideEventUI(); }

void AutoEventScene::PerformDeactivate() {
    // Ends the subscription first, so that no resize reaches a scene that is switched off.
    _screen = nullptr;
    SetSceneObjectsActive(false);
    scenes::PlayMapMusic();
}

}  // namespace game::map
