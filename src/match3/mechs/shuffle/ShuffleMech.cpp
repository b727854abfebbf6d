/*
 * Mixes the tiles of a resting board that has no move left while goals are still open. MakeShuffle
 * collects the cells that may take part, TryShuffle draws orders until one fits, and then the
 * tiles move; if none fits, the old order comes back. Instability is held from the start of a
 * shuffle to its end, so the board doesn't count as resting in between.
 */
#include "match3/mechs/shuffle/ShuffleMech.h"

#include <algorithm>

#include "base/Log.h"
#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"

namespace match3 {

static constexpr int MAX_SHUFFLE_ATTEMPTS = 5000;
static constexpr int SHUFFLE_DURATION = 2000;

void ShuffleMech::Load(BaseLevel*) { _affectMechs = api->GetMechsOfType<IShuffleAffectMech>(); }

void ShuffleMech::ReactOnStability() {
    if (!api->TestOnBoardTurnsAvailable() && !api->GoalMech->TestAllRoundGoalsCompleted()) MakeShuffle(false);
}

CellList ShuffleMech::GetShufflableCells() {
    CellList cells;
    for (BoardCell* cell : api->EnabledBoardCells()) {
        if (!cell->fixedTile || !api->NearbyPosActionMech->TestPosIsGoodForTrigger(cell, true)) continue;
        if (std::all_of(_affectMechs.begin(), _affectMechs.end(),
                        [cell](IShuffleAffectMech* mech) { return mech->AllowsShuffleWithCell(cell); }))
            cells.push_back(cell);
    }
    return cells;
}

// Nobody is told of these changes: the tiles only trade places.
static void PutTilesInCells(const List<Tile*>& tiles, const CellList& cells) {
    for (size_t i = 0; i < cells.size(); ++i) {
        cells[i]->fixedTile = tiles[i];
        tiles[i]->fixedCell = cells[i];
    }
}

static void MoveTilesToCells(const List<Tile*>& tiles) {
    for (Tile* tile : tiles) tile->Move(tile->fixedCell->Pos());
}

// Cells and tiles run in parallel: tiles[i] goes into cells[i]. After a run of failures the last
// try still lies in the cells, so the caller must put the old order back.
bool ShuffleMech::TryShuffle(const CellList& cells, List<Tile*>& tiles) {
    if (cells.size() < 2) return false;
    for (int attempt = 0; attempt < MAX_SHUFFLE_ATTEMPTS; ++attempt) {
        api->Random().ShuffleList(tiles);
        PutTilesInCells(tiles, cells);
        // Both checks read the board, so the tiles must be in their cells first. An order that
        // holds a ready match is refused too.
        if (!api->MatchMech->Checks().TestHasAnyMatchOnBoard() && api->TestOnBoardTurnsAvailable()) return true;
    }
    return false;
}

void ShuffleMech::MakeShuffle(bool forDebug) {
    api->AddInstability();
    ++shuffleCount;
    const CellList cells = GetShufflableCells();
    List<Tile*> tiles;
    for (const BoardCell* cell : cells) tiles.push_back(cell->fixedTile);
    // TryShuffle mixes the list itself; without this copy the old order would be lost.
    const List<Tile*> tilesBefore = tiles;

    if (TryShuffle(cells, tiles)) {
        if (listener) listener->StartShuffle(tiles);
        MoveTilesToCells(tiles);
        api->ScheduleAction(SHUFFLE_DURATION, [this] {
            if (listener) listener->OnShuffleDone();
            api->RemoveInstability();
        });
        return;
    }
    logs::Info("shuffle fail!");
    PutTilesInCells(tilesBefore, cells);
    MoveTilesToCells(tilesBefore);
    // A debug shuffle that fails puts the tiles back but doesn't end the round.
    if (!forDebug) api->FinishMech->TriggerFinish(FinishMechFinishReason::PlayerLostRoundByShuffle);
    api->RemoveInstability();
}

}  // namespace match3
