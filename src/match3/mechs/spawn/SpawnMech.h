#pragma once
#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Roles.h"

namespace match3 {

// Puts a tile that another mech has made into a cell as soon as the cell is free, and keeps others out of it until
// then.
class SpawnMech : public BaseMech,
                  public ITileMovingAffectMech,
                  public ITileFixStateReactMech,
                  public IMouseMoveAffectMech {
public:
    void Load(BaseLevel* level) override;
    void Dispose() override;

    void StartSpawnProcess(Tile* tileToSpawn, BoardCell* targetCell);

    // A random cell that is free for tiles or holds a plain one; null if there is none.
    BoardCell* TryFindCellToSpawnSomething(const CellList& exceptCells);

    bool AllowsTileMoving(Tile* tileToMove, BoardCell* fromCell, BoardCell* toCell) override;
    bool TestCellIsGoodForTileMovingOut(Tile*, BoardCell*) override { return true; }
    void OnTileFixedInCell(Tile*, BoardCell*) override {}
    void OnTileUnfixedFromCell(Tile* unfixedTile, BoardCell* unfixedCell) override;
    bool AllowsMouseMoving(BoardCell* toCell) override;

private:
    struct SpawnProcess {
        Tile* tile;
        BoardCell* cell;
    };
    void OnSpawnProcessDone(size_t index);
    bool IsReserved(const BoardCell* cell) const;

    List<SpawnProcess> _processes;  // tiles that wait for their cells, in the order in which they came
    IMouseMech* _mouseMech = nullptr;
};

}  // namespace match3
