/*
 * Holds the level data of dirt, the interface for its view, and the mech that answers the board's
 * questions about dirty cells. Nearly every answer is the same test, Covers, on the inherited map:
 * questions about a way between two cells need both free, the others look at one cell. No answer
 * is stored, so all of them change as soon as a cell leaves the map.
 */
#pragma once
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/Tile.h"
#include "match3/mechs/element/CellElementMech.h"
#include "match3/mechs/element/CellLayers.h"

namespace match3 {

class DirtLevelMech : public BaseLevelMech {
public:
    // Passed as the highest level when a block is imported. Load takes the levels as they are and
    // doesn't compare them with it.
    static constexpr int MAX_DIRT_LEVEL = 5;
    std::vector<CellLayers> Elements;
};
std::vector<BlockVersion> DirtBlocks();

class IDirtMechListener {
public:
    // The level is what is left after the hit, so it is at least 1; the loss of the last layer is
    // told through OnDirtElementDestroyed instead.
    virtual void OnDirtElementLevelChanged(BoardCell* elementCell, int elementLevel) = 0;
    virtual void OnDirtElementDestroyed(BoardCell* elementCell) = 0;

protected:
    // Not public, so nobody can delete a listener through this interface; the mech doesn't own it.
    ~IDirtMechListener() = default;
};

// Dirt shuts a cell off with whatever lies in it. Every hit takes one of its layers.
class DirtMech : public CellElementMech<int>,
                 public IGravityRouteAffectMech,
                 public ICellHitReactMech,
                 public IWeakHitSenseMech,
                 public ITileMovingAffectMech,
                 public INearbyPosActionAffectMech,
                 public IMatchAffectMech,
                 public ICellActivityAffectMech,
                 public IFixTilesInCellAffectMech,
                 public IRotatorAffectMech,
                 public ITileTransformAffectMech,
                 public ISimpleTileSpawnAtStartAffectMech,
                 public IUnfixTileFromCellAffectMech {
public:
    // May stay null. Since an undo calls nothing here, a view has to read elementLevelsByCell()
    // again after one.
    IDirtMechListener* listener = nullptr;
    const auto& elementLevelsByCell() const { return _cells; }

    void Load(BaseLevel* level) override;
    // Raised by Destroy once the cell has left the map, but not when an undo changes the map.
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }
    // One dirty end is enough: a tile can neither leave dirt nor fall into it.
    bool TestAllowsGravityRoute(BoardCell* from, BoardCell* to) override { return !Covers(from) && !Covers(to); }
    int CellHitReactPriority() override { return 100; }
    void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                        bool& hitCausedChanges) override;
    bool AllowsTileMoving(Tile*, BoardCell* from, BoardCell* to) override { return !Covers(from) && !Covers(to); }
    // Asks only about the cell that the tile leaves; AllowsTileMoving judges the destination too.
    bool TestCellIsGoodForTileMovingOut(Tile*, BoardCell* fromCell) override { return !Covers(fromCell); }
    bool TestAllowsNearbyPosAction(BoardCell* from, BoardCell* to) override { return !Covers(from) && !Covers(to); }
    bool TestCellIsGoodForNearbyPosAction(BoardCell* fromCell) override { return !Covers(fromCell); }
    bool AllowsMatchAtCell(const BoardCell* targetCell) override { return !Covers(targetCell); }
    bool AllowsActivityAtCell(BoardCell* targetCell) override { return !Covers(targetCell); }
    bool AllowsFixTilesInCell(BoardCell* targetCell) override { return !Covers(targetCell); }
    bool AllowsCellRotation(BoardCell* cell) override { return !Covers(cell); }
    // The cell in which the tile is fixed decides; what the tile would become plays no part.
    bool AllowsTileTransformation(Tile* tile, int) override { return !Covers(tile->fixedCell); }
    bool AllowsSimpleTileSpawnAtStart(BoardCell* spawnCell) override { return !Covers(spawnCell); }
    bool AllowsUnfixTileFromCell(BoardCell* fromCell) override { return !Covers(fromCell); }

private:
    void Destroy(BoardCell* cell);
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3
