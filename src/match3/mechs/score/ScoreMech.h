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
        int noGoal = 0;  // elements destroyed that counted for no open goal
        int line = 0;
        int bomb = 0;
        int colorBomb = 0;
        int turn = 0;  // left at the end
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
    void IncrementBoostTileCount(int boostTileMechId);  // other tiles than line, bomb and colour bomb don't count
    void IncrementComboCount(int comboMechId);          // nor do combos that aren't among the counts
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
