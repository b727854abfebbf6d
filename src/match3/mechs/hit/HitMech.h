#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"

namespace match3 {

class BoardCell;
struct Hit;
class IAnyTileHitReactMech;
class ICellHitReactMech;
class Tile;

// Hands each strike to all that stand in the cell: the layers that cover the tile, the tile, the layers under it. Each
// decides what the hit does to it and whether the hit goes any further.
class HitMech : public BaseMech {
public:
    void Load(BaseLevel* level) override;
    void Dispose() override;

    void HitCell(BoardCell* targetCell, const Hit* hit, bool skipTile = false);
    void HitTile(Tile* targetTile, const Hit* hit);  // hits the tile, and then its cell unless the tile blew
    bool WillMakeChangesOnCellHit(BoardCell* targetCell, const Hit* hit);

    // Strikes the cells, which the caller has locked, in a wave from the origin, and unlocks them some time after it.
    void StartWave(BoardCell* originCell, CellList targetCells, int delay, int timePerCell);

private:
    struct Answer {
        bool isStopped = false;
        bool causesChanges = false;
        bool causesNewCellHits = false;
    };
    using CellHitReactMechs = std::vector<ICellHitReactMech*>;

    // In test mode they end as soon as something would change.
    Answer AskLayers(const CellHitReactMechs& mechs, BoardCell* cell, const Hit* hit, bool testMode);
    Answer AskTile(Tile* tile, const Hit* hit, bool testMode);

    CellHitReactMechs _frontCellHitReactMechs;
    CellHitReactMechs _backCellHitReactMechs;
    std::vector<IAnyTileHitReactMech*> _anyTileHitReactMechs;
};

}  // namespace match3
