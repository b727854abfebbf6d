/*
 * Merges two bombs into one with a larger blow: the second is removed without blowing, and the
 * moved one is triggered in its place.
 */
#include "match3/mechs/combo/DoubleBombCombo.h"

#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/mechs/bomb/BombMech.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace match3 {

bool DoubleBombCombo::AcceptsTiles(const Tile* tile1, const Tile* tile2) const {
    return ArePair(tile1, tile2, MechId::BOMB, MechId::BOMB);
}

void DoubleBombCombo::Trigger(Tile* leadTile, Tile* otherTile) {
    api->PraiseMech->OnBoostPairComboActivate();
    // Set before the trigger, so that the coming blow uses it.
    static_cast<BombTile*>(leadTile)->blowRadius = 2;
    BoardCell* otherCell = otherTile->fixedCell;
    // Keeps the other cell locked from the kill until the remaining bomb has been triggered; the
    // cell is read beforehand, while the tile is still in it.
    api->AddCellLockWithInstability(otherCell);
    api->KillTile(otherTile, false, false);
    api->BombMech->TriggerTile(leadTile);
    api->RemoveCellLockWithInstability(otherCell);
}

}  // namespace match3
