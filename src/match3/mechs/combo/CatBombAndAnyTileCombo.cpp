#include "match3/mechs/combo/CatBombAndAnyTileCombo.h"

#include "match3/core/BaseMech.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/catbomb/CatBombMech.h"

namespace match3 {

bool CatBombAndAnyTileCombo::AcceptsTiles(const Tile* tile1, const Tile* tile2) const {
    return tile1->ParentMech->Id() == MechId::CAT_BOMB || tile2->ParentMech->Id() == MechId::CAT_BOMB;
}

// The other tile stands beside the cat bomb and takes a hit like its neighbours.
void CatBombAndAnyTileCombo::Trigger(Tile* leadTile, Tile* otherTile) {
    api->CatBombMech->TriggerCatBombBlow(TileOfMech(MechId::CAT_BOMB, leadTile, otherTile));
}

}  // namespace match3
