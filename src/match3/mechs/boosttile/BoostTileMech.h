#pragma once
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

// What the mechs of lines, bombs and colour bombs share: a strong hit on one of their tiles makes it blow.
class BoostTileMech : public BaseMech,
                      public IOwnTileHitReactMech,
                      public IMatchBonusTileCreateMech,
                      public IGoalProvideMech,
                      public ITileProvideMech,
                      public ITileKillListenMech,
                      public IMagicTimeBlowTileMech {
public:
    void TriggerTile(Tile* tile);  // has the tile blow now

    void ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                           bool& hitCausedNewCellHits) override;
    std::optional<float> GetRoundGoalProgress(int subId) override;
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override;
    void OnBeforeTileKill(Tile* tileToKill, bool isSilent) override;
    void TriggerTileForMagicTime(Tile* targetTile) override { TriggerTile(targetTile); }

protected:
    virtual bool AllowsTriggerTile(const Tile*) const { return true; }
    virtual void PerformBlow(Tile* originTile) = 0;
};

}  // namespace match3
