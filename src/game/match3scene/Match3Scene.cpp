/*
 * Runs a level from its start data to its result. The init process makes the audio sources, the
 * gfx and the round's views, which then serve level after level. Preparing finds a background,
 * then an importer, fills _level, loads _levelRound from it and shows it; if the level can't be
 * imported or loaded, OnLevelNotLoaded is called instead of onDone. Activation holds the player
 * back until the start overlay is done, then StartPlaying opens the board. When the finish mech
 * reports the end, the result goes to ILevelGame, and ClearLevel later empties the scene for the
 * next level.
 */
#include "game/match3scene/Match3Scene.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/log/Debug.h"
#include "core/process/CompositeProcess.h"
#include "engine/Random.h"
#include "engine/Screen.h"
#include "engine/device/AudioSource.h"
#include "engine/scene/World.h"
#include "game/assets/GameAssetsController.h"
#include "game/levels/LevelImporterController.h"
#include "game/library/BundleLibrary.h"
#include "game/library/GameLibraryController.h"
#include "game/library/LibrariesDataUtil.h"
#include "game/library/prompts/TutorialStepLibrary.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"
#include "game/match3scene/round/BoardCamera.h"
#include "game/scenes/Music.h"
#include "game/shared/ITutorial.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/M3Exception.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/LevelRecords.h"
#include "ui/framework/ScreenWatcher.h"

