#pragma once
#include <vector>

#include "base/Event.h"
#include "match3/core/BaseMech.h"
#include "match3/core/M3CountRelation.h"
#include "match3/core/Roles.h"
#include "match3/core/StartBoostId.h"

namespace match3 {

class ITurnMechListener {
public:
    virtual ~ITurnMechListener() = default;
    virtual void OnTurnCountChanged() = 0;
    virtual void OnTurnFailAnswerStarted() = 0;  // the round waits for the player's answer
    virtual void OnTurnFailAnswerFinished() = 0;
    virtual void OnSwapDone(BoardCell* from, BoardCell* to) = 0;
};

// Keeps the round's turns. When none is left and goals are open it asks the player, through its listener, whether to
// buy more; without a listener the round is lost.
class TurnMech : public BaseMech, public IStabilityReactMech, public IStateRecoverableMech {
public:
    ITurnMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;
    void Start() override;
    void Dispose() override;

    // The turns that were spent, of all that the player has been given.
    const M3CountRelation& TurnsCountBalance() const { return _turnsCountBalance; }

    // False if nothing was asked: a second tap must not grant turns twice.
    bool OnTurnFailAnswered(int extraTurnCount, const std::vector<StartBoostId>& extraBoostIds);

    void InvokeTurnCountChanged() const;  // tells the listener that the number of turns has changed

    void SpendTurnForDebug();
    void ChangeTurnsCountForDebug(int count);
    void ForceSpendAllTurnsForDebug();

    int StabilityReactPriority() override { return -1000; }
    void ReactOnStability() override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper&) override {}
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    void HandleTurnAffectAction(BoardCell* from, BoardCell* to);
    void CheckBalance(const char* message) const;

    M3CountRelation _turnsCountBalance;
    std::vector<ITurnReactMech*> _turnReactMechs;
    Subscriptions _turnAffectActions;
    bool _isWaitingForAnswer = false;
};

}  // namespace match3
