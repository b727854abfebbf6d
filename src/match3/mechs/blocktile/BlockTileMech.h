/*
 * Describes the block tiles of a level and the mech that makes, counts and destroys them, in a
 * plain and an antiline kind. Board events reach Count with plus or minus one, while each kind
 * holds a balance for its tiles on the board. A generator takes a kind as its source, which is
 * enabled while its switch is on and its balance is below 1. The source does not build tiles
 * itself but calls CreateTile on the mech.
 */
#pragma once
#include <vector>

#include "match3/core/BaseMech.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/M3CountRelation.h"
#include "match3/core/Roles.h"
#include "match3/core/Tile.h"
#include "match3/mechs/generator/TileGenerationSource.h"

namespace match3 {

class BlockTileLevelMech : public BaseLevelMech {
public:
    struct Tile {
        GridCell Pos;
        bool IsAntiline;
    };
    struct Generation {
        bool Enabled = false;
        int MaxTilesOnBoard = 0;  // below 1: no limit
    };
    bool IsClassic = false;  // generators give block tiles by chance, beside their weights
    std::vector<Tile> Tiles;
    Generation PlainGeneration, AntilineGeneration;
};
std::vector<BlockVersion> BlockTileBlocks();

class BlockTile : public Tile {
public:
    bool isAntiline = false;  // stops the waves of lines
};

// Block tiles have no colour and never match. Any hit destroys them, also one from a match beside them.
class BlockTileMech : public BaseMech,
                      public IBoardTileListListenMech,
                      public ITileGenerationSourceProvideMech,
                      public IOwnTileHitReactMech,
                      public IWeakHitSenseMech,
                      public IBlockerMech,
                      public ILegacyTileGenerateMech,
                      public ILineHitWaveAffectMech,
                      public ITileProvideMech,
                      public IStateRecoverableMech {
public:
    Tile* CreateTile(bool isAntiline);

    void Load(BaseLevel* level) override;
    void OnBoardTileAdded(Tile* addedTile) override { Count(addedTile, 1); }
    void OnBoardTileRemoved(Tile* removedTile) override { Count(removedTile, -1); }
    // Sub id 2 gives the antiline kind at index 1, any other id the plain one at index 0. The
    // pointer leads into this mech, so it must not outlive the mech or be deleted.
    TileGenerationSource* GetTileGenerationSource(int variantSubId) override { return &_kinds[variantSubId == 2]; }
    void ReactOnOwnTileHit(Tile* tile, const Hit* hit, bool testMode, bool& hitCausedChanges,
                           bool& hitCausedNewCellHits) override;
    bool IsCellBlocked(const BoardCell*) override { return false; }
    int LegacyModeGenerationOrder() override { return 10; }
    Tile* TryGenerateTileInLegacyMode() override;
    bool StopsLineHitWaveAtCell(BoardCell* cell) override;
    std::unique_ptr<TileStateData> SaveTileState(Tile* tile) override;
    Tile* CreateTileFromState(const TileStateData& stateData) override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper&) override {}
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    class Kind final : public TileGenerationSource {
    public:
        Kind(BlockTileMech* mech, bool isAntiline) : _mech(mech), _isAntiline(isAntiline) {}
        // Worked out at each call, so a source can close while the board is full and open again
        // later. A ratio of exactly 1 already closes it.
        bool IsEnabled() const override { return enabled && onBoardTileCountBalance.NormalRatio() < 1; }
        Tile* GetTile() override { return _mech->CreateTile(_isAntiline); }

        bool enabled = false;
        M3CountRelation onBoardTileCountBalance;

    private:
        BlockTileMech* _mech;
        bool _isAntiline;
    };
    void Count(Tile* tile, int delta);

    // The order matters, as GetTileGenerationSource uses its antiline test as the index. Both
    // entries point back to this object, so in a copied mech they would still create tiles through
    // the old one.
    Kind _kinds[2]{{this, false}, {this, true}};
    bool _legacyGenerationEnabled = false;
};

}  // namespace match3
