/*
 * Sends collected tiles and other objects flying to the goal counters, and holds back the counters
 * until they land. When a tile counts for a goal, the goal's fake count goes up and a candidate is
 * noted. TryShowDestroyTile turns the candidate into a flight, which starts at once or, for tiles
 * of the running match, in OnMatchEnd. Landing lowers the fake count and removes the candidates.
 */
#include "game/match3scene/mechs/goal/GoalMechView.h"

#include <algorithm>
#include <utility>

#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/match/MatchMechView.h"
#include "ui/framework/ScreenWatcher.h"

namespace game::match3scene {

static constexpr float LandedScale = 0.85f;

void GoalMechView::PerformLoad() {
    Mech()->listener = this;
    _forcedCompleteForDebug = false;
    // Gathered once for each load; FindFlyingView searches only these.
    _goalFlyingTileMechViews = LevelRoundView::Instance()->GetMechViewsOfType<IGoalFlyingTileMechView>();
    auto* matches = LevelRoundView::Instance()->GetMechView<MatchMechView>();
    _listeners += matches->MatchStartEvent.Add([this](const match3::MatchDetectionData& data) {
        // Copied, because TryShowDestroyTile needs the cells after this handler has returned.
        _currentMatchCells.assign(data.involvedCells.begin(), data.involvedCells.end());
    });
    _listeners += matches->MatchEndEvent.Add([this] { OnMatchEnd(); });
    // The counters are elsewhere then, and have forgotten what was on its way.
    _listeners += ui::ScreenWatcher::Instance()->OnOrientationChanged.Add([this](auto) { EndFlights(false); });
}

void GoalMechView::PerformClear() {
    Mech()->listener = nullptr;
    EndFlights(false);
    _listeners.clear();
    _goalFlyingTileMechViews.clear();
    _candidatesForFly.clear();
}

void GoalMechView::OnRevertTurnIsAboutToApply() { EndFlights(true); }
void GoalMechView::OnRevertTurnApplied() {}

void GoalMechView::EndFlights(bool withReport) {
    // Both lists are emptied before the loops, so callbacks meet no half-released list. Flights
    // that wait for the match's end get their callbacks only in Start, so just the active ones can
    // report.
    for (GoalFlyProcess* flight : std::exchange(_matchPendingProcesses, {})) flight->Release();
    for (GoalFlyProcess* flight : std::exchange(_activeFlyProcesses, {})) {
        if (withReport) flight->ReportLanding();
        flight->Release();
    }
    _currentMatchCells.clear();
}

void GoalMechView::OnRoundGoalProgressChanged(const match3::Goal& goal) {
    ILevelHud::Instance()->OnGoalProgressChanged(goal);
}

void GoalMechView::OnBeforeAllGoalsForcedCompleteForDebug() {
    _forcedCompleteForDebug = true;
    EndFlights(true);
}

IGoalFlyingTileMechView* GoalMechView::FindFlyingView(const match3::Tile* tile) const {
    auto found = std::ranges::find(_goalFlyingTileMechViews, tile->ParentMech, &IGoalFlyingTileMechView::FlyingMech);
    return found == _goalFlyingTileMechViews.end() ? nullptr : *found;
}

void GoalMechView::OnBeforeRoundGoalCountIncrementedForTile(const match3::Goal& goal, match3::Tile* tile) {
    IGoalFlyingTileMechView* view = FindFlyingView(tile);
    // Tiles turned away here get no candidate, so TryShowDestroyTile will return false for them.
    if (!view || !view->AllowsFlight(tile, goal)) return;
    ILevelHud::Instance()->IncrementFakeGoal(goal, 1);
    // One tile may serve several goals and then has several candidates, each matched by one fake
    // count. The id is kept instead of the tile, so the entry doesn't depend on the tile's
    // lifetime.
    _candidatesForFly.push_back({&goal, tile->Id});
}

// That of the tile's own kind if it serves several.
const match3::Goal* GoalMechView::FindDestination(const match3::Tile* tile) const {
    const match3::Goal* any = nullptr;
    for (const Candidate& candidate : _candidatesForFly) {
        if (candidate.tileId != tile->Id) continue;
        if (dynamic_cast<const match3::BaseMech*>(candidate.goal->ProviderMech) == tile->ParentMech)
            return candidate.goal;
        // The first match is kept as a fallback, while the search goes on for a goal whose
        // provider is the tile's own mech.
        if (!any) any = candidate.goal;
    }
    return any;
}

bool GoalMechView::TryShowDestroyTile(match3::Tile* tile) {
    const match3::Goal* goal = FindDestination(tile);
    // False tells the caller that no goal waits for this tile and no picture was made. With true,
    // the tile's picture has been dealt with here.
    if (!goal) return false;
    // The view can't be null at this point, as a candidate is added only for a tile that has one.
    M3GfxObject& visual =
        FindFlyingView(tile)->GetGoalFlyingGfxObjectForOwnTile(tile, ILevelHud::Instance()->LowerUiLayer());
    if (_forcedCompleteForDebug) {
        visual.Release();
        return true;
    }
    GoalFlyProcess& flight = _flyProcessPool.GetInstance();
    flight.FromWorldPosition = TilesView::Instance()->GetTileViewByModel(tile)->ContentDisplayPosition();
    flight.DestGoal = goal;
    flight.FlyingObject = &visual;
    flight.SourceTileId = tile->Id;
    flight.SourcePos = tile->Pos;
    if (std::ranges::find(_currentMatchCells, Mech()->api->GetNearestToTileCell(tile)) != _currentMatchCells.end()) {
        // Start would place the picture, but for these tiles it runs only when the match ends.
        // Until then the picture has to stand where the tile was.
        visual.Display().transform.SetWorldPosition(
            Match3Scene::Instance()->boardCamera->WorldToScreen(flight.FromWorldPosition));
        _matchPendingProcesses.push_back(&flight);
    } else {
        Start(flight, 0, nullptr, 0, LandedScale);
    }
    return true;
}

void GoalMechView::StartGoalFlyProcess(engine::Vec2 fromWorldPosition, const match3::Goal& goal,
                                       M3GfxObject& flyingObject, float destScale, float holdFinalPositionDelay) {
    // The view takes over flyingObject in either case: it is released here, or by the flight when
    // that goes back to the pool.
    if (_forcedCompleteForDebug) return flyingObject.Release();
    GoalFlyProcess& flight = _flyProcessPool.GetInstance();
    flight.FromWorldPosition = fromWorldPosition;
    flight.DestGoal = &goal;
    flight.FlyingObject = &flyingObject;
    // SourceTileId stays 0, so landing takes 1 off the fake count of this goal. The caller must
    // have added that 1 beforehand.
    Start(flight, 0, nullptr, holdFinalPositionDelay, destScale);
}

// The lowest and rightmost tiles of a match go first.
void GoalMechView::OnMatchEnd() {
    auto flights = std::exchange(_matchPendingProcesses, {});
    _currentMatchCells.clear();
    std::ranges::stable_sort(flights, [](const GoalFlyProcess* a, const GoalFlyProcess* b) {
        return match3::GridPoint::CompareByRowCol(a->SourcePos, b->SourcePos) > 0;
    });
    GoalFlyProcess* before = nullptr;
    float delay = 0;
    for (GoalFlyProcess* flight : flights) {
        // Only the flight just before can be followed, and only to the same goal. With goals A, A,
        // B, A, the second follows the first, while the third and fourth fly on their own.
        const bool follows = before && before->DestGoal == flight->DestGoal;
        // The hold keeps the leader's object in place until its follower is there. With d for
        // FLY_TO_CONDITION_DELAY, the follower lands d after the leader, whose object is released
        // only 2d after landing.
        Start(*flight, delay, follows ? before : nullptr, 2 * FLY_TO_CONDITION_DELAY, LandedScale);
        delay += FLY_TO_CONDITION_DELAY;
        before = flight;
    }
}

void GoalMechView::Start(GoalFlyProcess& flight, float delay, GoalFlyProcess* targetToFollow, float hold,
                         float destScale) {
    flight.onLanded = [this](GoalFlyProcess& landed) { OnFlyProcessLand(landed); };
    flight.onFinished = [this](GoalFlyProcess& finished) {
        std::erase(_activeFlyProcesses, &finished);
        finished.Release();
    };
    // Listed before it starts, so that EndFlights can reach it during the delay too.
    _activeFlyProcesses.push_back(&flight);
    flight.Start(delay, targetToFollow, hold, destScale);
}

void GoalMechView::OnFlyProcessLand(const GoalFlyProcess& flight) {
    ILevelHud& hud = *ILevelHud::Instance();
    if (flight.SourceTileId == 0) return hud.IncrementFakeGoal(*flight.DestGoal, -1);
    // A tile that served goals A and B has raised both fake counts but flies only once. So its one
    // landing removes both candidates and lowers each count by 1.
    std::erase_if(_candidatesForFly, [&](const Candidate& candidate) {
        if (candidate.tileId != flight.SourceTileId) return false;
        hud.IncrementFakeGoal(*candidate.goal, -1);
        return true;
    });
}

}  // namespace game::match3scene
