/*
 * Counts the use at once but strikes later, through a wave of LineMech over the cell's row and
 * column.
 */
#include "match3/mechs/boost/MaulBoost.h"

#include "match3/core/MechApi.h"
#include "match3/mechs/line/LineMech.h"

namespace match3 {

static constexpr int MAUL_HIT_DELAY = 667;
static constexpr int MAUL_HIT_WAVE_DELAY = 100;

// Being on the board is enough; a cell without a tile can be aimed at too.
bool MaulBoost::TestCellIsValidForApply(const GridCell& pos) const { return api->GetBoardCell(pos) != nullptr; }

bool MaulBoost::TryApply(const GridCell& pos) {
    BoardCell* cell = api->GetBoardCell(pos);
    if (!cell || !TryRecordUse(pos)) return false;
    SignalBoostAction();
    api->ScheduleActionWithInstability(MAUL_HIT_DELAY, [this, cell] { MakeHit(cell); });
    return true;
}

void MaulBoost::MakeHit(BoardCell* fromCell) {
    // The cells are gathered when the blow lands, not when the booster is used.
    CellList targetCells = api->LineMech->GetCrossCells(fromCell);
    api->AddCellsLockWithInstability(targetCells);
    api->LineMech->StartHitWave(fromCell, std::move(targetCells), MAUL_HIT_WAVE_DELAY);
}

}  // namespace match3
