#pragma once
#include <array>

#include "base/Ordered.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"
#include "match3/mechs/boost/BroomBoost.h"
#include "match3/mechs/boost/LineTransformerBoost.h"
#include "match3/mechs/boost/MaulBoost.h"
#include "match3/mechs/boost/PawBoost.h"
#include "match3/mechs/boost/RevertTurnBoost.h"
#include "match3/mechs/boost/WhipBoost.h"

namespace match3 {

class TutorialMech;

class IBoostMechListener {
public:
    virtual ~IBoostMechListener() = default;
    // Called when the booster may have become usable, or no longer be it.
    virtual void CheckCanUseBoost(int boostId) = 0;
};

// The boosters that the player may use during a level.
class BoostMech : public BaseMech, public IStabilityReactMech, public ITurnReactMech {
public:
    IBoostMechListener* listener = nullptr;

    WhipBoost whipBoost;
    MaulBoost maulBoost;
    LineTransformerBoost lineTransformerBoost;
    PawBoost pawBoost;
    RevertTurnBoost revertTurnBoost;
    BroomBoost broomBoost;
    const std::array<Boost*, 6> Boosts{&whipBoost, &maulBoost,       &lineTransformerBoost,
                                       &pawBoost,  &revertTurnBoost, &broomBoost};

    // How often each booster was used in this round, for its statistics.
    OrderedMap<int, int> successfulTriggerCountsById;

    void Load(BaseLevel* level) override;
    void Start() override { revertTurnBoost.OnStart(); }

    Boost* GetBoostById(int boostId);
    void OnBoostActionAttempted(int boostId);
    bool TestBoostActionAllowedByTutorial() const;
    bool TestBoostActionAllowedByTutorial(const GridCell& atPos) const;

    int StabilityReactPriority() override { return -10000; }
    void ReactOnStability() override { revertTurnBoost.ReactOnStability(); }
    void ReactOnTurn() override { revertTurnBoost.ReactOnTurn(); }

private:
    TutorialMech* _tutorialMech = nullptr;
};

}  // namespace match3
