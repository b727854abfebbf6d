#pragma once
#include <memory>

#include "base/InstanceOf.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/boost/BoostMech.h"

namespace game::match3scene {

class BaseBoostController;

// Between the buttons of the boosters and the board: a picked booster is aimed by touch in place of swaps. Whoever has
// the buttons charges the player when a booster stops and wasn't aborted.
//
// A booster that already works can't be stopped, nor replaced by another; only the end of the level cuts it off.
class BoostMechView final : public ListeningMechView<match3::BoostMech, match3::IBoostMechListener> {
public:
    BoostMechView();
    ~BoostMechView() override;
    static BoostMechView* CurrentInstance() { return InstanceOf<BoostMechView>::Current(); }

    // These two tell the number in the player's stock; the rest goes by the board's own numbers.
    Event<int> BoostUsageStartedEvent;
    Event<int, bool> BoostUsageStoppedEvent;  // a booster's number in the stock, and whether its use was aborted
    Event<> OnApplayBoost;                    // the active booster works now
    Event<int> NeedCheckCanUseBoost;          // told when a booster may have become usable, or no longer be it

    bool CanStartBoostUsage() const;                   // not while the board moves, for one
    void OnPlayerWantsToStartBoostUsage(int boostId);  // picks a booster, if that can be done now
    void OnPlayerWantsToStopBoostUsage();
    bool CanUseBoost(int boostId) const { return Mech()->GetBoostById(boostId)->CanUseBoost(); }
    int CurrentBoostID() const;  // the board's number of the active booster; 0: none
    int CurrentStockID() const;  // the number of the active booster in the player's stock; 0: none

    // For the active controller, which is gone afterwards.
    void OnBoostControllerFinished() { TryKillActiveBoostController(false); }
    void OnBoostControllerFailed() { TryKillActiveBoostController(true); }

    void PerformClear() override;

private:
    void CheckCanUseBoost(int boostId) override { NeedCheckCanUseBoost(boostId); }
    void ApplayBoost();
    void TryKillActiveBoostController(bool withAbort);

    InstanceOf<BoostMechView> _instance{this};
    std::unique_ptr<BaseBoostController> _activeBoostController;
    Subscription _applying;
    bool _isApplied = false;
};

}  // namespace game::match3scene