namespace game::match3scene {

using library::ZoneLibrary;

COMPONENT(Match3Scene, Component, boardLayers, boardCamera, bgCamera, board, poolContainer, screenBg)

void ZembrelLevel::Clear() {
    // The base class doesn't know this field, so it has to be reset here, or the next level would
    // inherit the booster.
    InfiniteBoostId = 0;
    Level::Clear();
}

// ---- The life of the scene

Match3Scene::Match3Scene() : BaseScene(SCENE_NAME) {}
// Defined here and not in the header, where M3Gfx is only declared: the unique_ptr needs the whole
// type to delete it.
Match3Scene::~Match3Scene() = default;

// The steps run one after the other, and their order counts: the pools get their container before
// the gfx and the views are made.
std::shared_ptr<core::Process> Match3Scene::PerformCreateInitProcess() {
    auto process = std::make_shared<core::SerialProcess>();
    process->AddSyncAction([this] {
        engine::Object& sources = object.AddChild("AudioSourceContainer");
        // All sources sit on one object, which is why LetClipsBeHeard can silence them all through
        // the first.
        for (engine::AudioSource*& source : _audioSources) source = &sources.Add<engine::AudioSource>();
        if (engine::Object* camera = engine::World::FindTagged("MainCamera"))
            _mainCamera = camera->Get<engine::Camera>();
        // The scene stays dark until ShowLevelRound, and the main camera goes on showing what it
        // did.
        SetSceneObjectsActive(false);
    });
    process->AddSyncAction([this] {
        poolContainer->SetActive(false);
        // What the pools keep hangs under an inactive object, so it isn't drawn while it waits.
        BaseM3Pool::pooledGameObjectContainer = poolContainer;
        _gfx = std::make_unique<M3Gfx>();
    });
    process->AddSyncAction([this] {
        // A static pointer to a member of this scene; PerformDispose must set it back to null
        // before the scene is gone.
        match3::M3Exception::currentLevelRound = &_levelRound;
        _levelRoundView = std::make_unique<LevelRoundView>();
    });
    return process;
}

void Match3Scene::PerformActivate() {
    // The round's clock has been running since ShowLevelRound; it is the player who must wait
    // until the overlay is done and StartPlaying is called.
    _levelRoundView->DeactivateInteractions();
    ILevelHud::Instance()->SwitchToLevel();
    ILevelHud::Instance()->ShowLevelStartOverlay(While(this, [this] { StartPlaying(); }));
    ui::ScreenWatcher::Instance()->SetMainCamera(*bgCamera);
}

void Match3Scene::PerformPrepareToDeactivate() {
    _debugger.Stop();
    // From here on RestartLevelForDebug does nothing, so no round is built again in a scene that
    // is being left.
    _levelRoundIsLoaded = false;
    _levelRoundView->DeactivateInteractions();
    ILevelHud::Instance()->SwitchToEmpty();
}

void Match3Scene::PerformDeactivate() {
    ClearLevel();
    scenes::PlayMapMusic();
}

void Match3Scene::PerformDispose() {
    if (_levelRoundView) ClearLevel();  // it may have been prepared and never shown
    match3::M3Exception::currentLevelRound = nullptr;
    _levelRoundView.reset();
    _gfx.reset();
    // Given up last, so that whatever is taken apart above can still find the scene through
    // Instance().
    _instance.Clear();
}

// The board's two cameras and the main camera take turns: one side is switched on as the other
// goes off. Without a main camera there is just nothing to switch back to.
void Match3Scene::SetSceneObjectsActive(bool active) {
    board->SetActive(active);
    boardCamera->object.SetActive(active);
    bgCamera->object.SetActive(active);
    if (_mainCamera) _mainCamera->object.SetActive(!active);
}

// Leaves the scene as it was after init; also used when preparing has failed halfway, so each step
// must bear a level that is only partly there. The views go before the round they show, and the
// round before _level, to which it was given a pointer. The pools are emptied once the views have
// been cleared.
void Match3Scene::ClearLevel() {
    _screen = nullptr;
    _levelRoundView->Clear();
    _engineUpdater.Stop();
    _levelRound.Clear();
    _level.Clear();
    BaseM3Pool::DisposeAllInstancesOfAllPools();
    screenBg->SetSprite(nullptr);
    SetSceneObjectsActive(false);
}

// ---- The preparation of a level

void Match3Scene::PerformPrepareToActivate(core::Action onDone) {
    _levelRoundIsLoaded = false;
    if (!_start.level) throw std::logic_error("TargetLevelLibItem is null");
    LoadScreenBg([this, onDone = std::move(onDone)] { PrepareLevelImporter(onDone); });
}

// The level's zone has the picture on its map. If that can't be had, the map on which the player is will do, or the
// first one, which comes with the game.
void Match3Scene::LoadScreenBg(const core::Action& onDone) {
    // Drops the subscriptions of the previous background, so a late answer from its bundle can't
    // set a picture or call an old onDone.
    _loading.clear();
    if (_start.disableBg) return onDone();
    if (_start.background) {
        screenBg->SetSprite(_start.background);
        return onDone();
    }
    const auto ofPlayer =
        library::LibrariesDataUtil::GetZoneOfPlayer(library::GameLibraryController::Instance()->CurrentData());
    const auto ofLevel = ZoneLibrary::Instance()->GetZoneByLevel(TargetLevelLibItem().id);
    // The last resort has onDone as its error handler too: if even the first zone's picture fails,
    // the level is played without one. A missing background never keeps the level from starting.
    const core::Action takeFirst = [this, onDone] {
        LoadScreenBg(ZoneLibrary::Instance()->FirstZone(), onDone, onDone);
    };
    LoadScreenBg(ofLevel, onDone, [this, ofPlayer, onDone, takeFirst] { LoadScreenBg(ofPlayer, onDone, takeFirst); });
}

void Match3Scene::LoadScreenBg(const library::Row<library::ZoneLibItem>& zone, const core::Action& onDone,
                               const core::Action& onError) {
    if (!zone) return onError();
    static constexpr int ZonesWithTheirOwn[] = {1, 2, 3, 4, 6, 7, 8};
    // Zone 3 takes "lvlBg03"; zone 5 isn't in the list and takes the plain "lvlBg" of its own map.
    const std::string name =
        std::ranges::count(ZonesWithTheirOwn, zone->id) ? "lvlBg0" + std::to_string(zone->id) : "lvlBg";
    const auto map = assets::GameAssetsController::Instance()->GetAssetFactory(
        library::BundleLibrary::Instance()->GetItem(zone->pictureMap).get());
    if (!map) return onError();
    // Both subscriptions are made before the preload is asked for, so its answer isn't missed even
    // if it comes at once.
    _loading += map->OnError(onError);
    _loading += map->OnPreloadAllAssets([this, map, name, onDone, onError] {
        if (!map->Contains(name)) {
            core::Debug::LogError("the map's bundle has no '{}'", name);
            return onError();
        }
        screenBg->SetSprite(map->GetSprite(name));
        onDone();
    });
    map->PreloadAllAssets();
}

void Match3Scene::PrepareLevelImporter(const core::Action& onDone) {
    DEBUG_LOG("[M3Scene] preparing to play level id{}", TargetLevelLibItem().id);
    // A level given as text wins over the level's file. The importer is created inside the
    // function handed on, so text that can't be parsed throws within TryShowLevel and is handled
    // there.
    if (!_start.levelText.empty())
        return TryShowLevel(
            [this] { return levels::LevelImporterController::CreateImporter(_start.levelText, "level"); }, onDone);
    // The loader is kept in a member because its answer may come after this method has returned.
    _levelLoader = levels::LevelImporterController::Instance()->GetLevelImporter(
        _start.level,
        [this, onDone](const levels::LevelImporterPtr& importer) { TryShowLevel([&] { return importer; }, onDone); });
    _levelLoader->OnError([this](const std::string& error) {
        ILevelGame::Instance()->OnLevelNotLoaded("failed to import from file: " + TargetLevelLibItem().file +
                                                 ", errorMsg: " + error);
    });
}

// Takes a function and not an importer, so that errors of the import itself are caught here as
// well. Whatever is thrown on the way, the half-built level is cleared and the game is told;
// onDone isn't called then.
void Match3Scene::TryShowLevel(const std::function<levels::LevelImporterPtr()>& import, const core::Action& onDone) {
    try {
        PrepareLevel(*import());
        PrepareLevelRound();
        ShowLevelRound();
        if (!DebugMode()) ReportStart();
    } catch (const std::exception& error) {
        ClearLevel();
        return ILevelGame::Instance()->OnLevelNotLoaded(error.what());
    }
    // Outside the try: an exception from what follows must not be taken for a level that failed to
    // load.
    onDone();
}

void Match3Scene::PrepareLevel(const match3::JsonLevelImporter& importer) {
    _level.Clear();
    _level.Import(importer);
    const int debugSeed = ILevelGame::Instance()->DebugSeed();
    // A debug seed of 42 is used as it is; with 0 or less a seed is drawn at random.
    _level.RandomSeed = debugSeed >= 1 ? debugSeed : 1 + engine::random::Below(2147483646);
    _level.ReplayForPlayback = _start.replay;
    _level.levelId = TargetLevelLibItem().id;
    match3::M3Exception::currentLevelInfo = "id" + std::to_string(_level.levelId);

    // The start boosts go into the level's own mech, after Import has filled the level and before
    // the round is loaded from it.
    auto& boosts = *_level.GetMech<match3::StartBoostLevelMech>();
    for (const auto& boost : _start.startBoosts) boosts.BoostIds.push_back(boost->ToStartBoostId());
    if (_start.extraStartBoost) boosts.ExtraBoostId = _start.extraStartBoost->ToStartBoostId();

    // Leaving here keeps InfiniteBoostId at the 0 that Clear has set, so a level that is already
    // complete, or a developer's start, gives no endless booster.
    if (DebugMode() || ILevelGame::Instance()->IsLevelComplete(TargetLevelLibItem())) return;
    const int place = TargetLevelLibItem().pointId;
    _level.InfiniteBoostId = library::TutorialStepLibrary::Instance()->HasBoostTutorialForUsualLevel(place).value_or(0);
}

// Shared by the first start and the debug restart, both of which catch what it throws. It reads
// _level as it stands, so the seed must be set before.
void Match3Scene::PrepareLevelRound() {
    if (const int result = _levelRound.Load(&_level); result != match3::LoadingResult::OK)
        throw std::runtime_error(
            fmt::format("level round loading error: {} {}", result, match3::GetLoadingResultMessageByCode(result)));
    ILevelGame::Instance()->SetPlayedLevelSeed(_levelRound.RandomSeed());  // a recorded round has its own
    _levelRound.MechApi()->FinishMech->listener = this;
}

void Match3Scene::ShowLevelRound() {
    _levelRoundView->Load();
    SetSceneObjectsActive(true);
    _engineUpdater.Start();  // after the views: they show what the round has told them so far
    _screen = ui::ScreenWatcher::Instance()->OnRectDimensionsChanged.Add([this] { CheckRectDimensions(); });
    // The event tells of changes alone, so the cameras must be fitted to the present size by hand.
    CheckRectDimensions();
}

void Match3Scene::ReportStart() const {
    // A start boost that has its tutorial at this very point is left out, so it doesn't count as
    // experienced before it has been taught. Without such a tutorial all chosen boosts are marked.
    for (const auto& boost : _start.startBoosts)
        if (boost->id !=
            library::TutorialStepLibrary::Instance()->HasStartBoostTutorialForUsualLevel(TargetLevelLibItem().pointId))
            ILevelGame::Instance()->SetStartBoostExperienced(boost->id);
    ILevelGame::Instance()->OnLevelStarted(TargetLevelLibItem());
    services::GameAnalyticsController::LogEvent(services::StartLevelData());
}

// ---- The round's start and end

// The level has been announced.
void Match3Scene::StartPlaying() {
    _levelRoundView->ActivateInteractions();
    const library::LevelLibItem& level = TargetLevelLibItem();
    ILevelGame& game = *ILevelGame::Instance();
    // StartTutorial stands last because it acts as well as answers: it is called only for a usual
    // level that isn't complete yet, outside debug mode. Otherwise, or if it declines, the level's
    // scripted steps are skipped.
    const bool isTaught = !DebugMode() && level.IsUsual() && !game.IsLevelComplete(level) && game.StartTutorial(level);
    if (!isTaught) SkipScriptedSteps();
    _levelRoundIsLoaded = true;
    if (core::Debug::isDebugBuild) _debugger.Start();
}

void Match3Scene::SkipScriptedSteps() {
    if (auto* tutorial = _levelRoundView->GetMechView<TutorialMechView>()) tutorial->TrySkipAllMechSteps();
}

// Builds the round anew from the _level already imported: nothing is loaded again, and background,
// cameras and the screen subscription stay. The views and the clock let go of the old round before
// it is cleared, and start again after the new one is loaded.
void Match3Scene::RestartLevelForDebug(int randomSeed) {
    if (!_levelRoundIsLoaded) return;
    if (auto& tutorial = shared::ITutorial::Instance(); tutorial.IsPlaying()) tutorial.ForceAbortTutorialPlaying();
    ILevelHud::Instance()->SwitchToEmpty();
    _levelRoundView->Clear();
    _engineUpdater.Stop();
    _levelRound.Clear();
    ILevelHud::Instance()->CloseOutOfTurnsWindow();  // their answers would have been for that round
    ILevelHud::Instance()->CloseLevelFailByMechWindow();
    _level.RandomSeed = randomSeed;
    try {
        PrepareLevelRound();
    } catch (const std::exception& error) {  // not every board can be coloured with every seed
        // With no round left to show, the scene is shut down by the same steps as when it is left,
        // and the game decides what comes next.
        PerformPrepareToDeactivate();
        ClearLevel();
        return ILevelGame::Instance()->OnLevelNotLoaded(error.what());
    }
    _levelRoundView->Load();
    _engineUpdater.Start();
    ILevelHud::Instance()->SwitchToLevel();
    SkipScriptedSteps();
}

void Match3Scene::RestartLevelForDebug() {
    RestartLevelForDebug(_level.RandomSeed);
    _levelRoundView->ActivateInteractions();
}

void Match3Scene::OnLevelRoundFinished(match3::FinishMechFinishReason reason) {
    _debugger.EndRound();
    // The end has been told; without a listener it can't be told a second time while the board
    // plays on.
    _levelRound.MechApi()->FinishMech->listener = nullptr;
    _levelRoundView->DeactivateInteractions();
    ILevelHud::Instance()->CloseOutOfTurnsWindow();  // they may wait behind the question whether to leave
    ILevelHud::Instance()->CloseLevelFailByMechWindow();
    // A developer's win brings winStarCountForHack stars whatever the score; other endings get the
    // stars that their score has earned so far.
    const bool isHack = reason == match3::FinishMechFinishReason::PlayerWonRoundByHack;
    const LevelResult result{match3::IsVictory(reason),
                             isHack ? winStarCountForHack : _levelRoundView->Score.CurrentStarCount()};
    if (!DebugMode()) ILevelGame::Instance()->FinishLevel(result);
    // By now the player may be shown windows for a while. If a next level comes back it is started
    // from here, otherwise the game is told that this screen is done.
    ILevelGame::Instance()->ShowAfterLevel(result, While(this, [](const ILevelGame::Next& next) {
                                               if (next)
                                                   ILevelGame::Instance()->TryStartLevel(*next);
                                               else
                                                   ILevelGame::Instance()->OnMatch3ScreenDone();
                                           }));
}

// ---- Screen and sounds

void Match3Scene::CheckRectDimensions() {
    ResizeBgCamera();
    ResizeBoardCamera();
}

// The picture covers the whole screen, and loses what doesn't fit.
void Match3Scene::ResizeBgCamera() {
    // Without a picture there are no bounds to divide by; this is so with disableBg or when no
    // zone had one.
    if (!screenBg->Sprite()) return;
    const engine::Vec2 picture = screenBg->WorldBounds().Size(), screen = engine::Screen::Instance().Size();
    const float pictureAspect = picture.x / picture.y, screenAspect = screen.x / screen.y;
    // The camera's size is half the height it shows. A picture of 20 by 10 on a screen of aspect
    // 1.6 gives 5: full height, 16 of 20 in width. At aspect 2.5 it gives 4: full width, 8 of 10
    // in height.
    bgCamera->SetSize(picture.y / 2 * std::min(1.f, pictureAspect / screenAspect));
}

void Match3Scene::ResizeBoardCamera() {
    const engine::Vec2 screen = engine::Screen::Instance().Size();
    const float aspect = screen.x / screen.y;
    // Narrower screens show more height so that the width stays the same. Landscape at 1.3333
    // gives about 7.33, and 7.33 * 1.3333 is the half width of 5.5 at 1.7778. Portrait at 0.45
    // gives about 11.69, as wide as 9.35 at 0.5625. Wider screens keep 5.5 or 9.35.
    boardCamera->SetSize(aspect > 1 ? 5.5f * std::clamp(1.7778f / aspect, 1.f, 1.7778f)
                                    : 9.35f * std::max(0.5625f / aspect, 1.f));
    PlaceBoardCamera();
}

void Match3Scene::PlayLevelClip(const std::string& clipName, float volume, bool loop, core::AudioController::EType type,
                                float pitch) {
    // Counted by the clip's name: while four sources play the same clip, a fifth request for it is
    // dropped, so one frequent sound can't take all the sources.
    const auto playing = std::ranges::count_if(_audioSources, [&](const engine::AudioSource* source) {
        return source->IsPlaying() && source->Clip() && source->Clip()->name == clipName;
    });
    if (playing >= MAX_SOURCES_BY_OBJECT) return;
    auto source = std::ranges::find_if_not(_audioSources, &engine::AudioSource::IsPlaying);
    if (source == _audioSources.end())  // all play: the one that has played longest gives way
        source = std::ranges::max_element(_audioSources, {}, &engine::AudioSource::Time);
    core::AudioController::PlayClip(*source, clipName, volume, loop, type, pitch);
}

}  // namespace game::match3scene
