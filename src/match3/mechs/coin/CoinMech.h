/*
 * Declares the coin's part in moves, turns, snitch spawning and magic time. Coins are made by
 * CreateTile, whether for a level, a saved state or magic time, and are used up by TriggerCoin,
 * whether after a drag or in magic time.
 */
#pragma once
#include "base/Event.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Grid.h"
#include "match3/core/Roles.h"

namespace match3 {

class ICoinMechListener {
public:
    virtual ~ICoinMechListener() = default;
    virtual void TriggetCoin(Tile* coinTile, GridDir targetDir) = 0;  // called while the coin is still on the board
};

// A coin that is dragged anywhere is used up: it makes lines of the plain tiles on its way and then strikes them.
class CoinMech : public BaseMech,
                 public ISnitchSpawnAffectMech,
                 public INearbyPosActionReactMech,
                 public ITurnAffectMech,
                 public ITileProvideMech,
                 public IMagicTimeBlowTileMech {
public:
    // May be null; it is checked before the call.
    ICoinMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;

    Tile* CreateTile();

    // Keeps snitches out of cells that hold a coin.
    bool AllowsSnitchSpawn(BoardCell* toCell) override { return !HoldsCoin(toCell); }
    int NearbyPosActionReactPriority() override { return 120; }
    bool WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell,
                                                                          BoardCell* toCell) override;
    bool TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) override;
    Event<BoardCell*, BoardCell*>& TurnAffectActionSucceeded() override { return _turnAffectActionSucceeded; }
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override;
    // The saved state isn't read: a coin tile adds no fields to Tile, so a new one will do.
    Tile* CreateTileFromState(const TileStateData&) override { return CreateTile(); }
    Tile* CreateTileForMagicTime() override { return CreateTile(); }
    void TriggerTileForMagicTime(Tile* targetTile) override;

private:
    // Also false for an empty cell; it compares the tile's mech with this very object, not an id.
    bool HoldsCoin(const BoardCell* cell) const;
    void TriggerCoin(Tile* coinTile, GridDir targetDir);
    void TryTransformTileAtCell(BoardCell* cell, GridOrient targetOrient);

    Event<BoardCell*, BoardCell*> _turnAffectActionSucceeded;
};

}  // namespace match3
