#pragma once
#include <memory>

#include "match3/core/List.h"
#include "match3/mechs/boost/Boost.h"
#include "match3/mechs/boost/BoostId.h"

namespace match3 {

class MechApiStateData;

class IRevertTurnBoostListener {
public:
    virtual ~IRevertTurnBoostListener() = default;
    virtual void OnRevertTurnIsAboutToApply() = 0;
    virtual void OnRevertTurnApplied() = 0;
};

// Takes back the last turn. It keeps the whole board as it was at the first rest and at each rest after a turn or a
// booster: the newest is the present one.
class RevertTurnBoost : public Boost {
public:
    RevertTurnBoost();
    ~RevertTurnBoost() override;

    IRevertTurnBoostListener* listener = nullptr;

    bool CanUseBoost() const override { return isEnabled && _savedStateDatas.size() > 1; }
    bool TryApply();

    void ClearHistory();            // forgets all earlier boards: nothing before this can be taken back
    void AddExtraTurns(int count);  // adds bought turns to all kept boards: they survive a revert

    void OnStart();
    void ReactOnStability();
    void ReactOnTurn() { _isChargedToSave = true; }
    void ReactOnBoostAction() { _isChargedToSave = true; }

private:
    bool _isChargedToSave = false;
    List<std::unique_ptr<MechApiStateData>> _savedStateDatas;  // the kept boards, oldest first
};

}  // namespace match3
