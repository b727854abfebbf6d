#include "ui/hud/level/LevelHud.h"

#include "game/library/LocaleLibrary.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "ui/components/Purse.h"
#include "ui/framework/UiCanvas.h"
#include "ui/framework/WindowManager.h"
#include "ui/hud/level/CurrentRound.h"
#include "ui/windows/LevelStartOverlay.h"

namespace ui {

using game::match3scene::BoostMechView;
using game::match3scene::LevelRoundView;
using game::match3scene::Match3Scene;

LevelHud::LevelHud() {
    engine::Object& layer = UiCanvas::Instance()->UiLowerLayer();
    auto& ui = *game::assets::GameAssetsController::Instance()->MainUi();
    _flights = ui.InstantiateObject("LevelFlights", &layer);
    _conditions = _panels.Add<LevelConditionPanel>("LevelConditionPanel", layer);
    _score = _panels.Add<ScorePanel>("LevelScorePanel", layer);
    _profile = _panels.Add<LevelProfilePanel>("LevelProfilePanel", layer);
    _boosts = _panels.Add<LevelBoostPanel>("LevelBoostPanel", layer);
    _settings = _panels.Add<LevelSettingsPanel>("LevelSettingsPanel", layer);
    _boostInfo = {ui.InstantiateObject<LevelBoostInfoPanel>("LevelBoostInfoPanelVertical", &layer),
                  ui.InstantiateObject<LevelBoostInfoPanel>("LevelBoostInfoPanelHorizontal", &layer)};
    _popup = ui.InstantiateObject<LevelPopupText>("LevelPopupText", &layer);
}

LevelHud::~LevelHud() {
    for (const auto& info : {_boostInfo.vertical, _boostInfo.horizontal})
        if (info) info->Dispose();
    if (_popup) Destroy(&_popup->object);
    if (_flights) Destroy(_flights.Get());
}

// ---- Coming and going

void LevelHud::SwitchToLevel() {
    SwitchToEmpty();
    AttachListeners();
    _panels.Show();
}

void LevelHud::SwitchToEmpty() {
    _round.clear();
    _panels.Hide();
    _boostInfo->Hide();
    _popup->HideAll();
    HideMagicTimeOverlay();
}

void LevelHud::AttachListeners() {
    _round += LevelRoundView::Instance()->OnRevertTurnsDone.Add([this] { _conditions->Load(); });
    BoostMechView& boosters = *BoostMechView::CurrentInstance();
    _round += boosters.BoostUsageStartedEvent.Add([this](int stockId) { OnBoostUseStart(stockId); });
    _round += boosters.BoostUsageStoppedEvent.Add([this](int id, bool aborted) { OnBoostUseEnd(id, aborted); });
    _round += boosters.OnApplayBoost.Add([] { Match3Scene::Instance()->DimBackground(false); });
    _round += WindowManager::Instance()->OnWindowOpeningEvent.Add([](auto&) {
        if (auto* hub = BoostMechView::CurrentInstance()) hub->OnPlayerWantsToStopBoostUsage();
    });
    _round += ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) {
        for (const auto& info : {_boostInfo.vertical, _boostInfo.horizontal}) info->HideImmediate();
    });
}

void LevelHud::ShowLevelStartOverlay(const game::library::LevelLibItem& level, std::function<void()> onDone) {
    std::vector<match3::GoalOfLevel> goals;
    for (const match3::Goal& goal : CurrentRound().GoalMech->RoundGoals())
        goals.push_back({.SrcMechId = dynamic_cast<const match3::BaseMech&>(*goal.ProviderMech).Id(),
                         .Count = goal.Progress.LeftCount(),
                         .SubId = goal.SubId});
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    ui::ShowLevelStartOverlay(locale->windows.levelFailed.level + " " + std::to_string(level.pointId), goals,
                              While(this, std::move(onDone)));
}

// ---- A booster in the hand

void LevelHud::OnBoostUseStart(int stockId) {
    Match3Scene::Instance()->DimBackground(true);
    _boostInfo->ShowBoost(stockId);
}

void LevelHud::OnBoostUseEnd(int stockId, bool aborted) {
    const Match3Scene& scene = *Match3Scene::Instance();
    Match3Scene::Instance()->DimBackground(false);
    _boostInfo->Hide();
    if (!aborted && !scene.DebugMode() && scene.GetLevel().InfiniteBoostId != stockId)
        Purse::Instance()->AddBoosts(stockId, -1);
}

// ---- Turns

void LevelHud::UpdateTurnCount() {
    _conditions->UpdateTurnCount();
    _boosts->UpdateTurnCount();
    _boostInfo->UpdateTurnCount();
}

// What the windows that may save the level show of it.
static void Describe(RescueWindow::RescueWindowArgs& args) {
    for (const match3::Goal& goal : CurrentRound().GoalMech->RoundGoals())
        args.Goals.push_back({.SrcMechId = dynamic_cast<const match3::BaseMech&>(*goal.ProviderMech).Id(),
                              .Count = goal.IsComplete() ? 0 : goal.Progress.LeftCount(),
                              .SubId = goal.SubId});
    args.DebugMode = Match3Scene::Instance()->DebugMode();
    args.IsReplay = Match3Scene::Instance()->LevelRound()->IsReplayPlaybackMode();
}

void LevelHud::OpenOutOfTurnsWindow(int countOpened, TurnsAnswer onDone) {
    OutOfTurnsWindow::OutOfTurnsWindowArgs args;
    Describe(args);
    args.OpeningCount = countOpened;
    args.InternalCloseCallback = std::move(onDone);
    _outOfTurns = &ui::OpenOutOfTurnsWindow(args);
}

void LevelHud::CloseOutOfTurnsWindow() {
    if (_outOfTurns) _outOfTurns->CloseAsSoonAsPossible();
}

void LevelHud::OpenLevelFailByMechWindow(const match3::BaseMech& mech, FailAnswer onDone) {
    _boostInfo->Hide();
    LevelFailByMechWindow::LevelFailByMechWindowArgs args;
    Describe(args);
    args.MechId = mech.Id();
    args.InternalCloseCallback = std::move(onDone);
    _failByMech = &ui::OpenLevelFailByMechWindow(args);
}

void LevelHud::CloseLevelFailByMechWindow() {
    if (_failByMech) _failByMech->CloseAsSoonAsPossible();
}

// ---- Magic time

void LevelHud::ShowMagicTimeOverlay(std::function<void()> onSkip) {
    _boostInfo->Hide();
    _boosts->Hide();
    _settings->Hide();
    _magicTime = &ui::ShowMagicTimeOverlay(std::move(onSkip));
}

void LevelHud::HideMagicTimeText() {
    if (_magicTime) _magicTime->HideText();
}

void LevelHud::HideMagicTimeOverlay() {
    if (_magicTime) std::exchange(_magicTime, nullptr)->Hide();
}

}  // namespace ui
