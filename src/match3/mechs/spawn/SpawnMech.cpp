/*
 * Holds a ready tile back until its target cell is empty, then fixes it there. A process begins in
 * StartSpawnProcess and ends at once if the cell has no fixed tile, otherwise when that tile is
 * unfixed. Until then the cell is reserved against tile and mouse moves. Each process adds one
 * instability at its start and removes it as its last step.
 */
#include "match3/mechs/spawn/SpawnMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"

namespace match3 {

void SpawnMech::Load(BaseLevel*) { _mouseMech = api->FindMech<IMouseMech>(); }

void SpawnMech::Dispose() { _processes.clear(); }

void SpawnMech::StartSpawnProcess(Tile* tileToSpawn, BoardCell* targetCell) {
    api->AddInstability();
    _processes.push_back({tileToSpawn, targetCell});
    if (!targetCell->fixedTile) OnSpawnProcessDone(_processes.size() - 1);
}

void SpawnMech::OnTileUnfixedFromCell(Tile*, BoardCell* unfixedCell) {
    // One unfixed tile makes room for one waiting tile; if several wait for the same cell, the
    // latest goes first.
    for (size_t i = _processes.size(); i-- > 0;)
        if (_processes[i].cell == unfixedCell) return OnSpawnProcessDone(i);
}

void SpawnMech::OnSpawnProcessDone(size_t index) {
    // A copy, since the erasure would leave a reference dangling. Erasing comes before the calls
    // below so that they no longer find the cell reserved by this process.
    const SpawnProcess process = _processes[index];
    _processes.erase(_processes.begin() + static_cast<ptrdiff_t>(index));
    api->AddTileOnBoard(process.tile);
    api->FixTileInCell(process.tile, process.cell, false);
    if (_mouseMech) _mouseMech->OnMouseMovingAffected(process.cell);
    api->OnMovingToCellAffected(process.cell);
    api->RemoveInstability();
}

BoardCell* SpawnMech::TryFindCellToSpawnSomething(const CellList& exceptCells) {
    CellList cells;
    for (BoardCell* cell : api->EnabledBoardCells()) {
        const bool isGood = cell->fixedTile ? cell->fixedTile->ParentMech->Id() == MechId::SIMPLE_TILE
                                            : api->AllowsFixTilesInCell(cell, true);
        if (isGood && std::find(exceptCells.begin(), exceptCells.end(), cell) == exceptCells.end())
            cells.push_back(cell);
    }
    return cells.empty() ? nullptr : api->Random().ChooseFromList(cells);
}

bool SpawnMech::IsReserved(const BoardCell* cell) const {
    return std::any_of(_processes.begin(), _processes.end(),
                       [cell](const SpawnProcess& process) { return process.cell == cell; });
}

bool SpawnMech::AllowsTileMoving(Tile*, BoardCell*, BoardCell* toCell) { return !IsReserved(toCell); }

bool SpawnMech::AllowsMouseMoving(BoardCell* toCell) { return !IsReserved(toCell); }

}  // namespace match3
