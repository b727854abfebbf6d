/*
 * Turns a plain tile into a line, with the cell locked during the change.
 */
#include "match3/mechs/boost/LineTransformerBoost.h"

#include "match3/core/BoardCell.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/line/LineMech.h"

namespace match3 {

bool LineTransformerBoost::TestCellIsValidForApply(const GridCell& pos) const {
    const BoardCell* cell = api->GetBoardCell(pos);
    // A missing, disabled or empty cell gives a null tile here, and so a refusal.
    Tile* tile = cell && cell->IsEnabled() ? cell->fixedTile : nullptr;
    return tile && tile->ParentMech->Id() == MechId::SIMPLE_TILE && api->AllowsTileTransformation(tile, MechId::LINE);
}

bool LineTransformerBoost::TryApply(const GridCell& pos) {
    BoardCell* cell = api->GetBoardCell(pos);
    // The validity test goes first, so that a refused target is not counted as a use. It also
    // rules out a null cell for the lines below.
    if (!TestCellIsValidForApply(pos) || !TryRecordUse(pos)) return false;
    SignalBoostAction();
    api->AddCellLockWithInstability(cell);
    api->LineMech->TransformTileAtCell(cell, api->LineMech->ChooseOrient(), true);
    api->RemoveCellLockWithInstability(cell);
    return true;
}

}  // namespace match3
