/*
 * Spends one use on a cell, signals the booster action at once and lets the strong hit land after
 * a delay.
 */
#include "match3/mechs/boost/WhipBoost.h"

#include "match3/core/MechApi.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"

namespace match3 {

static constexpr int WHIP_HIT_DELAY = 717;

bool WhipBoost::TestCellIsValidForApply(const GridCell& pos) const {
    BoardCell* cell = api->GetBoardCell(pos);
    return cell && api->HitMech->WillMakeChangesOnCellHit(cell, &StrongHit);
}

bool WhipBoost::TryApply(const GridCell& pos) {
    BoardCell* cell = api->GetBoardCell(pos);
    // The cell is checked first, so a position without a cell costs no use.
    if (!cell || !TryRecordUse(pos)) return false;
    SignalBoostAction();
    api->ScheduleActionWithInstability(WHIP_HIT_DELAY, [this, cell] { api->HitMech->HitCell(cell, &StrongHit); });
    return true;
}

}  // namespace match3
