/*
 * Puts chains on the level's cells and breaks each with one strong hit. A chained cell stops weak
 * hits as well, but they change nothing.
 */
#include "match3/mechs/chain/ChainMech.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

namespace {
struct ChainBlock {
    std::vector<int> elems;
    FIELDS(elems)
    void Import(ChainLevelMech& data, const BlockArea& area) const { data.ChainElementCells = area.Cells(elems); }
};
}  // namespace

std::vector<BlockVersion> ChainBlocks() { return {{1, BlockImporterOf<ChainBlock, ChainLevelMech>::Create}}; }

void ChainMech::Load(BaseLevel* level) {
    // Naming the key is enough to create the entry, as Chained has no data.
    for (const GridCell& pos : level->GetMech<ChainLevelMech>()->ChainElementCells) _cells[api->GetBoardCell(pos)];
}

void ChainMech::ReactOnCellHit(BoardCell* cell, const Hit* hit, bool testMode, bool& hitStopped,
                               bool& hitCausedChanges) {
    hitStopped = Covers(cell);
    hitCausedChanges = hitStopped && hit->type == Hit::Type::Strong;
    if (!hitCausedChanges || testMode) return;
    api->ScoreMech->IncrementNoGoalCount();
    // The entry goes first: whoever reacts to the calls below and asks about this cell must find
    // it free, or the gravity route would still be refused.
    _cells.erase(cell);
    _cellGravityRouteAllowed(cell);
    api->OnCellOpened(cell);
    api->MatchMech->ScheduleToCheckAndDestroyAnyMatchesOnBoard();
    if (listener) listener->OnChainDestroyed(cell);
}

}  // namespace match3
