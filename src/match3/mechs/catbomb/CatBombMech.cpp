/*
 * Places cat bombs and blows them up. A strong hit or magic time leads to TriggerCatBombBlow,
 * which locks the target cells, kills the bomb and hands the cells to LineMech as a hit wave. The
 * listener and the score hear of it afterwards.
 */
#include "match3/mechs/catbomb/CatBombMech.h"

#include "match3/core/BoardCell.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/catbomb/CatBombLevelMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

namespace {
class CatBombTile : public Tile {};
}  // namespace

static constexpr int CAT_BOMB_HIT_WAVE_DELAY = 250;

void CatBombMech::Load(BaseLevel* level) {
    for (const GridCell& pos : level->GetMech<CatBombLevelMech>()->CatBombPoses) api->LoadTileInCell(CreateTile(), pos);
}

Tile* CatBombMech::CreateTile() {
    // Static, so all instances of the mech share one pool.
    static M3Pool<CatBombTile> pool(5);
    return api->CreateTile<CatBombTile>(this, &pool, false, false, 0);
}

std::unique_ptr<TileStateData> CatBombMech::SaveTileState(Tile* tile) { return std::make_unique<TileStateData>(*tile); }

bool CatBombMech::AllowsSnitchSpawn(BoardCell* toCell) {
    return !toCell->fixedTile || toCell->fixedTile->ParentMech != this;
}

void CatBombMech::ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                                    bool& hitCausedNewCellHits) {
    // With new hit effects suppressed even a strong hit does nothing, so the bomb stays, unlike
    // the tiles of BoostTileMech, which are then killed without a blow.
    hitCausedChanges = hitCausedNewCellHits = hit->type == Hit::Type::Strong && !hit->suppressNewHitEffects;
    if (hitCausedChanges && !testMode) TriggerCatBombBlow(tile);
}

void CatBombMech::TriggerCatBombBlow(Tile* catBombTile) {
    // Read before the kill, while the bomb still stands in its cell.
    BoardCell* fromCell = catBombTile->fixedCell;
    CellList targetCells = api->LineMech->GetWideCrossCells(fromCell);
    // The lock has to come before StartHitWave, because the list is moved away there.
    api->AddCellsLockWithInstability(targetCells);
    api->KillTile(catBombTile, false, false);
    api->LineMech->StartHitWave(fromCell, std::move(targetCells), CAT_BOMB_HIT_WAVE_DELAY);
    if (listener) listener->OnCatBombBlowTriggered(catBombTile);
    api->ScoreMech->IncrementCatBombCount();
}

}  // namespace match3
