/*
 * Fills the cell map from the level, takes a layer off at each hit that isn't a test, and opens
 * the cell when the last layer goes.
 */
#include "match3/mechs/dirt/DirtMech.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

namespace {
struct DirtBlock {
    std::vector<CellLayersEntry> elements;
    FIELDS(elements)
    void Import(DirtLevelMech& data, const BlockArea& area) const {
        for (auto& element : elements) data.Elements.push_back(element.Read(area, DirtLevelMech::MAX_DIRT_LEVEL));
    }
};
}  // namespace

std::vector<BlockVersion> DirtBlocks() { return {{1, BlockImporterOf<DirtBlock, DirtLevelMech>::Create}}; }

void DirtMech::Load(BaseLevel* level) {
    for (const auto& element : level->GetMech<DirtLevelMech>()->Elements)
        _cells[api->GetBoardCell(element.Pos)] = element.Level;
}

// A test gets the same answer as a real hit but leaves the layers alone. From level 2, the first
// hit leaves 1 and reports it, and the second reaches 0 and destroys the dirt.
void DirtMech::ReactOnCellHit(BoardCell* cell, const Hit*, bool testMode, bool& hitStopped, bool& hitCausedChanges) {
    hitStopped = hitCausedChanges = Covers(cell);
    if (!hitStopped || testMode) return;
    if (--_cells.at(cell) < 1)
        Destroy(cell);
    else if (listener)
        listener->OnDirtElementLevelChanged(cell, _cells.at(cell));
}

void DirtMech::Destroy(BoardCell* cell) {
    constexpr int MatchDelay = 500;
    api->ScoreMech->IncrementNoGoalCount();
    // Erased before anyone is told, so that Covers is already false for those who ask about the
    // cell in response.
    _cells.erase(cell);
    _cellGravityRouteAllowed(cell);
    api->OnCellOpened(cell);
    api->ScheduleActionWithInstability(MatchDelay, [this, cell] { api->MatchMech->OnMatchAtCellAffected(cell); });
    if (listener) listener->OnDirtElementDestroyed(cell);
}

}  // namespace match3
