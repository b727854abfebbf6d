/*
 * Loads the level's tablets, takes one layer off for each hit and opens the cell when none is
 * left. ReactOnCellHit counts down the layers in the inherited cell map and hands over to Destroy
 * for the opening; a pair of instability calls around this keeps the board from resting midway.
 */
#include "match3/mechs/tablet/TabletMech.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

namespace {
struct TabletBlock {
    std::vector<CellLayersEntry> tablets;
    FIELDS(tablets)
    void Import(TabletLevelMech& data, const BlockArea& area) const {
        for (auto& tablet : tablets) data.Tablets.push_back(tablet.Read(area, TabletLevelMech::MAX_TABLET_LEVEL));
    }
};
}  // namespace

std::vector<BlockVersion> TabletBlocks() { return {{1, BlockImporterOf<TabletBlock, TabletLevelMech>::Create}}; }

void TabletMech::Load(BaseLevel* level) {
    for (const auto& tablet : level->GetMech<TabletLevelMech>()->Tablets)
        _cells[api->GetBoardCell(tablet.Pos)] = tablet.Level;
    _mouseMech = api->FindMech<IMouseMech>();
}

void TabletMech::ReactOnCellHit(BoardCell* cell, const Hit*, bool testMode, bool& hitStopped, bool& hitCausedChanges) {
    hitStopped = hitCausedChanges = Covers(cell);
    // A dry run reports the stop and the change, but takes no layer.
    if (!hitStopped || testMode) return;
    api->AddInstability();  // at rest the board is asked anew
    // Level 2 falls to 1 and is reported as changed; the next hit gives 0 and destroys the tablet.
    if (--_cells.at(cell) < 1)
        Destroy(cell);
    else if (listener)
        listener->OnTabletLevelChanged(cell, _cells.at(cell));
    api->MatchMech->ScheduleToCheckAndDestroyAnyMatchesOnBoard();
    api->RemoveInstability();
}

void TabletMech::Destroy(BoardCell* cell) {
    api->ScoreMech->IncrementNoGoalCount();
    // The entry goes before the others are told, so they find the cell without its tablet.
    _cells.erase(cell);
    _cellGravityRouteAllowed(cell);
    if (_mouseMech) _mouseMech->OnMouseMovingAffected(cell);
    api->OnCellOpened(cell);
    if (listener) listener->OnTabletDestroyed(cell);
}

}  // namespace match3
