/*
 * Holds the level data of the mummies, the interface through which their events are reported, and
 * the mech that makes them block the board. Most of the blocking rules are one-line questions to
 * the map of bound cells: a cell in it refuses moves, swaps, rotation and gravity routes, while
 * matches and tiles spawned at the start are refused in the body alone. Once a chain is destroyed
 * its cell leaves the map, and these answers change with no further bookkeeping.
 */
#pragma once
#include <memory>
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/GridRect.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/Roles.h"
#include "match3/mechs/element/ElementGoal.h"

namespace match3 {

class MummyLevelMech : public BaseLevelMech {
public:
    std::vector<GridRect> MummyRects;  // the place of each mummy: 4 rows and 3 columns
};
std::vector<BlockVersion> MummyBlocks();

class IMummyListener {
public:
    virtual void OnMummyChainDestroyed(BoardCell* chainCell) = 0;
    // Called when the last chain has gone; forGoal tells whether the goal was still open before
    // this mummy was counted. The mummy is freed soon after the call, so a listener must not keep
    // a pointer to it.
    virtual void OnMummyDestroyed(bool forGoal) = 0;
    // Comes after the delay set in Start, provided that the mummy still exists then.
    virtual void OnMummyAppeared() = 0;

protected:
    // Protected and not virtual: a listener cannot be deleted through this interface, so its
    // lifetime is managed elsewhere.
    ~IMummyListener() = default;
};

// One mummy: a body of two cells, and four chains on each side of it.
class Mummy {
public:
    BoardCell* bodyCell1 = nullptr;  // the upper cell of the body
    BoardCell* bodyCell2 = nullptr;
    // True from Start until the delayed action ends it. It is not part of the saved state.
    bool isAppearing = false;
    // Not owned, and may be null; it is checked before each call.
    IMummyListener* listener = nullptr;

    bool IsBodyCell(const BoardCell* cell) const { return cell == bodyCell1 || cell == bodyCell2; }

private:
    friend class MummyMech;
    // Four rows on two sides. It must equal the number of this mummy's chain cells in the map,
    // since its fall to zero destroys the mummy.
    int _chainCount = 8;
};

// Mummies bind the tiles beside them with chains, each of which takes a strong hit. Tiles fall through the body.
class MummyMech : public BaseMech,
                  public IGravityRouteAffectMech,
                  public ITileMovingAffectMech,
                  public IFixTilesInCellAffectMech,
                  public ICellHitReactMech,
                  public IGoalProvideMech,
                  public INearbyPosActionAffectMech,
                  public ISandGrowthAffectMech,
                  public IRotatorAffectMech,
                  public IStateRecoverableMech,
                  public IMatchAffectMech,
                  public ISimpleTileSpawnAtStartAffectMech,
                  public IUnfixTileFromCellAffectMech {
public:
    const std::vector<std::unique_ptr<Mummy>>& mummies() const { return _mummies; }
    bool HasMummyPartAtCell(const BoardCell* cell) const { return Find(cell) != nullptr; }
    // Whether that chain is still there; the left ones from the top come first, then the right ones.
    bool HasChain(const Mummy& mummy, int chainIndex) const;

    void Load(BaseLevel* level) override;
    void Start() override;
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }
    // Both ends count: a route is refused even if just one of the cells is bound.
    bool TestAllowsGravityRoute(BoardCell* from, BoardCell* to) override { return !Find(from) && !Find(to); }
    bool AllowsTileMoving(Tile*, BoardCell* from, BoardCell* to) override { return !Find(from) && !Find(to); }
    bool TestCellIsGoodForTileMovingOut(Tile*, BoardCell* fromCell) override { return !Find(fromCell); }
    bool AllowsFixTilesInCell(BoardCell* targetCell) override { return !Find(targetCell); }
    int CellHitReactPriority() override { return 60; }
    void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                        bool& hitCausedChanges) override;
    std::optional<float> GetRoundGoalProgress(int subId) override { return _goal.Progress(subId); }
    bool TestAllowsNearbyPosAction(BoardCell* from, BoardCell* to) override { return !Find(from) && !Find(to); }
    bool TestCellIsGoodForNearbyPosAction(BoardCell* fromCell) override { return !Find(fromCell); }
    bool AllowsSandGrowth(BoardCell* toCell) override { return !Find(toCell); }
    bool AllowsCellRotation(BoardCell* cell) override { return !Find(cell); }
    // Chained tiles cannot move but may still be part of a match, hence the narrower test for the
    // body.
    bool AllowsMatchAtCell(const BoardCell* targetCell) override { return !IsBody(targetCell); }
    bool AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) override { return !IsBody(spawnCell); }
    bool AllowsUnfixTileFromCell(BoardCell* fromCell) override { return !Find(fromCell); }
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper& helper) override;
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    bool Owns(const Mummy* mummy) const;
    Mummy* Find(const BoardCell* cell) const;
    bool IsBody(const BoardCell* cell) const;
    void DestroyChain(Mummy* mummy, BoardCell* chainCell);
    void Destroy(Mummy* mummy);

    // Mummies are held by pointer so that their addresses, kept in the map and in delayed actions,
    // stay the same when the list grows or shrinks.
    std::vector<std::unique_ptr<Mummy>> _mummies;
    OrderedMap<BoardCell*, Mummy*> _mummiesByCell;  // the mummy of each cell that is still bound
    ElementGoal<MummyMech> _goal{this};
    // Raised for a cell after it has left the map, so that a new gravity route through it is
    // already allowed.
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3
