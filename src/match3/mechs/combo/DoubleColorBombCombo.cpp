/*
 * Clears the whole board: both colour bombs are killed without their usual blow, and the enabled
 * cells are hit one by one, outwards from the second bomb. The board stays locked from the trigger
 * to the last hit.
 */
#include "match3/mechs/combo/DoubleColorBombCombo.h"

#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/combo/RingOrder.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace match3 {

static constexpr int TRIGGER_TIME = 300;
static constexpr int BLOW_TIME = 1250;
static constexpr int BLOW_TILES_DELAY = 5;

bool DoubleColorBombCombo::AcceptsTiles(const Tile* tile1, const Tile* tile2) const {
    return ArePair(tile1, tile2, MechId::COLOR_BOMB, MechId::COLOR_BOMB);
}

void DoubleColorBombCombo::BeforeTriggered(Tile* fromTile, Tile* toTile, std::function<void()> activate) {
    if (listener) listener->MoveColorBombForDoubleColorBombCombo(fromTile, toTile);
    // The callback leads to Trigger, so the bombs have 300 ms to move together before they are
    // killed.
    api->ScheduleAction(TRIGGER_TIME, std::move(activate));
}

void DoubleColorBombCombo::Trigger(Tile* leadTile, Tile* otherTile) {
    api->PraiseMech->OnBoostPairComboActivate();
    BoardCell *center = otherTile->fixedCell, *leadCell = leadTile->fixedCell;
    api->AddCellsLockWithInstability(api->EnabledBoardCells());
    // A second lock on this cell besides the one for the whole board; each has its own release at
    // the end.
    api->AddCellLockWithInstability(leadCell);
    api->KillTile(leadTile, false, false);
    api->ColorBombMech->OnBeforeTileKill(otherTile, false);  // counts it: the view doesn't show this kill
    api->KillTile(otherTile, true, false);

    // A copy, because it is sorted.
    CellList cells(api->EnabledBoardCells());
    SortInRings(cells, center);
    int delay = BLOW_TIME;
    for (BoardCell* cell : cells) {
        api->ScheduleAction(delay, [this, cell] { api->HitMech->HitCell(cell, &SilencingHit); });
        delay += BLOW_TILES_DELAY;
    }
    // The loop leaves the delay one step too far. With 81 cells the hits run from 1250 to 1650 ms
    // and the delay ends at 1655, so the locks go at 1650.
    api->ScheduleAction(delay - BLOW_TILES_DELAY, [this, leadCell] {
        api->RemoveCellsLockWithInstability(api->EnabledBoardCells());
        api->RemoveCellLockWithInstability(leadCell);
    });
}

}  // namespace match3
