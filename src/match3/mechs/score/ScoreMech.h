#pragma once
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

class IScoreMechListener {
public:
    virtual ~IScoreMechListener() = default;
    virtual void OnScoreCountsChanged() = 0;
};

// Counts what happens in the round. The level's score controller makes points of it.
class ScoreMech : public BaseMech, public IStateRecoverableMech {
public:
    struct Counts {
        int match = 0;
        int goal = 0;
        int noGoal = 0;  // destroyed elements that counted for no open goal
        int line = 0;
        int bomb = 0;
        int colorBomb = 0;
        int turn = 0;  // turns that were left at the end
        int win = 0;
        int lineAndBomb = 0;
        int lineAndColorBomb = 0;
        int bombAndColorBomb = 0;
        int catBomb = 0;
        int coin = 0;
    };

    Counts counts;
    IScoreMechListener* listener = nullptr;

    void IncrementMatchCount() { Increment(counts.match); }
    void IncrementGoalCount(int delta) { Increment(counts.goal, delta); }
    void IncrementNoGoalCount() { Increment(counts.noGoal); }
    // Counts a blown line, bomb or colour bomb; other ids change nothing.
    void IncrementBoostTileCount(int boostTileMechId);
    void IncrementComboCount(int comboMechId);  // counts a combo; ids that have no count of their own change nothing
    void IncrementCatBombCount() { Increment(counts.catBomb); }
    void IncrementCoinCount() { Increment(counts.coin); }
    void IncrementTurnCount(int count) { Increment(counts.turn, count); }
    void IncrementWinCount() { Increment(counts.win); }

    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper&) override {}
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    void Increment(int& count, int delta = 1);
};

}  // namespace match3
