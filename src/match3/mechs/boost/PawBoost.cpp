/*
 * Swaps the tiles of two cells, which need not be neighbours as far as TryMakeSwap is concerned,
 * and then has the board checked for matches.
 */
#include "match3/mechs/boost/PawBoost.h"

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/Roles.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"

namespace match3 {

void PawBoost::Load(MechApi* hub) {
    Boost::Load(hub);
    _affectMechs = api->GetMechsOfType<IPawBoostAffectMech>();
}

bool PawBoost::TestCellIsValidForSwap(const GridCell& pos) const {
    BoardCell* cell = api->GetBoardCell(pos);
    // Each condition shields the next from a null cell or an empty one. With no affecting mechs,
    // all_of is true and the swap is allowed.
    return cell && cell->fixedTile && api->NearbyPosActionMech->TestPosIsGoodForTrigger(cell, false) &&
           std::all_of(_affectMechs.begin(), _affectMechs.end(),
                       [cell](IPawBoostAffectMech* mech) { return mech->AllowsPawSwapWithCell(cell); });
}

bool PawBoost::TryMakeSwap(const GridCell& fromPos, const GridCell& toPos) {
    BoardCell *fromCell = api->GetBoardCell(fromPos), *toCell = api->GetBoardCell(toPos);
    if (!fromCell || !toCell || fromCell == toCell) return false;
    Tile *fromTile = fromCell->fixedTile, *toTile = toCell->fixedTile;
    // The use is recorded last, after the other refusals, and the tutorial is asked about the
    // target position alone.
    if (!fromTile || !toTile || !TryRecordUse(toPos)) return false;
    SignalBoostAction();
    api->AddCellLockWithInstability(fromCell);
    api->AddCellLockWithInstability(toCell);
    // Both tiles leave their cells before either is placed, since a cell has room for one fixed
    // tile.
    api->UnfixTileFromCell(fromTile, true);
    api->UnfixTileFromCell(toTile, true);
    api->FixTileInCell(fromTile, toCell, true);
    api->FixTileInCell(toTile, fromCell, true);
    api->MatchMech->ScheduleToCheckAndDestroyAnyMatchesOnBoard();
    api->RemoveCellLockWithInstability(fromCell);
    api->RemoveCellLockWithInstability(toCell);
    return true;
}

}  // namespace match3
