/*
 * Leads from one scene to the next through a chain of processes: close the curtain, deactivate the
 * old scene, prepare the new one, open the curtain, play. GoTo builds that chain, and
 * PlayPreparedScene ends it. _playingScene is null in between, which is how requests from scenes
 * are turned away on the way. _transition keeps the running chain, so that it can be killed when a
 * level fails to load or the game ends.
 */
#include "game/app/App.h"

#include "core/Juggler.h"
#include "core/log/Debug.h"
#include "core/process/CompositeProcess.h"
#include "game/app/WelcomeScreen.h"
#include "game/assets/GameAssetsController.h"
#include "game/map/AutoEventScene.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/scenes/Music.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::app {

using assets::GameAssetsController;
using map::AutoEventScene;
using map::MapScene;
using match3scene::Match3Scene;
using match3scene::StartLevelEventData;

void App::DisposeScenes() {
    // The transition goes first, or a later step of it could still reach for a scene that has been
    // disposed.
    if (_transition) _transition->KillIfIncomplete();
    for (const char* name : {MapScene::SCENE_NAME, Match3Scene::SCENE_NAME, AutoEventScene::SCENE_NAME})
        if (scenes::BaseScene* scene = _scenes.FindScene(name)) scene->Dispose();
}

// ---- The start

void App::Start(bool playsAtOnce) {
    logs::Info("state starting");
    WelcomeScreen& welcome = *WelcomeScreen::Instance();
    welcome.LoadTemplates();
    // This is the bare preparation, without curtain steps, since the welcome screen covers
    // everything. The map is prepared even if a level turns out to come first.
    _transition = PrepareMap();
    welcome.SetLoadingProcess(_transition, ui::WelcomeProgressbar::ShareOfStart, 1);
    _transition->Execute(While(this, [this, playsAtOnce] { Welcome(playsAtOnce); }));
}

// The full bar, or the pressed button, is seen for a moment.
void App::Welcome(bool playsAtOnce) {
    // Serves both ways out of the welcome screen: called directly below, or handed over as the
    // play button's action.
    const core::Action play = While(this, [this] { core::Juggler::Invoke(this, 0.5f, [this] { BeginToPlay(); }); });
    WelcomeScreen& welcome = *WelcomeScreen::Instance();
    welcome.OnLoadingProcessComplete();
    if (playsAtOnce) {
        scenes::PlayMapMusic();
        return play();
    }
    welcome.Progressbar().WaitTillAnimationComplete([&welcome, play] {
        scenes::PlayMapMusic();
        services::GameAnalyticsController::LogEvent(services::LoadingProgressData(true, 1, "ShowingWelcomeScreen"));
        // The action has to be set before the buttons appear: without one the welcome screen
        // counts as leaving and ignores taps.
        welcome.SetPlayBtnAction(play);
        welcome.HideLoadingState();
    });
}

void App::BeginToPlay() {
    const auto level = LevelBeforeMap();
    // TryTakeStart is reached only if there is a level, so nothing is taken otherwise. With no
    // level, or one that can't be paid, the prepared map is played.
    if (!level || !TryTakeStart(*level)) return PlayPreparedScene();
    // The map has been prepared but not activated. Entered here, it gets PrepareToDeactivate from
    // GoTo like any scene that is left.
    _playingScene = _preparedScene;  // the map, which is put away for now
    GoToLevel(*level);
}

void App::Start(const StartLevelEventData& firstLevel) {
    // A debug level is free: the test comes first, so TryTakeStart isn't even called.
    if (firstLevel.debugMode || TryTakeStart(firstLevel)) return GoToLevel(firstLevel);
    GoToMap(ETransitionType::Simple);
}

bool App::IsMapBeingPlayed() const { return _playingScene && _playingScene.Get() == MapScene::Instance(); }

bool App::IsEventBeingPlayed() const { return _playingScene && _playingScene.Get() == AutoEventScene::Instance(); }

// ---- Leaving a scene

void App::TryStartLevel(const StartLevelEventData& data) {
    // The price is taken last, once it is certain that a scene is playing; a tap during a
    // transition costs nothing.
    if (IsScenePlaying() && (data.debugMode || TryTakeStart(data))) GoToLevel(data);
}

void App::LeaveToMap(ETransitionType type) {
    if (IsScenePlaying()) GoToMap(type);
}

void App::OnMatch3ScreenDone() {
    // Only a level begun from the event leads back there, and only while its picture can be had;
    // all others lead to the map.
    const bool isEvent = Match3Scene::Instance()->StartedWith().eventNumber > 0 && EventPicture();
    isEvent ? TryShowAutoEvent() : LeaveToMap(ETransitionType::ComicsSimple);
}

