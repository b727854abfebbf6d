/*
 * Counts each rotator down once per turn and moves the content of the cells around it one place
 * along a ring. ReactOnTurn sets a charge, and the next ReactOnStability spends it on all
 * rotators. A rotation empties and locks its ring at once; a scheduled FinishRotation puts the
 * content down in the new cells and unlocks them. FinalizeRotations, scheduled once per rest in
 * which something turned, releases match detection and looks for matches.
 */
#include "match3/mechs/rotator/RotatorMech.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/match/MatchMech.h"

namespace match3 {

namespace {
struct RotatorBlock {
    std::vector<int> cells;
    int delay = 0, period = 0;
    FIELDS(cells, delay, period)
    void Import(RotatorLevelMech& data, const BlockArea& area) const {
        data.RotatorCells = area.Cells(cells);
        data.BeforeFirstRotationTurnCount = delay;
        data.BeforeNextRotationTurnCount = period;
    }
};
}  // namespace

std::vector<BlockVersion> RotatorBlocks() { return {{1, BlockImporterOf<RotatorBlock, RotatorLevelMech>::Create}}; }

void RotatorMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<RotatorLevelMech>();
    _defaultCounter = data->BeforeNextRotationTurnCount;
    for (const GridCell& pos : data->RotatorCells) {
        BoardCell* cell = api->GetBoardCell(pos);
        _cells[cell] = data->BeforeFirstRotationTurnCount;
        _rotatorCells.push_back(cell);
    }
    _rotatorAffectMechs = api->GetMechsOfType<IRotatorAffectMech>();
    _rotatorContentMechs = api->GetMechsOfType<IRotatorContentMech>();
}

void RotatorMech::ReactOnStability() {
    // Further rests in the same turn find no charge, so one turn lowers a counter by one at most.
    if (!std::exchange(_isChargedForActions, false)) return;
    bool hasRotated = false;
    for (BoardCell* cell : _rotatorCells) hasRotated |= MakeRotatorAction(cell);
    if (!hasRotated) return;
    api->MatchMech->AddDetectionLock();  // the moved tiles match together, not one by one
    api->ScheduleActionWithInstability(ROTATION_TIME, [this] { FinalizeRotations(); });
}

bool RotatorMech::MakeRotatorAction(BoardCell* rotatorCell) {
    int& counter = _cells.at(rotatorCell);
    // A counter of 1 or less acts now. With a period of 3 it goes back to 3, falls to 2 and 1 on
    // the next two turns, and acts again on the third. Delays of 0 and 1 both act on the first
    // turn.
    const bool acts = counter <= 1;
    counter = acts ? _defaultCounter : counter - 1;  // also if there is nothing to turn
    const int shown = counter;
    const bool hasRotated = acts && PerformRotation(rotatorCell);
    if (listener) listener->OnRotatorCounterChanged(rotatorCell, shown);
    return hasRotated;
}

bool RotatorMech::PerformRotation(BoardCell* rotatorCell) {
    const CellList ring = GetCellsForRotation(rotatorCell);
    if (ring.size() < 2) return false;
    std::vector<RotationItem> items;
    for (BoardCell* cell : ring) {
        api->AddCellLockWithInstability(cell);
        RotationItem& item = items.emplace_back(RotationItem{cell, cell->fixedTile, {}});
        if (item.tile) api->UnfixTileFromCell(item.tile, true);
        for (auto* mech : _rotatorContentMechs)
            if (mech->HasElementForRotation(cell))
                item.elementsByMech.emplace_back(mech, mech->UnfixElementForRotation(cell));
    }
    // The listener reads the items before they are moved into the action, which from then on owns
    // the elements taken out.
    if (listener) listener->OnRotatorRotationStarted(rotatorCell, items);
    api->ScheduleActionWithInstability(ROTATION_TIME, [this, rotatorCell, items = std::move(items)]() mutable {
        FinishRotation(rotatorCell, std::move(items));
    });
    return true;
}

void RotatorMech::FinishRotation(BoardCell* rotatorCell, std::vector<RotationItem> items) {
    if (listener) listener->OnRotatorRotationFinished(rotatorCell, items);
    for (size_t i = 0; i < items.size(); ++i) {
        // The last item wraps round to the first cell: in a ring of 3, items 0, 1 and 2 go to
        // cells 1, 2 and 0. Cells left out of the ring are jumped over, so content may travel
        // further than to the adjacent cell.
        BoardCell* toCell = items[(i + 1) % items.size()].fromCell;
        if (items[i].tile) api->FixTileInCell(items[i].tile, toCell);
        for (auto& [mech, element] : items[i].elementsByMech) mech->FixElementForRotation(toCell, std::move(element));
    }
    // Unlocking waits until every item is down, so no cell of the ring opens while another still
    // lacks its content.
    for (const RotationItem& item : items) api->RemoveCellLockWithInstability(item.fromCell);
}

void RotatorMech::FinalizeRotations() {
    if (listener) listener->OnRotatorRotationsFinished();
    api->MatchMech->RemoveDetectionLock();
    api->MatchMech->CheckAndDestroyAnyMatchesOnBoard();
}

CellList RotatorMech::GetCellsForRotation(BoardCell* rotatorCell) const {
    // Clockwise from above. A corner is reached through the side neighbour before it.
    BoardCell *up = rotatorCell->UpCell, *right = rotatorCell->RightCell;
    BoardCell *down = rotatorCell->DownCell, *left = rotatorCell->LeftCell;
    // Without a right neighbour the lower right corner is left out too, even where the down
    // neighbour touches it.
    CellList ring{up,   up ? up->RightCell : nullptr,    right, right ? right->DownCell : nullptr,
                  down, down ? down->LeftCell : nullptr, left,  left ? left->UpCell : nullptr};
    std::erase_if(ring, [this](BoardCell* cell) { return !cell || !TestCellIsEligibleForRotation(cell); });
    return ring;
}

// The cell must hold a tile or an element. An empty one is skipped, also one that an earlier
// rotator has emptied in the same rest.
bool RotatorMech::TestCellIsEligibleForRotation(BoardCell* cell) const {
    return cell->IsEnabled() &&
           std::all_of(_rotatorAffectMechs.begin(), _rotatorAffectMechs.end(),
                       [cell](auto* mech) { return mech->AllowsCellRotation(cell); }) &&
           (cell->fixedTile || std::any_of(_rotatorContentMechs.begin(), _rotatorContentMechs.end(),
                                           [cell](auto* mech) { return mech->HasElementForRotation(cell); }));
}

}  // namespace match3
