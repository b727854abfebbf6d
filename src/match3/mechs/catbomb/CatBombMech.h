#pragma once
#include "match3/core/BaseMech.h"
#include "match3/core/Roles.h"

namespace match3 {

class ICatBombMechListener {
public:
    virtual ~ICatBombMechListener() = default;
    // The tile has been killed already: only its position may be read.
    virtual void OnCatBombBlowTriggered(Tile* catBombTile) = 0;
};

// Cat bombs strike the three rows and the three columns around them, out to the board's edges.
class CatBombMech : public BaseMech,
                    public ISnitchSpawnAffectMech,
                    public IOwnTileHitReactMech,
                    public ITileProvideMech,
                    public IMagicTimeBlowTileMech {
public:
    ICatBombMechListener* listener = nullptr;

    void Load(BaseLevel* level) override;

    Tile* CreateTile();
    void TriggerCatBombBlow(Tile* catBombTile);

    bool AllowsSnitchSpawn(BoardCell* toCell) override;
    void ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                           bool& hitCausedNewCellHits) override;
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override;
    Tile* CreateTileFromState(const TileStateData&) override { return CreateTile(); }
    Tile* CreateTileForMagicTime() override { return CreateTile(); }
    void TriggerTileForMagicTime(Tile* targetTile) override { TriggerCatBombBlow(targetTile); }
};

}  // namespace match3
