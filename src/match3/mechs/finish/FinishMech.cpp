/*
 * Ends a round in two steps: TriggerFinish records the reason and sets a charge, and
 * ReactOnStability spends the charge, counts the score and tells the listener. The end of magic
 * time runs both steps in a row, while a manual exit tells the listener directly and counts no
 * score. The recorded reason is never cleared here, which keeps a round from ending twice.
 */
#include "match3/mechs/finish/FinishMech.h"

#include <algorithm>
#include <utility>

#include "match3/core/M3Exception.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "match3/mechs/score/ScoreMech.h"
#include "match3/mechs/turn/TurnMech.h"

namespace match3 {

bool IsVictory(FinishMechFinishReason reason) {
    return reason == FinishMechFinishReason::PlayerWonRound || reason == FinishMechFinishReason::PlayerWonRoundByHack;
}

void FinishMech::Start() {
    _magicTime += api->MagicTimeMech->MagicTimeEnded.Add([this] { HandleMagicTimeEnded(); });
}

void FinishMech::Dispose() { _magicTime.clear(); }

void FinishMech::TriggerFinish(FinishMechFinishReason reason) {
    if (HasPlayerQuit()) return;  // what was under way ends after it
    if (_finishReason) throw M3Exception(this, "finish reason already set!");
    api->AddInstability();
    _finishReason = reason;
    // Reason and charge must both stand before RemoveInstability, as that may already bring the
    // rest that spends them; hence the second look at the charge below.
    _isChargedForFinish = true;
    api->RemoveInstability();
    // In a rest pass it is too late for this one, and nothing may bring another.
    if (_isChargedForFinish && api->IsAskingStabilityReactors()) api->ScheduleActionWithInstability(1, [] {});
}

void FinishMech::ReactOnStability() {
    // Takes the charge away as it reads it, so a later rest finds nothing to do.
    if (!std::exchange(_isChargedForFinish, false)) return;
    if (IsVictory(*_finishReason)) api->ScoreMech->IncrementWinCount();
    // A balance below zero counts as no turns left.
    api->ScoreMech->IncrementTurnCount(std::max(api->TurnMech->TurnsCountBalance().LeftCount(), 0));
    api->AddInstability();  // for good
    if (listener) listener->OnLevelRoundFinished(*_finishReason);
}

void FinishMech::HandleMagicTimeEnded() {
    api->InputMech->AddLockCount();
    TriggerFinish(api->GoalMech->IsForcedAllGoalsCompleteForDebug() ? FinishMechFinishReason::PlayerWonRoundByHack
                                                                    : FinishMechFinishReason::PlayerWonRound);
    ReactOnStability();  // at once, whether or not the board rests
}

void FinishMech::HandleManualExit() {
    // Leaving is ignored once a reason is set, while input is off, when the turns are used up or
    // when all goals are met.
    if (_finishReason || !api->InputMech->IsInputEnabled() || api->TurnMech->TurnsCountBalance().IsComplete() ||
        api->GoalMech->TestAllRoundGoalsCompleted())
        return;
    // Set without a charge, so ReactOnStability does nothing for it, and a later TriggerFinish
    // returns quietly instead of throwing.
    _finishReason = FinishMechFinishReason::PlayerQuitRound;
    api->InputMech->AddLockCount();
    api->AddInstability();  // for good
    if (listener) listener->OnLevelRoundFinished(*_finishReason);
}

}  // namespace match3
