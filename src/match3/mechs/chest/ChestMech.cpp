/*
 * Loads chests and opens them level by level. Each hit takes one level off, and the last one goes
 * to Destroy, which frees the cell, counts the goal and reopens the gravity route.
 */
#include "match3/mechs/chest/ChestMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {

struct ChestBlock {
    std::vector<CellLayersEntry> chests;
    FIELDS(chests)
    void Import(ChestLevelMech& data, const BlockArea& area) const {
        for (auto& chest : chests) data.Chests.push_back(chest.Read(area, ChestLevelMech::MAX_CHEST_LEVEL));
    }
};

struct ChestBlockV1 : ChestBlock {
    LegacyGoalChoice goal;
    FIELDS_AFTER(ChestBlock, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(chests.size()); }
};

}  // namespace

std::vector<BlockVersion> ChestBlocks() {
    return {{1, BlockImporterOf<ChestBlockV1, ChestLevelMech>::Create},
            {6, BlockImporterOf<ChestBlock, ChestLevelMech>::Create}};
}

void ChestMech::Load(BaseLevel* level) {
    for (const auto& chest : level->GetMech<ChestLevelMech>()->Chests)
        _cells[api->GetBoardCell(chest.Pos)] = chest.Level;
}

void ChestMech::ReactOnCellHit(BoardCell* cell, const Hit*, bool testMode, bool& hitStopped, bool& hitCausedChanges) {
    // The kind of hit isn't looked at, so weak hits open chests too.
    hitStopped = hitCausedChanges = Covers(cell);
    if (!hitStopped || testMode) return;
    // A chest of level 3 reports 2, then 1, and the third hit destroys it.
    if (--_cells.at(cell) < 1)
        Destroy(cell);
    else if (listener)
        listener->OnChestLevelChanged(cell, _cells.at(cell));
}

void ChestMech::Destroy(BoardCell* cell) {
    constexpr int OpenTime = 900;
    // Locked before the chest is erased, so the cell isn't free while it opens.
    api->AddTemporaryCellLockWithInstability(cell, OpenTime);
    _cells.erase(cell);
    _goal.CountForScore();
    // IsOpen is asked before Count, so the chest that completes the goal still reports true.
    if (listener) listener->OnChestDestroyed(cell, _goal.IsOpen());
    _goal.Count();
    _cellGravityRouteAllowed(cell);
}

}  // namespace match3
