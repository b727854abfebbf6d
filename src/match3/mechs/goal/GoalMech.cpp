/*
 * Holds the goals of a level and counts towards them. Load splits them into round and special
 * goals, and TryPostLoad reports sets that can't be played. Providers then report what was
 * collected, CountGoals advances the matching goals, and each tells its destination mech. For a
 * round goal that is this mech, which passes the news on to the listener and the reacting mechs.
 * The two lists are filled only in Load, and both the goal pointers handed out and the undo data
 * rely on that.
 */
#include "match3/mechs/goal/GoalMech.h"

#include <algorithm>

#include "match3/core/LoadingResult.h"
#include "match3/core/M3Exception.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechApiStateData.h"
#include "match3/mechs/goal/GoalLevelMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

static constexpr size_t MAX_GOAL_COUNT = 4;

static bool IsGoalComplete(const Goal& goal) { return goal.IsComplete(); }

void Goal::SetCount(int count) {
    // A forced goal keeps its progress, and its destination hears nothing.
    if (isForcedComplete) return;
    Progress.ResetCurrentCount(count);
    TellProgress();
}

void Goal::TellProgress() const {
    if (DestMech) DestMech->OnGoalProgressChanged(*this);
}

void GoalMech::Load(BaseLevel* level) {
    _reactMechs = api->GetMechsOfType<IGoalReactMech>();
    for (const auto& levelGoal : level->GetMech<GoalLevelMech>()->Goals) {
        // The destination decides the list: a goal addressed to this mech is a round goal, and the
        // lookup below then makes this mech its DestMech.
        const bool isRoundGoal = levelGoal.DestMechId == Id();
        // Asked before adding, so the fifth round goal throws. Special goals have no limit.
        if (isRoundGoal && _roundGoals.size() == MAX_GOAL_COUNT) throw M3Exception(this, "Too many goals!");
        auto* provider = api->FindMech<IGoalProvideMech>(levelGoal.SrcMechId);
        // A missing provider is an error, whereas a missing destination merely leaves DestMech
        // null, which TellProgress allows for.
        if (!provider) throw M3Exception(this, "Goal provider mech is not found!");
        (isRoundGoal ? _roundGoals : _specialGoals)
            .push_back({provider, levelGoal.SubId, M3CountRelation(levelGoal.Count, 0, false),
                        api->FindMech<IGoalDestinationMech>(levelGoal.DestMechId), levelGoal.DestSubId});
    }
}

int GoalMech::TryPostLoad(BaseLevel*) {
    if (_roundGoals.empty()) return LoadingResult::NO_ROUND_GOALS;
    // One goal that is complete from the start is enough, even if others are still open. Round
    // goals are looked at first, so their result hides that of the special ones.
    if (std::any_of(_roundGoals.begin(), _roundGoals.end(), IsGoalComplete))
        return LoadingResult::ROUND_GOAL_COMPLETE_ON_START;
    if (std::any_of(_specialGoals.begin(), _specialGoals.end(), IsGoalComplete))
        return LoadingResult::SPECIAL_GOAL_COMPLETE_ON_START;
    return LoadingResult::OK;
}

// ---- Questions

std::vector<RoundGoalGroupInfo> GoalMech::RoundGoalGroupInfos() const {
    std::vector<RoundGoalGroupInfo> groups;
    for (const Goal& goal : _roundGoals) {
        auto group = std::ranges::find(groups, goal.ProviderMech, &RoundGoalGroupInfo::ProvideMech);
        // The insertion may move the groups, so the iterator is taken anew from insert. Goals of
        // providers A, B, A give two groups: A with the first and third goal, B with the second.
        if (group == groups.end()) group = groups.insert(group, {goal.ProviderMech, {}});
        group->Goals.push_back(&goal);
    }
    return groups;
}

// Gives the first match if a level lists the same kind twice, though CountGoals advances both.
Goal* GoalMech::FindRoundGoal(const IGoalProvideMech* provider, int subId) {
    for (Goal& goal : _roundGoals)
        if (goal.ProviderMech == provider && goal.SubId == subId) return &goal;
    return nullptr;
}

const Goal* GoalMech::FindRoundGoal(const IGoalProvideMech* provider, int subId) const {
    // Lets the search be written once; the other overload changes nothing itself.
    return const_cast<GoalMech*>(this)->FindRoundGoal(provider, subId);
}

std::vector<const Goal*> GoalMech::EnumerateGoalsOfProvider(const IGoalProvideMech* provider) const {
    std::vector<const Goal*> goals;
    for (const auto* list : {&_roundGoals, &_specialGoals})
        for (const Goal& goal : *list)
            if (goal.ProviderMech == provider) goals.push_back(&goal);
    return goals;
}

