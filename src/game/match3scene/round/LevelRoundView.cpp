/*
 * Builds and takes down all that shows a round, and passes the round's events on to it. Load makes
 * the mech views, loads the board, then the views, hints and score, and only then starts to
 * listen; Clear undoes this. In between, stable and unstable notices start and stop the hints, and
 * undo notices go to board and views in the order they depend on each other. Input is open only
 * while neither the scene's lock nor a window blocks it.
 */
#include "game/match3scene/round/LevelRoundView.h"

#include "engine/Random.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/input/InputMechView.h"
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"
#include "game/match3scene/round/BoardCamera.h"
#include "game/match3scene/round/MechViewFactory.h"
#include "game/scenes/Music.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/framework/WindowManager.h"

namespace game::match3scene {

void LevelRoundView::Load() {
    Match3Scene& scene = *Match3Scene::Instance();
    // Set before anything that can throw, because Clear does nothing without it and must still
    // tidy up after a failed Load.
    _levelRound = scene.LevelRound();
    match3::MechApi& api = *_levelRound->MechApi();
    // Mechs that do their work unseen give null and get no entry.
    for (match3::BaseMech* mech : _levelRound->GetMechsOfType<match3::BaseMech>())
        if (auto view = CreateMechView(mech)) _mechViews.push_back(std::move(view));
    // The board comes before the mech views, since their PerformLoad relies on the tile views
    // being there.
    _boardView.Load();
    for (auto& view : _mechViews) view->PerformLoad();
    _hintController.Load(api.MatchMech);
    Score.Load(api.ScoreMech, scene.GetLevel());

    // Needs the board loaded above; before that it would return without moving the camera.
    PlaceBoardCamera();

    api.listener = this;
    api.BoostMech->revertTurnBoost.listener = this;
    // A board already at rest sends no notice of becoming stable, so the first hint is scheduled
    // here.
    if (api.SystemIsStable()) _hintController.ScheduleHintTriggering();
    StartMusic();
    ui::WindowManager& windows = *ui::WindowManager::Instance();
    _windows += windows.OnWindowOpeningEvent.Add([this](ui::BaseWindow&) { CheckInputGate(); });
    _windows += windows.OnAllWindowsClosedEvent.Add([this] { CheckInputGate(); });
    // The views are new and a window may already be open, so the gate is set once without waiting
    // for an event.
    CheckInputGate();
}

void LevelRoundView::StartMusic() {
    core::AudioController::StopMusic(false);
    Match3Scene::Instance()->PlayLevelClip("start_level", 0.8f);
    // The tween is kept so that Clear can stop the music from starting after the level has gone.
    _music = engine::DelayedCall(
        2, [] { scenes::PlayMusic(engine::random::Below(2) == 0 ? "levels_theme_1" : "levels_theme_2"); });
}

void LevelRoundView::Clear() {
    if (!_levelRound) return;
    _music.Kill();
    _windows.clear();
    match3::MechApi& api = *_levelRound->MechApi();
    // The listeners go first, so that no notice reaches views that are being taken down.
    api.listener = nullptr;
    api.BoostMech->revertTurnBoost.listener = nullptr;
    _hintController.Clear();
    Score.Clear();
    // The reverse of Load: mech views give back what they show while the board still stands.
    for (auto& view : _mechViews) view->PerformClear();
    _mechViews.clear();
    _boardView.Clear();
    _levelRound = nullptr;
}

void LevelRoundView::ActivateInteractions() {
    _lockedForMethods = false;
    CheckInputGate();
}

void LevelRoundView::DeactivateInteractions() {
    _lockedForMethods = true;
    CheckInputGate();
}

void LevelRoundView::CheckInputGate() {
    // Both locks are read afresh each time, so closing the last window doesn't open a board that
    // the scene has locked. Clear leaves _lockedForMethods as it is, so the scene's lock carries
    // over to the next level.
    const bool isOpen = !_lockedForMethods && !ui::WindowManager::Instance()->HasOpenedWindows();
    auto tell = [isOpen](auto* view) {
        // A round may lack either mech, in which case its view is null.
        if (view) isOpen ? view->AllowInteractions() : view->DisallowInteractions();
    };
    tell(GetMechView<InputMechView>());
    tell(GetMechView<TutorialMechView>());
}

BaseMechView* LevelRoundView::GetMechViewByMech(const match3::BaseMech* mech) const {
    for (auto& view : _mechViews)
        if (view->Mech() == mech) return view.get();
    return nullptr;
}

match3::BoardCell* LevelRoundView::GetBoardCell(const match3::GridCell& pos) const {
    return _levelRound->MechApi()->GetBoardCell(pos);
}

void LevelRoundView::OnSystemBecomeStable() {
    const match3::MechApi& api = *_levelRound->MechApi();
    // With the turns used up or the goals met there is no move left to suggest.
    if (!api.TurnMech->TurnsCountBalance().IsComplete() && !api.GoalMech->TestAllRoundGoalsCompleted())
        _hintController.ScheduleHintTriggering();
    OnSystemSetStable();
}

void LevelRoundView::OnSystemBecomeUnstable() {
    _hintController.StopShowingHints();
    OnSystemSetUnstable();
}

void LevelRoundView::OnRevertTurnIsAboutToApply() {
    // The views clear before the board does, and afterwards the board is rebuilt before them, as
    // in Load and Clear.
    for (auto& view : _mechViews) view->OnRevertTurnIsAboutToApply();
    _boardView.OnRevertTurnIsAboutToApply();
}

void LevelRoundView::OnRevertTurnApplied() {
    _boardView.OnRevertTurnApplied();
    for (auto& view : _mechViews) view->OnRevertTurnApplied();
    Score.OnRevertTurnApplied();
    // Told last, so subscribers find board, views and score already in the restored state.
    OnRevertTurnsDone();
}

}  // namespace game::match3scene
