/*
 * Chooses the level to begin with and links the flow of scenes to the loader, the alerts, the
 * player's progress and the HUD. The constructor turns FirstLevel into start data, makes the HUD
 * and then starts either as for a usual player or directly in a level. After a level, FinishLevel
 * stores a win, and ShowAfterLevel opens the result after a pause; the button pressed there
 * decides which Next is handed on.
 */
#include "app/level/LevelRunner.h"

#include "base/Log.h"
#include "core/Juggler.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/LocaleLibrary.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/AlertWindow.h"
#include "ui/windows/LoaderOverlay.h"

namespace app {

using game::assets::GameAssetsController;
using game::library::LevelLibItem;
using game::library::LevelLibrary;
using game::match3scene::LevelResult;
using game::match3scene::Match3Scene;
using game::match3scene::StartLevelEventData;

static const game::library::LocaleLibData& Texts() { return *game::library::LocaleLibrary::Instance()->Data(); }

static game::library::Row<LevelLibItem> LevelOnMap(int number) {
    const auto& levels = LevelLibrary::Instance()->LevelsByOrder();  // from 1
    // The number is itself the index. With 101 entries, 100 is the last level and 101 throws; a
    // negative number becomes huge as size_t and throws too.
    if (static_cast<size_t>(number) < levels.size()) return levels[static_cast<size_t>(number)];
    throw std::runtime_error(fmt::format("there is no level {}: the last one is {}", number, levels.size() - 1));
}

// The board takes moves while there is nothing for it to do, such as a turn to take back.
static void PickBooster(int boostId) {
    // Called with each update, so the booster is picked up again after each use. It is left alone
    // while the round isn't loaded, while another one is in hand (an id other than 0) or while it
    // can't be used.
    auto* boosters = game::match3scene::BoostMechView::CurrentInstance();
    if (boosters && Match3Scene::Instance()->LevelRoundIsLoaded() && boosters->CurrentBoostID() == 0 &&
        boosters->CanUseBoost(boostId))
        boosters->OnPlayerWantsToStartBoostUsage(boostId);
}

LevelRunner::LevelRunner(const FirstLevel& first) : _debugSeed(first.seed) {
    // A level from a text or a replay is played in debug mode, which makes ShowResult begin it
    // again. It still needs a level of the map beside it: without a number, the player's current
    // one.
    const bool isByNumber = first.text.empty() && !first.replay;
    StartLevelEventData data{.level = LevelOnMap(first.number ? first.number : _progress.CurrentLevelOrder()),
                             .levelText = first.text,
                             .debugMode = !isByNumber,
                             .replay = first.replay};
    // Ids that the library doesn't have are left out silently.
    for (int id : first.startBoosts)
        if (auto boost = game::library::BoostLibrary::Instance()->GetItem(id)) data.startBoosts.push_back(boost);

    auto& ui = *GameAssetsController::Instance()->MainUi();
    _hud = ui.InstantiateObject<LevelHud>("LevelHud", nullptr);
    _canvas = &ui::UiCanvas::Instance()->object.Add<engine::OpacityGroup>();
    game::match3scene::InputMechView::EnableDebugTileTransform(first.touch.makes);
    // 0 means that no booster was asked for. The id is captured by value, since the handler
    // outlives the constructor's argument.
    if (const int boostId = first.touch.boostId)
        _booster = core::Juggler::AddUpdateHandler([boostId] { PickBooster(boostId); });
    // Only a start without special wishes shows the welcome screen. A number, a text, a replay or
    // start boosts lead straight into the level, behind a loader that is closed at once.
    if (isByNumber && first.number == 0 && first.startBoosts.empty()) {
        ui.InstantiateObject("WelcomeScreen", &ui::UiCanvas::Instance()->WelcomeLayer());
        Start(first.playsAtOnce);
    } else {
        ui::LoaderOverlay::CloseAtOnce(ui::LoaderOverlay::EType::Match3);
        Start(data);
    }
}

LevelRunner::~LevelRunner() {
    // The scenes go while the HUD is still there.
    DisposeScenes();
    if (_hud) engine::Destroy(&_hud->object);
}

// ---- Between the scenes

void LevelRunner::CloseCurtain(ETransitionType type, core::Action onClosed) {
    using ui::LoaderOverlay;
    LoaderOverlay::CloseLoader(
        type == ETransitionType::Match3 ? LoaderOverlay::EType::Match3 : LoaderOverlay::EType::Map,
        std::move(onClosed));
}
void LevelRunner::OpenCurtain() { ui::LoaderOverlay::OpenLoader(); }

void LevelRunner::TellLevelNotLoaded(const std::string&, core::Action onClosed) {
    const auto& texts = Texts().windows.alert;
    ui::OpenAlertWindow(texts.title, texts.somethingDescription, texts.btn, std::move(onClosed));
}

void LevelRunner::OpenInternetAlert(std::function<void()> onClosed) {
    const auto& texts = Texts().windows.alert;
    ui::OpenAlertWindow(texts.title, texts.internetDescription, texts.btn, std::move(onClosed));
}

// ---- The level

bool LevelRunner::IsLevelComplete(const LevelLibItem& level) const {
    // With a current level of 12, 11 is complete, 12 is available but not complete, and 13 is
    // neither.
    return level.pointId < _progress.RawCurrentLevelOrder();
}
bool LevelRunner::IsAvailable(const LevelLibItem& level) const {
    return level.pointId <= _progress.RawCurrentLevelOrder();
}

void LevelRunner::SetPlayedLevelSeed(int seed) { logs::Info("the level's seed is {}", seed); }

void LevelRunner::FinishLevel(const LevelResult& result) {
    // A loss leaves the progress as it was.
    if (result.isVictory) _progress.Win(Match3Scene::Instance()->TargetLevelLibItem().pointId, result.starsAquaired);
}

void LevelRunner::ShowAfterLevel(const LevelResult& result, std::function<void(Next)> onDone) {
    // The closure owns copies of the result and the callback, as both arguments are gone when the
    // 0.6 seconds are over.
    core::Juggler::Invoke(this, 0.6f, [this, result, onDone = std::move(onDone)] { ShowResult(result, onDone); });
}

// A win leads back to the map, a loss to the same level if the player likes. A developer's level begins again.
void LevelRunner::ShowResult(const LevelResult& result, const std::function<void(Next)>& onDone) {
    const Match3Scene& scene = *Match3Scene::Instance();
    Match3Scene::Instance()->PlayLevelClip(result.isVictory ? "win_theme_1_1" : "lose_theme_1_1");
    const auto& texts = Texts().windows;
    Next next;
    // Asked first, so a developer's level begins again after a win as well as after a loss.
    if (scene.DebugMode()) {
        next = scene.StartedWith();
    } else if (!result.isVictory) {
        // Uses pointId as the place on the map, so the two must agree. Only the level is set:
        // start boosts of the lost round aren't taken along.
        next = StartLevelEventData{.level = LevelOnMap(scene.TargetLevelLibItem().pointId)};
    }
    // A win shows at least one star, even if the result has 0; a loss passes -1, by which the
    // dialog knows it. The cross hands on an empty Next in both cases.
    _hud->Windows().Open({.title = result.isVictory ? texts.levelDone.title : texts.levelFailed.title,
                          .text = LevelHud::TitleOf(scene.TargetLevelLibItem()),
                          .stars = result.isVictory ? std::max(1, result.starsAquaired) : -1,
                          .apply = result.isVictory ? texts.levelDone.playBtn : texts.levelFailed.replayButton,
                          .onApply = [next, onDone] { onDone(next); },
                          .onClose = [onDone] { onDone({}); }});
}

}  // namespace app
