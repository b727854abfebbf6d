/*
 * Makes the colour bomb take over the bomb's colour and blow twice, while the bomb itself is
 * removed without a blow of its own.
 */
#include "match3/mechs/combo/BombAndColorBombCombo.h"

#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/praise/PraiseMech.h"

namespace match3 {

bool BombAndColorBombCombo::AcceptsTiles(const Tile* tile1, const Tile* tile2) const {
    return ArePair(tile1, tile2, MechId::BOMB, MechId::COLOR_BOMB);
}

void BombAndColorBombCombo::Trigger(Tile* leadTile, Tile* otherTile) {
    api->PraiseMech->OnBoostPairComboActivate();
    auto* colorBomb = static_cast<ColorBombTile*>(TileOfMech(MechId::COLOR_BOMB, leadTile, otherTile));
    Tile* bomb = TileOfMech(MechId::BOMB, leadTile, otherTile);
    // The colour and the cell have to be read before the bomb is killed, and set before the colour
    // bomb is triggered.
    colorBomb->targetColorId = bomb->ColorId;
    colorBomb->needSecondaryBlow = true;
    colorBomb->lockedCell = bomb->fixedCell;
    // Not released here: the lock passes to ColorBombMech::PerformBlow, which drops it at the last
    // hit.
    api->AddCellLockWithInstability(colorBomb->lockedCell);
    if (listener) listener->BlowBombInBombAndColorBombCombo(bomb, this);
    api->KillTile(bomb, false, false);
    api->ColorBombMech->TriggerTile(colorBomb);
}

}  // namespace match3
