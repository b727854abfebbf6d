/*
 * Keeps the stopper marks in step with the links and the tiles, and passes each change of a mark
 * up through the source links. The schedule methods raise a flag on the cell and make sure that
 * one batch is pending. The batch walks the enabled cells twice: first it clears and sets marks,
 * then it tries to start moves, so a move is tried only after the marks of its batch are settled.
 */
#include "match3/mechs/gravity/Stoppers.h"

#include <algorithm>
#include <utility>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/mechs/gravity/GravityCell.h"
#include "match3/mechs/gravity/GravityMech.h"

namespace match3 {

static bool HasFreeSecondaryDest(const GravityCell* cell) {
    return std::any_of(cell->secondaryDestLinks.begin(), cell->secondaryDestLinks.end(),
                       [](const RouteLink* link) { return !link->destCell->isStopper; });
}

void Stoppers::TrySet(GravityCell* cell) {
    // Links may end in null, so null is accepted here. Stopping at a cell already marked also
    // keeps the recursion from climbing the same path twice.
    if (!cell || cell->isStopper || !cell->boardCell->fixedTile) return;
    const GravityCell* dest = cell->PrimaryDestCell();
    // In a full column the bottom cell has no way on and gets the mark; the cell above then has a
    // marked destination and, with no free diagonal, gets it too.
    if ((dest && !dest->isStopper) || HasFreeSecondaryDest(cell)) return;
    cell->isStopper = true;
    // With the straight way shut, the tile above may have a diagonal one, so a move is tried for
    // it.
    ScheduleTryStartMove(cell->PrimarySourceCell());
    TrySet(cell->PrimarySourceCell());
    for (const RouteLink* link : cell->secondarySourceLinks) TrySet(link->sourceCell);
}

void Stoppers::TryClear(GravityCell* cell) {
    const GravityCell* dest = cell->PrimaryDestCell();
    const bool isStuckStraight = cell->boardCell->fixedTile && (!dest || dest->isStopper);
    if (!isStuckStraight || HasFreeSecondaryDest(cell)) Clear(cell);
}

void Stoppers::Clear(GravityCell* cell) {
    if (!cell || !cell->isStopper) return;
    cell->isStopper = false;
    if (cell->boardCell->fixedTile) ScheduleTryStartMove(cell);
    // The climb ends on each path at the first cell that has no mark.
    Clear(cell->PrimarySourceCell());
    for (const RouteLink* link : cell->secondarySourceLinks) Clear(link->sourceCell);
}

void Stoppers::ScheduleTrySet(GravityCell* cell) { Schedule(&GravityCell::trySetStopperScheduled, cell); }
void Stoppers::ScheduleTryClear(GravityCell* cell) { Schedule(&GravityCell::tryClearStopperScheduled, cell); }
void Stoppers::ScheduleTryStartMove(GravityCell* cell) { Schedule(&GravityCell::tryStartMoveScheduled, cell); }

void Stoppers::Schedule(bool GravityCell::*request, GravityCell* cell) {
    if (!cell) return;
    cell->*request = true;
    if (std::exchange(_extraActionsScheduled, true)) return;
    _mech->api->ScheduleAction(1, [this] { PerformScheduledExtraActions(); });
}

// What the first walk asks for joins this batch, what the second one asks for opens a new one.
void Stoppers::PerformScheduledExtraActions() {
    for (BoardCell* boardCell : _mech->api->EnabledBoardCells()) {
        GravityCell* cell = boardCell->gravityCell;
        // Clearing goes first, so a cell with both requests whose tile is still stuck ends up
        // marked.
        if (std::exchange(cell->tryClearStopperScheduled, false)) TryClear(cell);
        if (std::exchange(cell->trySetStopperScheduled, false)) TrySet(cell);
    }
    _extraActionsScheduled = false;
    for (BoardCell* boardCell : _mech->api->EnabledBoardCells())
        if (std::exchange(boardCell->gravityCell->tryStartMoveScheduled, false))
            _mech->TryStartMoveProcessFromCell(boardCell->gravityCell);
}

}  // namespace match3
