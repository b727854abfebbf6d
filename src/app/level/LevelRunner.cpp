#include "app/level/LevelRunner.h"

#include "core/Juggler.h"
#include "core/log/Debug.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/LocaleLibrary.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"

namespace app {

using game::assets::GameAssetsController;
using game::library::LevelLibItem;
using game::library::LevelLibrary;
using game::match3scene::LevelResult;
using game::match3scene::Match3Scene;
using game::match3scene::StartLevelEventData;

// After the last level comes the first.
static game::library::Row<LevelLibItem> LevelOnMap(int number) {
    const auto& levels = LevelLibrary::Instance()->LevelsByOrder();  // from 1
    return levels[static_cast<size_t>(1 + (number - 1) % static_cast<int>(levels.size() - 1))];
}

// The board takes moves while there is nothing for it to do, such as a turn to take back.
static void PickBooster(int boostId) {
    auto* boosters = game::match3scene::BoostMechView::CurrentInstance();
    if (boosters && Match3Scene::Instance()->LevelRoundIsLoaded() && boosters->CurrentBoostID() == 0 &&
        boosters->CanUseBoost(boostId))
        boosters->OnPlayerWantsToStartBoostUsage(boostId);
}

LevelRunner::LevelRunner(const FirstLevel& first) : _debugSeed(first.seed) {
    const int last = static_cast<int>(LevelLibrary::Instance()->LevelsByOrder().size()) - 1;
    if (first.number > last)
        throw std::runtime_error(fmt::format("there is no level {}: the last one is {}", first.number, last));
    auto& ui = *GameAssetsController::Instance()->MainUi();
    _hud = ui.InstantiateObject<LevelHud>("LevelHud", nullptr);
    _curtain = ui.InstantiateObject<Curtain>("Curtain", nullptr);
    game::match3scene::InputMechView::EnableDebugTileTransform(first.touch.makes);
    if (const int boostId = first.touch.boostId)
        _booster = core::Juggler::AddUpdateHandler([boostId] { PickBooster(boostId); });
    StartLevelEventData data{.level = LevelOnMap(first.number ? first.number : _progress.CurrentLevelOrder()),
                             .levelText = first.text,
                             .debugMode = first.replay || !first.text.empty(),
                             .replay = first.replay};
    for (int id : first.startBoosts)
        if (auto boost = game::library::BoostLibrary::Instance()->GetItem(id)) data.startBoosts.push_back(boost);
    _scenes.GetLoadSceneProcess(Match3Scene::SCENE_NAME, *GameAssetsController::Instance()->MainM3())
        ->Execute(While(this, [this, data] { SwitchToLevel(data); }));
}

LevelRunner::~LevelRunner() {
    if (auto* scene = Match3Scene::Instance()) scene->Dispose();
    for (engine::Object* object : {_hud ? &_hud->object : nullptr, _curtain ? &_curtain->object : nullptr})
        if (object) engine::Destroy(object);
}

bool LevelRunner::IsLevelComplete(const LevelLibItem& level) const {
    return level.pointId < _progress.CurrentLevelOrder();
}

void LevelRunner::SetPlayedLevelSeed(int seed) { logs::Info("the level's seed is {}", seed); }

void LevelRunner::TryStartLevel(const StartLevelEventData& data) {
    _curtain->Close([this, data] {
        Match3Scene& scene = *Match3Scene::Instance();
        scene.PrepareToDeactivate();
        _scenes.DeactivateScene(scene);
        SwitchToLevel(data);
    });
}

// The curtain is closed.
void LevelRunner::SwitchToLevel(const StartLevelEventData& data) {
    Match3Scene& scene = *Match3Scene::Instance();
    scene.SetLevelToPlay(data);
    scene.PrepareToActivate([this, &scene] {
        _scenes.ActivateScene(scene);
        _curtain->Open();
    });
}

void LevelRunner::OnLevelNotLoaded(const std::string& why) {
    const LevelLibItem& level = Match3Scene::Instance()->TargetLevelLibItem();
    core::Debug::LogError("level {}: {}", level.pointId, why);
    const auto& texts = game::library::LocaleLibrary::Instance()->Data()->windows.alert;
    _hud->Windows().Open(
        {.title = texts.title, .text = texts.somethingDescription, .apply = texts.btn, .onApply = [this] {
             SwitchToLevel({.level = LevelOnMap(_progress.CurrentLevelOrder())});
         }});
}

void LevelRunner::FinishLevel(const LevelResult& result) {
    if (result.isVictory) _progress.Reach(Match3Scene::Instance()->TargetLevelLibItem().pointId + 1);
}

void LevelRunner::ShowAfterLevel(const LevelResult& result, std::function<void(Next)> onDone) {
    core::Juggler::Invoke(this, 0.6f, [this, result, onDone = std::move(onDone)] { ShowResult(result, onDone); });
}

void LevelRunner::ShowResult(const LevelResult& result, const std::function<void(Next)>& onDone) {
    Match3Scene& scene = *Match3Scene::Instance();
    scene.PlayLevelClip(result.isVictory ? "win_theme_1_1" : "lose_theme_1_1");
    const auto& texts = game::library::LocaleLibrary::Instance()->Data()->windows;
    const int number = scene.TargetLevelLibItem().pointId;
    const StartLevelEventData next =
        scene.DebugMode() ? scene.StartedWith()
                          : StartLevelEventData{.level = LevelOnMap(result.isVictory ? number + 1 : number)};
    _hud->Windows().Open({.title = result.isVictory ? texts.levelDone.title : texts.levelFailed.title,
                          .text = LevelHud::TitleOf(scene.TargetLevelLibItem()),
                          .stars = result.isVictory ? std::max(1, result.starsAquaired) : -1,
                          .apply = result.isVictory ? texts.levelDone.playBtn : texts.levelFailed.replayButton,
                          .onApply = [next, onDone] { onDone(next); }});
}

}  // namespace app