void App::TryShowAutoEvent() {
    const auto picture = EventPicture();
    if (!IsScenePlaying() || !picture) return;
    // The picture fetched above travels with the preparation, so the scene gets the very one that
    // was checked, however long the curtain takes.
    GoTo(
        "autoEvent", ETransitionType::Simple,
        PrepareScene(AutoEventScene::SCENE_NAME, *GameAssetsController::Instance()->MainUi(),
                     [picture](scenes::BaseScene& scene) { static_cast<AutoEventScene&>(scene).SetPicture(picture); }));
}

void App::OnLevelNotLoaded(const std::string& why) {
    core::Debug::LogError("level {}: {}", Match3Scene::Instance()->TargetLevelLibItem().pointId, why);
    // Stops the chain that was leading to the level, so that none of its remaining steps opens the
    // curtain or starts play while the message is up.
    _transition->KillIfIncomplete();
    // GoToMap is called directly, because LeaveToMap does nothing while no scene is playing.
    TellLevelNotLoaded(why, While(this, [this] { GoToMap(ETransitionType::Simple); }));
}

// ---- The transitions

void App::GoToLevel(const StartLevelEventData& data) {
    GoTo("match3SceneTransition", ETransitionType::Match3,
         PrepareScene(Match3Scene::SCENE_NAME, *GameAssetsController::Instance()->MainM3(),
                      [data](scenes::BaseScene& scene) { static_cast<Match3Scene&>(scene).SetLevelToPlay(data); }));
}

void App::GoToMap(ETransitionType type) { GoTo("mapSceneTransition", type, PrepareMap()); }

std::shared_ptr<core::Process> App::PrepareMap() {
    return PrepareScene(MapScene::SCENE_NAME, *GameAssetsController::Instance()->MainUi(), [](auto&) {});
}

// Builds the steps without running them; GoTo or Start executes them later. `assets` is kept by
// reference until the loading step and has to live that long.
std::shared_ptr<core::Process> App::PrepareScene(const char* sceneName, engine::Assets& assets,
                                                 std::function<void(scenes::BaseScene&)> tell) {
    auto preparation = std::make_shared<core::SerialProcess>();
    // The loading process is made only when its turn comes, which in GoTo is after the old scene
    // has been deactivated.
    preparation->AddLazyItem([this, sceneName, &assets] { return _scenes.GetLoadSceneProcess(sceneName, assets); });
    preparation->AddAsyncAction([this, sceneName, tell = std::move(tell)](core::Action done) {
        _preparedScene = _scenes.FindScene(sceneName);
        // The scene is told what to show before it prepares itself: Match3Scene has to know its
        // level by then. It exists only once the step above has loaded it.
        tell(*_preparedScene);
        _preparedScene->PrepareToActivate(std::move(done));
    });
    return preparation;
}

void App::GoTo(const char* state, ETransitionType type, const std::shared_ptr<core::Process>& preparation) {
    logs::Info("state {}", state);
    if (_playingScene) _playingScene->PrepareToDeactivate();
    // From here until PlayPreparedScene, IsScenePlaying is false and no scene's request gets
    // through.
    _playingScene = nullptr;

    auto way = std::make_shared<core::SerialProcess>();
    way->AddAsyncAction([this, type](core::Action done) { CloseCurtain(type, std::move(done)); });
    way->AddSyncAction([this] {
        // There may be none, as when a level comes before the map and no scene has been activated
        // yet.
        if (scenes::BaseScene* left = _scenes.CurrentScene()) _scenes.DeactivateScene(*left);
    });
    way->AddItem(preparation);
    way->AddAsyncAction([this](core::Action done) { OpenCurtain(std::move(done)); });
    // Stored before it runs, since OnLevelNotLoaded kills the chain through this field.
    _transition = way;
    way->Execute(While(this, [this] { PlayPreparedScene(); }));
}

void App::PlayPreparedScene() {
    // The screen is still there only for the first scene after a start that had one; later scenes
    // skip this.
    if (WelcomeScreen* welcome = WelcomeScreen::Instance()) {
        welcome->Hide();
        Destroy(&welcome->object);
    }
    logs::Info("state scenePlaying {}", _preparedScene->SceneName);
    _playingScene = _preparedScene;
    _scenes.ActivateScene(*_playingScene);
    OnFirstScene.Raise();
}

}  // namespace game::app
