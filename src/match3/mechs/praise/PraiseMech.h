#pragma once
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

enum class PraiseId { NONE = 0, GOAL = 1, COMBO = 2, AUTO_MATCH = 3 };

class IPraiseMechListener {
public:
    virtual ~IPraiseMechListener() = default;
    virtual void OnPraiseIsNeedToShow(PraiseId praiseId) = 0;
};

// Praises the player for what happened between two rests, with one praise at most. Without a listener nothing counts.
class PraiseMech : public BaseMech, public ITurnReactMech, public IStabilityReactMech {
public:
    IPraiseMechListener* listener = nullptr;

    void OnMatchBlow();
    void OnBoostPairComboActivate() { Schedule(PraiseId::COMBO); }
    void OnGoalComplete() { Schedule(PraiseId::GOAL); }
    void OnStopShowPrize() { _canNotShowPrize = true; }  // no praise is given until the next rest

    void ReactOnTurn() override { _autoMatchCount = 0; }
    int StabilityReactPriority() override { return -10100; }
    void ReactOnStability() override;

private:
    void Schedule(PraiseId praise);

    PraiseId _scheduledPraise = PraiseId::NONE;  // the best praise that has been earned since the last rest
    int _autoMatchCount = 0;
    bool _canNotShowPrize = false;
};

}  // namespace match3
