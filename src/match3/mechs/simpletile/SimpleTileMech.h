#pragma once
#include <optional>
#include <vector>

#include "base/Ordered.h"
#include "match3/core/BaseMech.h"
#include "match3/core/CellList.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/generator/TileGenerationSource.h"

namespace match3 {

class SimpleTile : public Tile {};

// The plain coloured tiles: puts those of the level on the board and fills the other cells, lets them die when they are
// struck, and counts them for the goals of their colour.
class SimpleTileMech : public BaseMech,
                       public IOwnTileHitReactMech,
                       public ITileGenerationSourceProvideMech,
                       public ITileGoalProvideMech,
                       public ITileProvideMech,
                       public IStartBoostSpawnAffectMech,
                       public ITileKillListenMech {
public:
    SimpleTileMech();

    Tile* CreateTile(bool hasColor, int colorId);  // not yet on the board; the painter colours those that have none

    void Load(BaseLevel* level) override;
    int TryPostLoad(BaseLevel* level) override;
    void ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                           bool& hitCausedNewCellHits) override;
    TileGenerationSource* GetTileGenerationSource(int variantSubId) override;
    std::optional<float> GetRoundGoalProgress(int subId) override;
    bool TestTileIsGoalTarget(const Tile* tile) override;
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override;
    Tile* CreateTileFromState(const TileStateData& stateData) override { return CreateTile(true, stateData.colorId); }
    bool AllowsStartBoostSpawnAtCell(BoardCell* cell, bool extraSpawnMode) override;
    void OnBeforeTileKill(Tile* tileToKill, bool isSilent) override;

private:
    class GenerationSource final : public TileGenerationSource {
    public:
        GenerationSource() = default;
        GenerationSource(SimpleTileMech* mech, int colorId) : _mech(mech), _colorId(colorId) {}
        bool IsEnabled() const override { return true; }
        Tile* GetTile() override { return _mech->CreateTile(true, _colorId); }

    private:
        SimpleTileMech* _mech = nullptr;
        int _colorId = 0;
    };
    OrderedMap<int, GenerationSource> _tileGenerationSources;  // a source of tiles for each colour
    std::vector<GridCell> _noTilePoses;
};

}  // namespace match3
