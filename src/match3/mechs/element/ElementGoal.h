#pragma once
#include <optional>

#include "match3/core/MechApi.h"
#include "match3/core/Roles.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

// The round goal of an element that has one: the level may ask for so many of them.
template <class Mech>
class ElementGoal {
public:
    explicit ElementGoal(Mech* mech) : _mech(mech) {}

    const Goal* Find(int subId = 0) const { return _mech->api->GoalMech->FindRoundGoal(_mech, subId); }
    bool IsOpen(int subId = 0) const {
        const Goal* goal = Find(subId);
        return goal && !goal->IsComplete();
    }
    std::optional<float> Progress(int subId) const {
        const Goal* goal = Find(subId);
        return goal ? std::optional(goal->Progress.Ratio()) : std::nullopt;
    }
    // Elements that no open goal counts are worth points.
    void CountForScore(int subId = 0) const {
        if (!IsOpen(subId)) _mech->api->ScoreMech->IncrementNoGoalCount();
    }
    void Count(int subId = 0) const { _mech->api->GoalMech->TryIncrementGoalCount(_mech, 1, subId); }

private:
    Mech* _mech;
};

}  // namespace match3
