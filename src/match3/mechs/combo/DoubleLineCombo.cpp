/*
 * Answers a swap of two lines with one hit wave over the cells that GetCrossCells gives for the
 * lead tile's cell.
 */
#include "match3/mechs/combo/DoubleLineCombo.h"

#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace match3 {

static constexpr int DOUBLE_LINE_HIT_WAVE_DELAY = 100;

bool DoubleLineCombo::AcceptsTiles(const Tile* tile1, const Tile* tile2) const {
    return ArePair(tile1, tile2, MechId::LINE, MechId::LINE);
}

void DoubleLineCombo::Trigger(Tile* leadTile, Tile* otherTile) {
    api->PraiseMech->OnBoostPairComboActivate();
    // Taken before the tile is killed, because the wave still starts from this cell afterwards.
    BoardCell* fromCell = leadTile->fixedCell;
    CellList targetCells = api->LineMech->GetCrossCells(fromCell);
    // The list must be used here, before StartHitWave takes it over by move.
    api->AddCellsLockWithInstability(targetCells);
    api->KillTile(leadTile, false, false);
    api->KillTile(otherTile, false, false);
    api->LineMech->StartHitWave(fromCell, std::move(targetCells), DOUBLE_LINE_HIT_WAVE_DELAY);
}

}  // namespace match3
