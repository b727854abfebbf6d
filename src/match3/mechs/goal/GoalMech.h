#pragma once
#include <functional>
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/M3CountRelation.h"
#include "match3/core/Roles.h"

namespace match3 {

// So many things of one kind to collect or destroy.
struct Goal {
    IGoalProvideMech* ProviderMech;  // the mech whose things are counted, and which counts them
    int SubId;                       // which kind of the provider's things; for plain tiles the colour
    M3CountRelation Progress;
    IGoalDestinationMech* DestMech = nullptr;  // the mech that hears of the goal's progress; null if none does
    int DestSubId = 0;                         // the number by which DestMech knows the goal
    bool isForcedComplete = false;

    bool IsComplete() const { return isForcedComplete || Progress.IsComplete(); }
    void SetCount(int count);  // sets how many have been counted, unless a developer has forced the goal complete
    void TellProgress() const;
};

// What one mech counts for the round.
struct RoundGoalGroupInfo {
    IGoalProvideMech* ProvideMech;
    std::vector<const Goal*> Goals;
};

class IGoalMechListener {
public:
    virtual ~IGoalMechListener() = default;
    virtual void OnRoundGoalProgressChanged(const Goal& goal) = 0;
    virtual void OnBeforeAllGoalsForcedCompleteForDebug() = 0;
    virtual void OnBeforeRoundGoalCountIncrementedForTile(const Goal& goal, Tile* tile) = 0;
    virtual void OnBeforeSpecialGoalCountIncrementedForTile(const Goal& goal, Tile* tile) = 0;
};

// Keeps the level's goals. The player wins when the round goals, four at most, are complete; special goals count along
// and decide nothing.
class GoalMech : public BaseMech, public IGoalDestinationMech, public IStateRecoverableMech {
public:
    using RoundGoalHandler = std::function<void(const Goal&)>;

    IGoalMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;
    int TryPostLoad(BaseLevel* level) override;

    // The goals that decide the round, in the order of the level file.
    const std::vector<Goal>& RoundGoals() const { return _roundGoals; }
    // The round goals by who counts them, in the order of their first goals.
    std::vector<RoundGoalGroupInfo> RoundGoalGroupInfos() const;
    const Goal* FindRoundGoal(const IGoalProvideMech* provider, int subId) const;
    Goal* FindRoundGoal(const IGoalProvideMech* provider, int subId);
    // All goals that this mech counts, round goals before special ones.
    std::vector<const Goal*> EnumerateGoalsOfProvider(const IGoalProvideMech* provider) const;
    bool HasGoalOfProvider(const IGoalProvideMech* provider) const;
    std::vector<const Goal*> EnumerateSpecialGoals(const IGoalDestinationMech* destMech) const;
    bool TestAllRoundGoalsCompleted() const;
    bool TestAllGoalsOfProviderComplete(const IGoalProvideMech* provider) const;

    void TryIncrementGoalCount(const IGoalProvideMech* provider, int delta, int subId,
                               const RoundGoalHandler& beforeRoundGoalIncrement = {});
    void TryIncrementGoalCountForTile(const IGoalProvideMech* provider, Tile* tile, int subId);

    void ForceAllGoalsCompleteForDebug();
    bool IsForcedAllGoalsCompleteForDebug() const { return _isForcedAllGoalsCompleteForDebug; }

    void OnGoalProgressChanged(const Goal& changedGoal) override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper&) override {}
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    template <class Before>
    void CountGoals(std::vector<Goal>& goals, const IGoalProvideMech* provider, int delta, int subId, Before before);

    std::vector<Goal> _roundGoals;
    std::vector<Goal> _specialGoals;
    std::vector<IGoalReactMech*> _reactMechs;
    bool _isForcedAllGoalsCompleteForDebug = false;
};

}  // namespace match3
