#pragma once
#include <vector>

#include "match3/core/CellList.h"
#include "match3/core/Tile.h"
#include "match3/mechs/boosttile/BoostTileMech.h"

namespace match3 {

class LineTile : public Tile {
public:
    GridOrient orient;  // HOR: the line strikes its row; any other: its column
};

class ILineMechListener {
public:
    virtual ~ILineMechListener() = default;
    virtual void LineBlow(Tile* originTile) = 0;  // called while the line is still on the board
};

// Lines strike their whole row or column, in a wave that starts at their cell. Other blows of this shape use its scans
// and its wave.
class LineMech : public BoostTileMech {
public:
    ILineMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;
    void Dispose() override;

    Tile* CreateTile(GridOrient orient, std::optional<int> colorId);
    GridOrient ChooseOrient();  // a random orientation, by one draw
    // Makes the cell's tile a line of the same colour.
    void TransformTileAtCell(BoardCell* cell, GridOrient orient, bool isSilent);

    CellList GetCrossCells(BoardCell* fromCell);      // the cell's row and column
    CellList GetWideCrossCells(BoardCell* fromCell);  // the cell's row and column, and the rows and columns beside them

    // Strikes the cells, which the caller has locked, in a wave from the origin, and unlocks them some time after it.
    void StartHitWave(BoardCell* originCell, CellList targetCells, int hitWaveDelay);

    Tile* TryCreateTileForMatch(const MatchDetectionData& data) override;
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override;
    Tile* CreateTileFromState(const TileStateData& stateData) override;
    Tile* CreateTileForMagicTime() override;

private:
    void PerformBlow(Tile* originTile) override;

    // Appends the cells that a line through this one strikes: outward along one ray, then along the other.
    void ScanAndAddTargetCells(BoardCell* fromCell, GridOrient orient, CellList& outputCellList, bool excludeFromCell);
    // One ray, until the board's edge or an element ends it. Without a start cell it is empty.
    void ScanAndAddTargetCells(BoardCell* fromCell, GridDir dir, CellList& resultCellList,
                               bool excludeFromCell = false);
    bool StopsHitWave(BoardCell* cell) const;

    std::vector<ILineHitWaveAffectMech*> _lineHitWaveAffectMechs;
};

}  // namespace match3
