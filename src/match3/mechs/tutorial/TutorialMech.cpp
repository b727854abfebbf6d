/*
 * Plays the tutorial steps in turn and limits the player's input to what the current one marks.
 * StartNextStep picks a step, ShowStep sets the input locks once the board rests, and a fitting
 * action reported to OnInputActionExecuted leads to FinishStep, which clears the locks and starts
 * the next. The playing step and the ready flag are the state that the methods share.
 */
#include "match3/mechs/tutorial/TutorialMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"

namespace match3 {

void TutorialMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<TutorialLevelMech>();
    // If disabled, the steps stay empty: Start finds none and nothing is restricted.
    if (data->Enabled) _steps = data->Steps;
}

void TutorialMech::Start() { StartNextStep(); }

void TutorialMech::Dispose() {
    if (_playingStep) StopWaiting();
    _playingStep = nullptr;
}

// ---- Steps

void TutorialMech::StartNextStep() {
    if (_nextStepIndex >= _steps.size()) return;
    // Points into the list of steps, which therefore must not change while a step plays.
    _playingStep = &_steps[_nextStepIndex++];
    if (api->SystemIsStable()) ShowStep();
}

void TutorialMech::ReactOnStability() {
    if (!_playingStep || _isReadyForInteraction) return;
    ShowStep();
    if (listener) listener->OnTutorialReadyForInteraction();
}

void TutorialMech::ShowStep() {
    _isReadyForInteraction = true;
    if (_playingStep->UseHider && listener) listener->OnTutorialShowHider();
    if (_playingStep->UseHider || _playingStep->NeedSpecialAction()) {
        // Each kind of action is locked unless the step marks cells for it. A hider without marks
        // locks both, and any key ends that step.
        api->InputMech->nearbyPosActionLocked = _playingStep->SwapMarkPoses.empty();
        api->InputMech->boostActionLocked = _playingStep->BoostMarkPoses.empty();
    }
    if (AnyKeyTrackingInProgress() && listener) listener->OnTutorialStartAnyKeyTracking();
}

void TutorialMech::StopWaiting() {
    // Must be asked before the flag falls, as the answer is false afterwards.
    const bool trackedAnyKey = AnyKeyTrackingInProgress();
    _isReadyForInteraction = false;
    if (trackedAnyKey && listener) listener->OnTutorialStopAnyKeyTracking();
}

void TutorialMech::FinishStep() {
    const bool hiderWasActive = HiderIsActive();
    StopWaiting();
    // Freed before the next step starts, since that step may be shown at once and set its own
    // locks.
    api->InputMech->nearbyPosActionLocked = false;
    api->InputMech->boostActionLocked = false;
    if (hiderWasActive && listener) listener->OnTutorialHideHider();
    _playingStep = nullptr;
    StartNextStep();
    if (listener) listener->OnTutorialStepFinished();
}

void TutorialMech::SkipAll() {
    if (!_playingStep) return;
    // With the index at the end, FinishStep cleans up as usual but finds no step to start.
    _nextStepIndex = _steps.size();
    FinishStep();
}

void TutorialMech::OnInputActionExecuted(const BaseInputAction& action) {
    if (!_isReadyForInteraction) return;
    bool endsStep = false;
    switch (action.id) {
        // Only the kind of action counts here; the cells are checked by the methods below.
        case InputActionId::NearbyPos: endsStep = !_playingStep->SwapMarkPoses.empty(); break;
        case InputActionId::AnyKey: endsStep = AnyKeyTrackingInProgress(); break;
        case InputActionId::WhipBoost:
        case InputActionId::LineTransformerBoost:
        case InputActionId::PawBoost:
        case InputActionId::RevertTurnBoost:
        case InputActionId::BroomBoost:
        case InputActionId::MaulBoost: endsStep = !_playingStep->BoostMarkPoses.empty(); break;
        default: break;
    }
    if (endsStep) FinishStep();
}

// ---- What the step allows

bool TutorialMech::TestAllowsNearbyPosAction(const BoardCell* fromCell, const BoardCell* toCell) const {
    if (!_playingStep) return true;
    const auto& marks = _playingStep->SwapMarkPoses;
    // The direction matters: from the first mark to the second passes, the reverse doesn't. With
    // fewer than two marks no swap passes.
    return marks.size() >= 2 && fromCell->Pos() == marks[0] && toCell->Pos() == marks[1];
}

bool TutorialMech::TestCellIsGoodForNearbyPosAction(const BoardCell* fromCell) const {
    if (!_playingStep) return true;
    const auto& marks = _playingStep->SwapMarkPoses;
    return std::find(marks.begin(), marks.end(), fromCell->Pos()) != marks.end();
}

bool TutorialMech::TestAllowsBoostAction() const { return !_playingStep || !_playingStep->BoostMarkPoses.empty(); }

bool TutorialMech::TestAllowsBoostAction(const GridCell& atPos) const {
    // Only the last marked cell will do, though the others are marked too.
    return !_playingStep || (!_playingStep->BoostMarkPoses.empty() && _playingStep->BoostMarkPoses.back() == atPos);
}

}  // namespace match3
