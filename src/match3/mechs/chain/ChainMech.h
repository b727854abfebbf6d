/*
 * Holds the level cells, the listener and the mech for chains. All the rules come down to Covers,
 * asked of the cells that Load fills in and ReactOnCellHit removes. There is no second flag to
 * keep in step, so a broken chain lifts every ban on its cell at once.
 */
#pragma once
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/mechs/element/CellElementMech.h"

namespace match3 {

class ChainLevelMech : public BaseLevelMech {
public:
    std::vector<GridCell> ChainElementCells;
};
std::vector<BlockVersion> ChainBlocks();

class IChainMechListener {
public:
    // Called last, when the chain has left ChainElementCells and the cell has been opened.
    virtual void OnChainDestroyed(BoardCell* chainCell) = 0;

protected:
    ~IChainMechListener() = default;
};

// An empty value for the cell map: a cell is chained by being a key, and there are no levels to
// count.
struct Chained {};

// Chains bind a tile to its cell: it can't be moved, but it still matches, and the first strong hit breaks the chain
// instead of the tile.
class ChainMech : public CellElementMech<Chained>,
                  public ICellHitReactMech,
                  public ITileMovingAffectMech,
                  public IGravityRouteAffectMech,
                  public IFixTilesInCellAffectMech,
                  public IBlockerMech,
                  public INearbyPosActionAffectMech,
                  public ISandGrowthAffectMech,
                  public IRotatorAffectMech,
                  public IUnfixTileFromCellAffectMech {
public:
    IChainMechListener* listener = nullptr;
    const auto& ChainElementCells() const { return _cells; }

    void Load(BaseLevel* level) override;
    int CellHitReactPriority() override { return 80; }
    void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                        bool& hitCausedChanges) override;
    // Both ends matter: a free tile can't be moved onto a chained cell either.
    bool AllowsTileMoving(Tile*, BoardCell* from, BoardCell* to) override { return !Covers(from) && !Covers(to); }
    bool TestCellIsGoodForTileMovingOut(Tile*, BoardCell* fromCell) override { return !Covers(fromCell); }
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _cellGravityRouteAllowed; }
    // Tiles neither fall out of a chained cell nor into it, whereas a chest bars only the way in.
    bool TestAllowsGravityRoute(BoardCell* from, BoardCell* to) override { return !Covers(from) && !Covers(to); }
    // Together with AllowsUnfixTileFromCell this keeps the cell's content as it is: nothing is
    // fixed there and nothing is released.
    bool AllowsFixTilesInCell(BoardCell* targetCell) override { return !Covers(targetCell); }
    bool IsCellBlocked(const BoardCell* cell) override { return Covers(cell); }
    bool TestAllowsNearbyPosAction(BoardCell* from, BoardCell* to) override { return !Covers(from) && !Covers(to); }
    bool TestCellIsGoodForNearbyPosAction(BoardCell* fromCell) override { return !Covers(fromCell); }
    bool AllowsSandGrowth(BoardCell* toCell) override { return !Covers(toCell); }
    bool AllowsCellRotation(BoardCell* cell) override { return !Covers(cell); }
    bool AllowsUnfixTileFromCell(BoardCell* fromCell) override { return !Covers(fromCell); }

private:
    // Raised with the cell once its chain is erased, so TestAllowsGravityRoute already gives the
    // new answer.
    Event<BoardCell*> _cellGravityRouteAllowed;
};

}  // namespace match3
