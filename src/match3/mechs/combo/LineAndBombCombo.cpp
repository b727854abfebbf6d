/*
 * Answers a swap of a line and a bomb with one hit wave over the wide cross around the lead tile's
 * cell.
 */
#include "match3/mechs/combo/LineAndBombCombo.h"

#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace match3 {

static constexpr int LINE_AND_BOMB_HIT_WAVE_DELAY = 250;

bool LineAndBombCombo::AcceptsTiles(const Tile* tile1, const Tile* tile2) const {
    return ArePair(tile1, tile2, MechId::LINE, MechId::BOMB);
}

void LineAndBombCombo::Trigger(Tile* leadTile, Tile* otherTile) {
    api->PraiseMech->OnBoostPairComboActivate();
    // Taken from the tile while it is still alive: the wave below needs the cell after both kills.
    BoardCell* fromCell = leadTile->fixedCell;
    CellList targetCells = api->LineMech->GetWideCrossCells(fromCell);
    // Locking comes before StartHitWave, which empties this list by taking it over.
    api->AddCellsLockWithInstability(targetCells);
    api->KillTile(leadTile, false, false);
    api->KillTile(otherTile, false, false);
    api->LineMech->StartHitWave(fromCell, std::move(targetCells), LINE_AND_BOMB_HIT_WAVE_DELAY);
}

}  // namespace match3
