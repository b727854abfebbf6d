/*
 * Helps combos to tell by mech id which tile is which, whatever the order of the move.
 */
#include "match3/mechs/combo/Combo.h"

#include "match3/core/BaseMech.h"
#include "match3/core/Tile.h"

namespace match3 {

bool Combo::ArePair(const Tile* tile1, const Tile* tile2, int mechId1, int mechId2) {
    const int id1 = tile1->ParentMech->Id(), id2 = tile2->ParentMech->Id();
    // With the same id given twice, both tiles have to be of that mech.
    return (id1 == mechId1 && id2 == mechId2) || (id1 == mechId2 && id2 == mechId1);
}

Tile* Combo::TileOfMech(int mechId, Tile* tile1, Tile* tile2) {
    // The second tile is returned unchecked, and may be null, so callers must know that one of the
    // two fits.
    return tile1 && tile1->ParentMech->Id() == mechId ? tile1 : tile2;
}

}  // namespace match3