bool GoalMech::HasGoalOfProvider(const IGoalProvideMech* provider) const {
    return !EnumerateGoalsOfProvider(provider).empty();
}

std::vector<const Goal*> GoalMech::EnumerateSpecialGoals(const IGoalDestinationMech* destMech) const {
    std::vector<const Goal*> goals;
    for (const Goal& goal : _specialGoals)
        if (goal.DestMech == destMech) goals.push_back(&goal);
    return goals;
}

// True for an empty list too, which is why TryPostLoad reports a level without round goals.
bool GoalMech::TestAllRoundGoalsCompleted() const {
    return std::all_of(_roundGoals.begin(), _roundGoals.end(), IsGoalComplete);
}

// Also true when the provider has no goals; HasGoalOfProvider tells the two cases apart.
bool GoalMech::TestAllGoalsOfProviderComplete(const IGoalProvideMech* provider) const {
    const auto goals = EnumerateGoalsOfProvider(provider);
    return std::all_of(goals.begin(), goals.end(), [](const Goal* goal) { return goal->IsComplete(); });
}

// ---- Counting

template <class Before>
void GoalMech::CountGoals(std::vector<Goal>& goals, const IGoalProvideMech* provider, int delta, int subId,
                          Before before) {
    for (Goal& goal : goals) {
        // A goal that is already complete is passed over, so it makes no further calls and adds
        // nothing to the score.
        if (goal.ProviderMech != provider || goal.SubId != subId || goal.IsComplete()) continue;
        // Runs while the goal still has its old count.
        before(goal);
        goal.Progress.Increment(delta);
        goal.TellProgress();
        // The address of the list tells round goals from special ones, and only round goals count
        // for the score. The score gets the whole delta, however little the goal still needed.
        if (&goals == &_roundGoals) api->ScoreMech->IncrementGoalCount(delta);
    }
}

void GoalMech::TryIncrementGoalCount(const IGoalProvideMech* provider, int delta, int subId,
                                     const RoundGoalHandler& beforeRoundGoalIncrement) {
    CountGoals(_roundGoals, provider, delta, subId, [&](const Goal& goal) {
        // The handler is empty by default, and calling an empty std::function would throw.
        if (beforeRoundGoalIncrement) beforeRoundGoalIncrement(goal);
    });
    CountGoals(_specialGoals, provider, delta, subId, [](const Goal&) {});
}

void GoalMech::TryIncrementGoalCountForTile(const IGoalProvideMech* provider, Tile* tile, int subId) {
    CountGoals(_roundGoals, provider, 1, subId, [&](const Goal& goal) {
        if (listener) listener->OnBeforeRoundGoalCountIncrementedForTile(goal, tile);
    });
    CountGoals(_specialGoals, provider, 1, subId, [&](const Goal& goal) {
        if (listener) listener->OnBeforeSpecialGoalCountIncrementedForTile(goal, tile);
    });
}

void GoalMech::OnGoalProgressChanged(const Goal& changedGoal) {
    if (listener) listener->OnRoundGoalProgressChanged(changedGoal);
    for (IGoalReactMech* mech : _reactMechs) mech->ReactOnRoundGoalProgressChanged();
}

void GoalMech::ForceAllGoalsCompleteForDebug() {
    // Sets the flag and reads its old value in one step, so a second call does nothing.
    if (std::exchange(_isForcedAllGoalsCompleteForDebug, true)) return;
    if (listener) listener->OnBeforeAllGoalsForcedCompleteForDebug();
    for (Goal& goal : _roundGoals) {
        // Set beside the progress, because LoadState restores only the progress: after an undo the
        // goal still counts as complete.
        goal.isForcedComplete = true;
        goal.Progress.SetComplete();
        goal.TellProgress();
    }
}

// ---- Undo

struct GoalMech::StateData : MechState {
    List<CountRelationStateData> roundGoals, specialGoals;
};

std::unique_ptr<MechState> GoalMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    for (const Goal& goal : _roundGoals) state->roundGoals.push_back(helper.SaveCountRelation(goal.Progress));
    for (const Goal& goal : _specialGoals) state->specialGoals.push_back(helper.SaveCountRelation(goal.Progress));
    return state;
}

void GoalMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    const auto& saved = static_cast<const StateData&>(state);
    // Saved and current goals are paired by index. No destination is told of the restored counts,
    // as this path doesn't go through TellProgress.
    for (size_t i = 0; i < _roundGoals.size(); ++i)
        helper.LoadCountRelation(_roundGoals[i].Progress, saved.roundGoals[i]);
    for (size_t i = 0; i < _specialGoals.size(); ++i)
        helper.LoadCountRelation(_specialGoals[i].Progress, saved.specialGoals[i]);
}

}  // namespace match3
