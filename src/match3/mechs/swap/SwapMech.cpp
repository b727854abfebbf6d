/*
 * Swaps the tiles of two cells over a fixed time, during which the cells are locked and the tiles
 * are fixed nowhere. When the time is up, the process's handler decides where they go. For a
 * player's swap it asks the result mechs: if none wants either tile, a second process carries both
 * back, otherwise the turn counts and the tiles settle or take effect. A tile killed on the way
 * becomes null in its process, so whatever runs later has to check for that.
 */
#include "match3/mechs/swap/SwapMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"

namespace match3 {

static constexpr int SWAP_DURATION = 300;

static M3Pool<SwapProcess>& SwapProcessPool() {
    static M3Pool<SwapProcess> pool(3);
    return pool;
}

void SwapMech::Load(BaseLevel*) { _resultAffectMechs = api->GetMechsOfType<ISwapResultAffectMech>(); }

void SwapMech::Dispose() {
    for (SwapProcess* proc : _processes) SwapProcessPool().ReleaseItem(proc);
    _processes.clear();
    _resultAffectMechs.clear();
}

// ---- The process

void SwapMech::StartProcessWithFixedTiles(BoardCell* fromCell, BoardCell* toCell, SwapProcess::Handler onDone) {
    StartProcess({fromCell, toCell, fromCell->fixedTile, toCell->fixedTile, std::move(onDone)}, false);
}

void SwapMech::StartProcess(SwapProcess swap, bool isBackSwap) {
    api->AddCellLockWithInstability(swap.fromCell);
    api->AddCellLockWithInstability(swap.toCell);
    SwapProcess* proc = SwapProcessPool().GetItem();
    *proc = std::move(swap);
    // Listed before the tiles are unfixed, so that mechs which react to the unfixing already find
    // both cells closed by IsSwapping.
    _processes.push_back(proc);
    // In a back swap the tiles are already unfixed, hence the check of fixedCell.
    if (proc->fromTile && proc->fromTile->fixedCell) api->UnfixTileFromCell(proc->fromTile, false);
    if (proc->toTile && proc->toTile->fixedCell) api->UnfixTileFromCell(proc->toTile, false);
    if (listener) listener->OnSwapProcessStarted(*proc, isBackSwap);
    api->ScheduleAction(SWAP_DURATION, [this, proc] { OnProcessFinished(proc); });
}

void SwapMech::OnProcessFinished(SwapProcess* proc) {
    BoardCell *from = proc->fromCell, *to = proc->toCell;
    proc->isDone = true;
    if (listener) listener->OnSwapProcessFinished(*proc);
    // The process is still listed while its handler runs, so a tile killed by the handler is
    // nulled in it too. A back swap started here adds its own locks before those of this process
    // are removed, which leaves no gap between them.
    if (proc->onDoneHandler) proc->onDoneHandler(*proc);
    // From here on this process no longer closes its cells, as those told below may want to move
    // or fix tiles there. It returns to the pool last, when nothing uses it any more.
    std::erase(_processes, proc);
    for (BoardCell* cell : {from, to}) api->OnMovingFromCellAffected(cell);
    for (BoardCell* cell : {from, to}) api->OnMovingToCellAffected(cell);
    for (BoardCell* cell : {from, to}) api->OnFixTilesInCellAffected(cell);
    for (BoardCell* cell : {from, to}) api->RemoveCellLockWithInstability(cell);
    SwapProcessPool().ReleaseItem(proc);
}

// ---- A player's swap

bool SwapMech::TryPerformNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) {
    if (!fromCell->fixedTile || !toCell->fixedTile) return false;
    StartProcessWithFixedTiles(fromCell, toCell, [this](const SwapProcess& proc) { OnPosActionSwapDone(proc); });
    return true;
}

void SwapMech::OnPosActionSwapDone(const SwapProcess& proc) {
    // Asked crosswise, because each tile now lies over the other's cell.
    ISwapResultAffectMech* fromAffector = FindResultAffector(proc.fromTile, proc.toCell);
    ISwapResultAffectMech* toAffector = FindResultAffector(proc.toTile, proc.fromCell);
    if (!fromAffector && !toAffector) {
        // The tiles change places in the new process. If A came from cell 1 and B from cell 2, it
        // starts with B at 1 and A at 2, and OnBackSwapDone fixes B in 2 and A in 1.
        StartProcess({proc.fromCell, proc.toCell, proc.toTile, proc.fromTile,
                      [this](const SwapProcess& back) { OnBackSwapDone(back); }},
                     true);
        return;
    }
    api->AddCellsLockWithInstability(api->EnabledBoardCells());
    _turnAffectActionSucceeded(proc.fromCell, proc.toCell);
    // Tiles that no mech claims are fixed first, so they are in place when the other's effect
    // starts. The pointers are checked anew at each step, since an earlier step may have killed
    // the tile.
    if (!fromAffector && proc.fromTile) api->FixTileInCell(proc.fromTile, proc.toCell, false);
    if (!toAffector && proc.toTile) api->FixTileInCell(proc.toTile, proc.fromCell, false);
    if (fromAffector && proc.fromTile) fromAffector->PerformAffectTileOnSwapResult(proc.fromTile, proc.toCell);
    if (toAffector && proc.toTile) toAffector->PerformAffectTileOnSwapResult(proc.toTile, proc.fromCell);
    api->RemoveCellsLockWithInstability(api->EnabledBoardCells());
}

ISwapResultAffectMech* SwapMech::FindResultAffector(Tile* tile, BoardCell* hypotheticalCell) {
    auto mech = std::find_if(_resultAffectMechs.begin(), _resultAffectMechs.end(), [=](ISwapResultAffectMech* other) {
        return other->IsWillAffectTileOnSwapResult(tile, hypotheticalCell);
    });
    return mech == _resultAffectMechs.end() ? nullptr : *mech;
}

void SwapMech::OnBackSwapDone(const SwapProcess& proc) {
    if (proc.fromTile) api->FixTileInCell(proc.fromTile, proc.toCell, false);
    if (proc.toTile) api->FixTileInCell(proc.toTile, proc.fromCell, false);
}

// ---- What others may do meanwhile

bool SwapMech::IsSwapping(const BoardCell* cell) const {
    return std::any_of(_processes.begin(), _processes.end(),
                       [cell](const SwapProcess* proc) { return proc->fromCell == cell || proc->toCell == cell; });
}

bool SwapMech::AllowsTileMoving(Tile*, BoardCell* fromCell, BoardCell* toCell) {
    return !IsSwapping(fromCell) && !IsSwapping(toCell);
}

bool SwapMech::TestCellIsGoodForTileMovingOut(Tile*, BoardCell* fromCell) { return !IsSwapping(fromCell); }

bool SwapMech::AllowsFixTilesInCell(BoardCell* targetCell) { return !IsSwapping(targetCell); }

void SwapMech::OnBeforeTileKill(Tile* tileToKill, bool) {
    // The search stops at the first match, so a tile is expected in one process at most.
    for (SwapProcess* proc : _processes)
        for (Tile** tile : {&proc->fromTile, &proc->toTile})
            if (*tile == tileToKill) {
                *tile = nullptr;
                return;
            }
}

}  // namespace match3
