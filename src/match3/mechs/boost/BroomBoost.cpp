/*
 * Plans a whole sweep at the moment the booster is used. TryApply locks the sandy cells,
 * ScheduleSweeps splits them into patches around a moving centre, and ScheduleSweep sets the times
 * at which the broom moves and the sand goes. The locks and the broom last until the end time that
 * ScheduleSweeps returns.
 */
#include "match3/mechs/boost/BroomBoost.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/Roles.h"

namespace match3 {

static constexpr int SWEEP_TIME = 600;  // from the broom's arrival to the end of the sand under it
// Sand goes at most 600 + 400 = 1000 after its sweep starts, so 1100 keeps the locks on until the
// last of it is gone.
static constexpr int LAST_SWEEP_TIME = 1100;
static constexpr int PATCH_RADIUS = 2;

void BroomBoost::Load(MechApi* hub) {
    Boost::Load(hub);
    _sandMech = api->FindMech<ISandMech>();
    isEnabled = _sandMech != nullptr;
    if (_sandMech) _sand += _sandMech->ChangeDestroyedElementsCount().Add([this] { DispatchNeedCheckBoostCanUse(); });
}

// isEnabled is tested first because _sandMech is null in a level without sand.
bool BroomBoost::CanUseBoost() const { return isEnabled && _sandMech->HasStuffForBroom(); }

bool BroomBoost::TryApply() {
    if (!CanUseBoost() || !TryRecordUse()) return false;
    api->AddInstability();
    CellList sandCells(_sandMech->sandCells());
    // A fixed order makes the sweep repeatable: it decides which of two equally near cells becomes
    // the centre and which random delay a cell draws.
    std::sort(sandCells.begin(), sandCells.end(),
              [](const BoardCell* a, const BoardCell* b) { return GridCell::CompareByRowCol(a->Pos(), b->Pos()) < 0; });
    api->AddCellsLockWithInstability(sandCells);
    const int endTime = ScheduleSweeps(sandCells);
    api->ScheduleActionWithInstability(
        endTime, [this, cells = std::move(sandCells)] { api->RemoveCellsLockWithInstability(cells); });
    api->ScheduleAction(endTime, [this] {
        if (listener) listener->KillBroom();
    });
    _sandMech->DisableGrowth();
    SignalBoostAction();
    api->RemoveInstability();
    return true;
}

template <class Distance>
static BoardCell* FindNearest(const CellList& cells, Distance distance) {
    auto nearest = std::ranges::min_element(cells, {}, distance);
    return nearest == cells.end() ? nullptr : *nearest;
}

// The broom starts near the top right corner. What lies around it goes, then it moves on to the nearest sand left.
// Returns the time at which it leaves.
int BroomBoost::ScheduleSweeps(CellList sandCells) {
    const GridCell corner(0, api->BoardArea().RightCol() - 1);
    BoardCell* center = FindNearest(
        sandCells, [&corner](const BoardCell* cell) { return (cell->Pos() - corner).EuclideanMagnitude(); });
    if (listener) listener->ShowBroom(center);
    int delay = 0;
    while (center) {
        // Captures the centre by value, so the next one is still measured from the old. The centre
        // has distance 0 and always falls into its own patch, so the rest shrinks and the loop
        // ends.
        auto distance = [center](const BoardCell* cell) { return (cell->Pos() - center->Pos()).ChessboardMagnitude(); };
        CellList patch, rest;
        for (BoardCell* cell : sandCells) (distance(cell) <= PATCH_RADIUS ? patch : rest).push_back(cell);
        ScheduleSweep(patch, center, delay);
        center = FindNearest(rest, distance);
        sandCells = std::move(rest);
        // Three patches start at 0, 600 and 1200, and the broom leaves at 1200 + 1100 = 2300.
        // Without sand the loop is skipped and the result is 0.
        delay += center ? SWEEP_TIME : LAST_SWEEP_TIME;
    }
    return delay;
}

void BroomBoost::ScheduleSweep(const CellList& patch, BoardCell* center, int delay) {
    api->ScheduleAction(delay, [this, center] {
        if (listener) listener->MoveBroom(center);
    });
    for (BoardCell* cell : patch) {
        const int extraDelay = api->Random().GetInt(100, 400);  // drawn for the centre too
        api->ScheduleActionWithInstability(delay + SWEEP_TIME + (cell == center ? 0 : extraDelay),
                                           [this, cell] { _sandMech->RemoveSandFromCell(cell); });
    }
}

}  // namespace match3
