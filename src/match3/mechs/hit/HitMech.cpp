/*
 * Passes a hit through the front layers, the tile and the back layers of a cell, in that order,
 * using lists that Load sorts once. Real hits and test questions share the same two helpers, which
 * differ only in the flag they hand on and in how early they stop. A wave is a set of delayed cell
 * hits followed by one delayed unlock.
 */
#include "match3/mechs/hit/HitMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/hit/Hit.h"

namespace match3 {

void HitMech::Load(BaseLevel*) {
    auto mechs = api->GetMechsOfType<ICellHitReactMech>();
    // Higher priorities are asked first, and the stable sort keeps mechs of equal priority in the
    // order they were given.
    std::stable_sort(mechs.begin(), mechs.end(), [](auto* left, auto* right) {
        return left->CellHitReactPriority() > right->CellHitReactPriority();
    });
    // The list is already in descending order, so one cut is enough: priorities 5, 0, -1 give a
    // front of 5 and 0 and a back of -1.
    auto back = std::find_if(mechs.begin(), mechs.end(), [](auto* mech) { return mech->CellHitReactPriority() < 0; });
    _frontCellHitReactMechs.assign(mechs.begin(), back);
    _backCellHitReactMechs.assign(back, mechs.end());
    _anyTileHitReactMechs = api->GetMechsOfType<IAnyTileHitReactMech>();
}

void HitMech::Dispose() {
    _frontCellHitReactMechs.clear();
    _backCellHitReactMechs.clear();
    _anyTileHitReactMechs.clear();
}

void HitMech::HitCell(BoardCell* targetCell, const Hit* hit, bool skipTile) {
    // A front layer that stops the hit shields both the tile and the back layers.
    if (AskLayers(_frontCellHitReactMechs, targetCell, hit, false).isStopped) return;
    // The tile's answer is dropped, so the back layers are hit even when something stopped the hit
    // at the tile.
    if (!skipTile && targetCell->fixedTile) AskTile(targetCell->fixedTile, hit, false);
    AskLayers(_backCellHitReactMechs, targetCell, hit, false);
}

void HitMech::HitTile(Tile* targetTile, const Hit* hit) {
    BoardCell* cell = targetTile->fixedCell;  // the tile may die now
    // The tile has had its hit, so the cell is struck with skipTile set, or the tile would be hit
    // twice.
    if (!AskTile(targetTile, hit, false).causesNewCellHits && cell) HitCell(cell, hit, true);
}

bool HitMech::WillMakeChangesOnCellHit(BoardCell* targetCell, const Hit* hit) {
    const Answer front = AskLayers(_frontCellHitReactMechs, targetCell, hit, true);
    // A hit stopped in front without a change gives false, since nothing behind would be reached.
    if (front.causesChanges || front.isStopped) return front.causesChanges;
    if (targetCell->fixedTile && AskTile(targetCell->fixedTile, hit, true).causesChanges) return true;
    return AskLayers(_backCellHitReactMechs, targetCell, hit, true).causesChanges;
}

HitMech::Answer HitMech::AskLayers(const CellHitReactMechs& mechs, BoardCell* cell, const Hit* hit, bool testMode) {
    Answer answer;
    for (ICellHitReactMech* mech : mechs) {
        mech->ReactOnCellHit(cell, hit, testMode, answer.isStopped, answer.causesChanges);
        if (answer.isStopped || (testMode && answer.causesChanges)) break;
    }
    return answer;
}

HitMech::Answer HitMech::AskTile(Tile* tile, const Hit* hit, bool testMode) {
    Answer answer;
    for (IAnyTileHitReactMech* mech : _anyTileHitReactMechs) {
        mech->ReactOnAnyTileHit(tile, hit, testMode, answer.isStopped, answer.causesChanges);
        if (answer.isStopped || (testMode && answer.causesChanges)) return answer;
    }
    // The owner is asked only if no mech before it stopped the hit, and it alone can report new
    // cell hits.
    if (auto* owner = tile->ParentMech->tileHitReactor)
        owner->ReactOnOwnTileHit(tile, hit, testMode, answer.causesChanges, answer.causesNewCellHits);
    return answer;
}

void HitMech::StartWave(BoardCell* originCell, CellList targetCells, int delay, int timePerCell) {
    constexpr int DelayAfterWave = 150;
    int lastHitDelay = 0;
    for (BoardCell* cell : targetCells) {
        // With delay 100 and 50 per cell, a cell two columns and one row away is hit at 100 + 3 *
        // 50 = 250; if it is the farthest, the unlock comes at 400.
        const int hitDelay = delay + (cell->Pos() - originCell->Pos()).ManhattanMagnitude() * timePerCell;
        lastHitDelay = std::max(lastHitDelay, hitDelay);
        api->ScheduleAction(hitDelay, [this, cell] { HitCell(cell, &StrongHit); });
    }
    api->ScheduleCellsUnlock(lastHitDelay + DelayAfterWave, std::move(targetCells));
}

}  // namespace match3
