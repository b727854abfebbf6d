#pragma once
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

// The charged tiles, oldest first: one of them blows a second time whenever the board rests.
class SecondaryBlowMech : public BaseMech, public IStabilityReactMech, public ITileKillListenMech {
public:
    void Dispose() override { _chargedTiles.clear(); }

    void AddTile(Tile* tile) { _chargedTiles.push_back(tile); }

    int StabilityReactPriority() override { return 90; }
    void ReactOnStability() override;
    // One that dies before its second blow has none.
    void OnBeforeTileKill(Tile* tileToKill, bool) override { std::erase(_chargedTiles, tileToKill); }

private:
    List<Tile*> _chargedTiles;
};

}  // namespace match3
