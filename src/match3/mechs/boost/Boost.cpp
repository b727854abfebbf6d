/*
 * Passes a booster's uses and signals on to BoostMech through api, which is null until Load has
 * run.
 */
#include "match3/mechs/boost/Boost.h"

#include "match3/core/MechApi.h"
#include "match3/mechs/boost/BoostMech.h"

namespace match3 {

// Success is counted at once, so callers must make their other checks first, or a refused action
// would count as a use.
bool Boost::TryRecordUse() {
    if (!isEnabled || !api->BoostMech->TestBoostActionAllowedByTutorial()) return false;
    api->BoostMech->OnBoostActionAttempted(Id);
    return true;
}

bool Boost::TryRecordUse(const GridCell& atPos) {
    if (!isEnabled || !api->BoostMech->TestBoostActionAllowedByTutorial(atPos)) return false;
    api->BoostMech->OnBoostActionAttempted(Id);
    return true;
}

void Boost::SignalBoostAction() { api->BoostMech->revertTurnBoost.ReactOnBoostAction(); }

void Boost::DispatchNeedCheckBoostCanUse() {
    if (auto* listener = api->BoostMech->listener) listener->CheckCanUseBoost(Id);
}

}  // namespace match3
