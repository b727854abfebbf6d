#pragma once
#include "base/Event.h"
#include "game/match3scene/board/TilesView.h"
#include "game/match3scene/mechs/goal/GoalFlyProcess.h"
#include "game/match3scene/mechs/goal/IGoalFlyingTileMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/core/CellList.h"
#include "match3/mechs/goal/GoalMech.h"

namespace game::match3scene {

// Lets tiles that count for a goal fly to its counter, those of one match one after the other.
class GoalMechView final : public MechView<match3::GoalMech>,
                           public match3::IGoalMechListener,
                           public ITileDestroyingMechView {
public:
    static constexpr float FLY_TO_CONDITION_DELAY = 0.13f;

    void PerformLoad() override;
    void PerformClear() override;
    void OnRevertTurnIsAboutToApply() override;
    void OnRevertTurnApplied() override;

    int ViewDestroyOrder() const override { return 0; }
    bool TryShowDestroyTile(match3::Tile* tile) override;

    // Element views fly things of their own.
    void StartGoalFlyProcess(engine::Vec2 fromWorldPosition, const match3::Goal& goal, M3GfxObject& flyingObject,
                             float destScale, float holdFinalPositionDelay);

private:
    void OnRoundGoalProgressChanged(const match3::Goal& goal) override;
    void OnBeforeAllGoalsForcedCompleteForDebug() override;
    void OnBeforeRoundGoalCountIncrementedForTile(const match3::Goal& goal, match3::Tile* tile) override;
    void OnBeforeSpecialGoalCountIncrementedForTile(const match3::Goal&, match3::Tile*) override {}

    void OnMatchEnd();
    IGoalFlyingTileMechView* FindFlyingView(const match3::Tile* tile) const;
    const match3::Goal* FindDestination(const match3::Tile* tile) const;
    void Start(GoalFlyProcess& flight, float delay, GoalFlyProcess* targetToFollow, float hold, float destScale);
    void OnFlyProcessLand(const GoalFlyProcess& flight);
    void EndFlights(bool withReport);

    struct Candidate {  // a unit of a goal that a tile will bring
        const match3::Goal* goal;
        int tileId;
    };
    std::vector<IGoalFlyingTileMechView*> _goalFlyingTileMechViews;
    std::vector<Candidate> _candidatesForFly;
    match3::CellList _currentMatchCells;
    M3Pool<GoalFlyProcess> _flyProcessPool;
    // All flights that are going on, in the order in which they began.
    std::vector<GoalFlyProcess*> _activeFlyProcesses;
    std::vector<GoalFlyProcess*> _matchPendingProcesses;  // flights of the present match, which begin together
    bool _forcedCompleteForDebug = false;
    Subscriptions _listeners;
};

}  // namespace game::match3scene
