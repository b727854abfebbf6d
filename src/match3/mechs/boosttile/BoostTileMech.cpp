/*
 * Turns hits on booster tiles into blows or plain kills and counts the tiles as they die. A strong
 * hit leads to TriggerTile, which holds the board unstable while the derived mech's PerformBlow
 * runs. Goal and score are counted in OnBeforeTileKill.
 */
#include "match3/mechs/boosttile/BoostTileMech.h"

#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/element/ElementGoal.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

void BoostTileMech::TriggerTile(Tile* tile) {
    api->AddInstability();
    PerformBlow(tile);
    api->RemoveInstability();
}

void BoostTileMech::ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                                      bool& hitCausedNewCellHits) {
    // Both answers are set before the test mode return, so a test learns the outcome without
    // touching the tile.
    hitCausedChanges = hit->type == Hit::Type::Strong && AllowsTriggerTile(tile);
    // A strong hit with new effects suppressed still removes the tile, but without a blow.
    hitCausedNewCellHits = hitCausedChanges && !hit->suppressNewHitEffects;
    if (testMode || !hitCausedChanges) return;
    if (hitCausedNewCellHits)
        TriggerTile(tile);
    else
        api->KillTile(tile, false, false);
}

void BoostTileMech::OnBeforeTileKill(Tile* tileToKill, bool isSilent) {
    if (tileToKill->ParentMech != this || isSilent) return;
    api->GoalMech->TryIncrementGoalCountForTile(this, tileToKill, 0);
    api->ScoreMech->IncrementBoostTileCount(Id());
}

std::optional<float> BoostTileMech::GetRoundGoalProgress(int subId) { return ElementGoal(this).Progress(subId); }

std::unique_ptr<TileStateData> BoostTileMech::SaveTileState(Tile* tile) {
    return std::make_unique<TileStateData>(*tile);
}

}  // namespace match3
