/*
 * Hands the hub to the boosters, counts their uses and asks the tutorial whether they are allowed.
 */
#include "match3/mechs/boost/BoostMech.h"

#include <algorithm>

#include "match3/core/MechApi.h"
#include "match3/mechs/tutorial/TutorialMech.h"

namespace match3 {

void BoostMech::Load(BaseLevel*) {
    _tutorialMech = api->FindMech<TutorialMech>();
    for (Boost* boost : Boosts) boost->Load(api);
}

// Gives null for an id that no booster has.
Boost* BoostMech::GetBoostById(int boostId) {
    auto boost = std::find_if(Boosts.begin(), Boosts.end(), [boostId](Boost* other) { return other->Id == boostId; });
    return boost == Boosts.end() ? nullptr : *boost;
}

void BoostMech::OnBoostActionAttempted(int boostId) {
    api->OnAssistActionUsed();
    ++successfulTriggerCountsById[boostId];
}

bool BoostMech::TestBoostActionAllowedByTutorial() const {
    // In a level without a tutorial mech the pointer is null and every booster action is allowed.
    return !_tutorialMech || _tutorialMech->TestAllowsBoostAction();
}

bool BoostMech::TestBoostActionAllowedByTutorial(const GridCell& atPos) const {
    return !_tutorialMech || _tutorialMech->TestAllowsBoostAction(atPos);
}

}  // namespace match3
