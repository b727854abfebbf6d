/*
 * Undoes turns through a stack of saved boards. A turn or booster only charges a save, and the
 * next rest carries it out, so each board is stored settled. TryApply drops the newest board and
 * loads the one below, which stays on the stack as the present one.
 */
#include "match3/mechs/boost/RevertTurnBoost.h"

#include <utility>

#include "match3/core/MechApi.h"
#include "match3/core/MechApiStateData.h"
#include "match3/core/MechId.h"

namespace match3 {

RevertTurnBoost::RevertTurnBoost() : Boost(BoostId::REVERT_TURN) {}
RevertTurnBoost::~RevertTurnBoost() = default;

void RevertTurnBoost::OnStart() {
    api->ScheduleAction(1, [this] { _isChargedToSave = true; });
}

void RevertTurnBoost::ReactOnStability() {
    if (!std::exchange(_isChargedToSave, false)) return;
    _savedStateDatas.push_back(api->SaveState());
    // The answer of CanUseBoost can change only up to the second board: 1 saved means no, 2 means
    // yes, and a third alters nothing.
    if (_savedStateDatas.size() <= 2) DispatchNeedCheckBoostCanUse();
}

bool RevertTurnBoost::TryApply() {
    if (!CanUseBoost() || !TryRecordUse()) return false;
    _savedStateDatas.pop_back();
    api->AddInstability();
    if (listener) listener->OnRevertTurnIsAboutToApply();
    api->LoadState(*_savedStateDatas.back());
    if (listener) listener->OnRevertTurnApplied();
    api->RemoveInstability();
    // Going from 2 boards to 1 leaves nothing to take back, so the change is announced.
    if (!CanUseBoost()) DispatchNeedCheckBoostCanUse();
    return true;
}

void RevertTurnBoost::ClearHistory() { _savedStateDatas.clear(); }

void RevertTurnBoost::AddExtraTurns(int count) {
    for (auto& state : _savedStateDatas)
        static_cast<CountRelationStateData&>(state->ReadMechData(MechId::TURN)).totalCount += count;
}

}  // namespace match3
