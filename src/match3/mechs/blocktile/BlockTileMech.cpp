/*
 * Runs the block tiles, which come in two kinds, plain and antiline. The level block is imported
 * into BlockTileLevelMech, from which Load takes the generation settings and the first tiles. The
 * flag isAntiline doubles as the index into _kinds, 0 for plain and 1 for antiline, in loading,
 * counting and undo alike. For undo, tiles and counts are saved apart: CreateTileFromState makes a
 * tile without counting it, and LoadState brings the counts back.
 */
#include "match3/mechs/blocktile/BlockTileMech.h"

#include "match3/core/BoardCell.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/M3Pool.h"
#include "match3/core/MechApi.h"
#include "match3/core/MechApiStateData.h"
#include "match3/mechs/score/ScoreMech.h"

namespace match3 {

namespace {

// The block as written in the level: p is a place within the block's area, which area.Cell turns
// into a board cell. The int flags count as set just at 1; a 2 reads as off.
struct BlockTileBlock {
    struct TileEntry {
        int p = 0, a = 0;
        FIELDS(p, a)
    };
    struct Generation {
        int on = 0, maxOnBoard = 0;
        FIELDS(on, maxOnBoard)
    };
    int ver = 0;
    std::vector<TileEntry> tiles;
    Generation gen, genAl;
    FIELDS(ver, tiles, gen, genAl)
    void Import(BlockTileLevelMech& data, const BlockArea& area) const {
        data.IsClassic = ver == 1;
        for (const TileEntry& tile : tiles) data.Tiles.push_back({area.Cell(tile.p), tile.a == 1});
        data.PlainGeneration = {gen.on == 1, gen.maxOnBoard};
        data.AntilineGeneration = {genAl.on == 1, genAl.maxOnBoard};
    }
};

struct BlockTileStateData : TileStateData {
    explicit BlockTileStateData(const BlockTile& tile) : TileStateData(tile), isAntiline(tile.isAntiline) {}
    bool isAntiline;
};

}  // namespace

std::vector<BlockVersion> BlockTileBlocks() {
    return {{1, BlockImporterOf<BlockTileBlock, BlockTileLevelMech>::Create}};
}

Tile* BlockTileMech::CreateTile(bool isAntiline) {
    static M3Pool<BlockTile> pool(10);
    auto* tile = api->CreateTile<BlockTile>(this, &pool, false, false, 0);
    // Set on each creation, because a tile from the pool may still carry the kind of its last use.
    tile->isAntiline = isAntiline;
    return tile;
}

void BlockTileMech::Load(BaseLevel* level) {
    const auto* data = level->GetMech<BlockTileLevelMech>();
    _legacyGenerationEnabled = data->IsClassic;
    for (bool isAntiline : {false, true}) {
        const auto& generation = isAntiline ? data->AntilineGeneration : data->PlainGeneration;
        _kinds[isAntiline].enabled = generation.Enabled;
        _kinds[isAntiline].onBoardTileCountBalance.LoadLimit(generation.MaxTilesOnBoard);
    }
    for (const auto& entry : data->Tiles) {
        Tile* tile = CreateTile(entry.IsAntiline);
        api->LoadTileInCell(tile, entry.Pos);
        Count(tile, 1);
    }
}

// Tiles of other mechs, and null, fail the cast and are ignored.
void BlockTileMech::Count(Tile* tile, int delta) {
    if (auto* block = dynamic_cast<BlockTile*>(tile))
        _kinds[block->isAntiline].onBoardTileCountBalance.Increment(delta);
}

void BlockTileMech::ReactOnOwnTileHit(Tile* tile, const Hit*, bool testMode, bool& hitCausedChanges,
                                      bool& hitCausedNewCellHits) {
    hitCausedChanges = true;
    hitCausedNewCellHits = false;
    // The answers are set before this return, so a test learns the same as a real hit.
    if (testMode) return;
    api->ScoreMech->IncrementNoGoalCount();
    // Must precede KillTile, since a released tile has lost its fixedCell. A moving tile has no
    // cell to lock.
    if (tile->fixedCell) api->AddTemporaryCellLockWithInstability(tile->fixedCell, M3::DEFAULT_TILE_BLOW_TIME);
    api->KillTile(tile, false);
}

Tile* BlockTileMech::TryGenerateTileInLegacyMode() {
    constexpr float Probability = 0.2f;
    if (!_legacyGenerationEnabled) return nullptr;
    // Plain draws first and antiline only if that fails: with both on, the chances are 0.2 and 0.8
    // * 0.2 = 0.16, leaving 0.64 for no tile.
    for (bool isAntiline : {false, true})  // only a kind that is on draws
        if (_kinds[isAntiline].enabled && api->Random().GetBool(Probability)) return CreateTile(isAntiline);
    return nullptr;
}

bool BlockTileMech::StopsLineHitWaveAtCell(BoardCell* cell) {
    // An empty cell gives a null block and lets the wave pass, as does a plain one.
    auto* block = dynamic_cast<BlockTile*>(cell->fixedTile);
    return block && block->isAntiline && api->AllowsActivityAtCell(cell);
}

std::unique_ptr<TileStateData> BlockTileMech::SaveTileState(Tile* tile) {
    // The cast to a reference throws on a tile of another class instead of saving a wrong state.
    return std::make_unique<BlockTileStateData>(dynamic_cast<BlockTile&>(*tile));
}
Tile* BlockTileMech::CreateTileFromState(const TileStateData& stateData) {
    return CreateTile(dynamic_cast<const BlockTileStateData&>(stateData).isAntiline);
}

struct BlockTileMech::StateData : MechState {
    CountRelationStateData onBoardTileCountBalances[2];
};

std::unique_ptr<MechState> BlockTileMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    for (int i : {0, 1})
        state->onBoardTileCountBalances[i] = helper.SaveCountRelation(_kinds[i].onBoardTileCountBalance);
    return state;
}
void BlockTileMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    // Unchecked cast: the state must come from this mech's own SaveState.
    auto& saved = static_cast<const StateData&>(state).onBoardTileCountBalances;
    for (int i : {0, 1}) helper.LoadCountRelation(_kinds[i].onBoardTileCountBalance, saved[i]);
}

}  // namespace match3
