#pragma once
#include "base/Event.h"
#include "match3/core/CellList.h"
#include "match3/core/Tile.h"
#include "match3/mechs/boosttile/BoostTileMech.h"
#include "match3/mechs/colorbomb/ColorBombTrails.h"

namespace match3 {

struct SwapProcess;

class ColorBombTile : public Tile {
public:
    int targetColorId = 0;                   // the colour that the bomb will strike; 0: a random one
    bool needSecondaryBlow = false;          // the next blow charges the bomb instead of destroying it
    bool isChargedForSecondaryBlow = false;  // the bomb has blown once, and blows again at the next rest
    BoardCell* lockedCell = nullptr;         // a cell that stays locked until the bomb has struck its last target

protected:
    void PerformClear() override;
};

class IColorBombMechListener {
public:
    virtual ~IColorBombMechListener() = default;
    virtual void OnColorBombSwitchedToSecondaryMode(Tile* colorBombTile) = 0;
    virtual void KillBombTile(BoardCell* originCell) = 0;
    virtual void HitCellsDone(BoardCell* originCell) = 0;
    virtual void PlayTrails(const List<ColorBombTrailStruct>& trails, BoardCell* originCell) = 0;
    virtual void OnBeforeColorBombCreated() = 0;  // called also while a level loads or a turn is reverted
};

// Colour bombs strike all tiles of one colour: that of the tile they were swapped with, else a random one.
class ColorBombMech : public BoostTileMech,
                      public INearbyPosActionReactMech,
                      public ISnitchSpawnAffectMech,
                      public ITurnAffectMech,
                      public IMatchAffectMech,
                      public ISecondaryBlowPerformMech {
public:
    IColorBombMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;

    Tile* CreateTile();

    // The cells of all tiles of the colour that may be struck, in the order of the enabled cells.
    CellList GetTargetCells(int targetColorId) const;

    Tile* TryCreateTileForMatch(const MatchDetectionData& data) override;
    Tile* CreateTileFromState(const TileStateData&) override { return CreateTile(); }
    Tile* CreateTileForMagicTime() override { return CreateTile(); }

    int NearbyPosActionReactPriority() override { return 40; }
    bool WillPerformNearbyPosActionWithGuaranteedTurnRegardlessTileColors(BoardCell* fromCell,
                                                                          BoardCell* toCell) override;
    bool TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) override;
    Event<BoardCell*, BoardCell*>& TurnAffectActionSucceeded() override { return _turnAffectActionSucceeded; }
    bool AllowsSnitchSpawn(BoardCell* toCell) override;
    bool AllowsMatchAtCell(const BoardCell* targetCell) override { return targetCell != _matchDeniedCell; }
    void PerformSecondaryBlow(Tile* targetTile) override;

private:
    bool AllowsTriggerTile(const Tile* tile) const override;
    void PerformBlow(Tile* originTile) override;
    bool IsColorBomb(const Tile* tile) const { return tile && tile->ParentMech == this; }
    void OnSwapProcessDone(const SwapProcess& swapProc);
    int SelectRandomTargetColorId();
    void Charge(ColorBombTile* tile);
    void Destroy(ColorBombTile* tile);
    int ScheduleCellHits(BoardCell* originCell, const CellList& targetCells);

    BoardCell* _matchDeniedCell = nullptr;  // the cell where the swapped tile is being fixed: no match may begin there
    List<ColorBombTrailStruct> _trails;
    Event<BoardCell*, BoardCell*> _turnAffectActionSucceeded;
};

}  // namespace match3
