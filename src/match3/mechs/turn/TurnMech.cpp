/*
 * Counts the turns that successful actions of other mechs use up, and asks for more when they run
 * out. Each action goes through HandleTurnAffectAction, which counts first and then tells the
 * listener and the mechs that react to turns. The last turn is judged only at the next rest of the
 * board: ReactOnStability then holds the board unstable until OnTurnFailAnswered adds turns or
 * finishes the round.
 */
#include "match3/mechs/turn/TurnMech.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "match3/core/M3Exception.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechApiStateData.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/startboost/StartBoostMech.h"
#include "match3/mechs/turn/TurnLevelMech.h"

namespace match3 {

void TurnMech::Load(BaseLevel* level) {
    _turnsCountBalance.Load(level->GetMech<TurnLevelMech>()->TurnCount, 0, false);
    _turnReactMechs = api->GetMechsOfType<ITurnReactMech>();
}

void TurnMech::Start() {
    for (ITurnAffectMech* mech : api->GetMechsOfType<ITurnAffectMech>())
        _turnAffectActions += mech->TurnAffectActionSucceeded().Add(
            [this](BoardCell* from, BoardCell* to) { HandleTurnAffectAction(from, to); });
    // The question comes at a rest, and a fresh board doesn't come to one by itself.
    if (_turnsCountBalance.IsComplete()) api->ScheduleActionWithInstability(1, [] {});
}

// The callbacks hold a pointer to this mech, so they must not outlive it.
void TurnMech::Dispose() { _turnAffectActions.clear(); }

void TurnMech::HandleTurnAffectAction(BoardCell* from, BoardCell* to) {
    _turnsCountBalance.Increment(1);
    // Throws before anyone hears of the turn: going from 1 left to 0 is fine, from 0 to -1 is not.
    CheckBalance("TurnsCountBalance is negative!");
    if (_turnsCountBalance.LeftCount() == 0) logs::Info("0 turns left");
    if (listener) listener->OnSwapDone(from, to);
    for (ITurnReactMech* mech : _turnReactMechs) mech->ReactOnTurn();
    InvokeTurnCountChanged();
}

void TurnMech::InvokeTurnCountChanged() const {
    if (listener) listener->OnTurnCountChanged();
}

void TurnMech::CheckBalance(const char* message) const {
    if (_turnsCountBalance.LeftCount() < 0) throw M3Exception(this, message);
}

// ---- Out of turns

void TurnMech::ReactOnStability() {
    // Waiting for the rest lets the last move play out, and it may still complete the goals.
    if (!_turnsCountBalance.IsComplete() || api->GoalMech->TestAllRoundGoalsCompleted()) return;
    logs::Info("TurnMech: start turn fail answer");
    api->AddInstability();  // until the answer
    _isWaitingForAnswer = true;
    if (listener)
        listener->OnTurnFailAnswerStarted();
    else
        OnTurnFailAnswered(0, {});
}

bool TurnMech::OnTurnFailAnswered(int extraTurnCount, const std::vector<StartBoostId>& extraBoostIds) {
    // A later answer would add turns again and release the instability once too often.
    if (!std::exchange(_isWaitingForAnswer, false)) return false;
    logs::Info("TurnMech: OnTurnFailAnswered");
    if (listener) listener->OnTurnFailAnswerFinished();
    // Zero or less means that the player declines.
    if (extraTurnCount < 1) {
        logs::Info("TurnMech: trigger finish");
        api->FinishMech->TriggerFinish(FinishMechFinishReason::PlayerLostRoundByTurns);
    } else {
        logs::Info("TurnMech: extra turns added");
        api->BoostMech->revertTurnBoost.AddExtraTurns(extraTurnCount);
        // Bought turns raise the total and leave the spent ones alone: 20 of 20 with 5 more
        // becomes 20 of 25, so 5 are left.
        _turnsCountBalance.ShiftTotalCount(extraTurnCount);
        CheckBalance("TurnsCountBalance is negative(2)!");
        InvokeTurnCountChanged();
        if (!extraBoostIds.empty()) {
            api->BoostMech->revertTurnBoost.ClearHistory();  // no earlier board has them
            api->StartBoostMech->TrySpawnExtraBoosts(extraBoostIds);
        }
    }
    api->RemoveInstability();
    return true;
}

// ---- Debug

void TurnMech::SpendTurnForDebug() {
    // The pair takes the board out of its rest and back, so that ReactOnStability runs if this was
    // the last turn.
    api->AddInstability();
    // No tiles were swapped, so the listener's OnSwapDone gets null cells here.
    HandleTurnAffectAction(nullptr, nullptr);
    api->RemoveInstability();
}

// One turn stays, or the next move would be one too many.
void TurnMech::ChangeTurnsCountForDebug(int count) {
    constexpr int64_t Most = 1'000'000'000;  // leaves room for those that are bought
    // The sum is made in 64 bits, so a huge count can't overflow before the clamp. With 5 left,
    // -10 gives -5, which is raised to 1, and the total shifts by -4.
    const int64_t left = std::clamp<int64_t>(int64_t{_turnsCountBalance.LeftCount()} + count, 1, Most);
    _turnsCountBalance.ShiftTotalCount(static_cast<int>(left) - _turnsCountBalance.LeftCount());
    InvokeTurnCountChanged();
}

void TurnMech::ForceSpendAllTurnsForDebug() {
    api->AddInstability();
    _turnsCountBalance.SetComplete();
    InvokeTurnCountChanged();
    api->RemoveInstability();
}

// ---- Undo

std::unique_ptr<MechState> TurnMech::SaveState(ISaveStateHelper& helper) {
    return std::make_unique<CountRelationStateData>(helper.SaveCountRelation(_turnsCountBalance));
}

void TurnMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    // The cast relies on a state that this mech's own SaveState has made.
    helper.LoadCountRelation(_turnsCountBalance, static_cast<const CountRelationStateData&>(state));
    CheckBalance("TurnsCountBalance is negative(3)!");
}

}  // namespace match3
