/*
 * Turns the level file's block of plain tiles into level data, in one form with goals of its own
 * from version 1 and one without them from version 6.
 */
#include "match3/mechs/simpletile/SimpleTileLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {

struct SimpleTileBlock {
    std::vector<LevelTileEntry> tiles;
    std::vector<int> noTiles;
    FIELDS(tiles, noTiles)
    void Import(SimpleTileLevelMech& data, const BlockArea& area) const {
        for (const LevelTileEntry& tile : tiles) data.Tiles.push_back({area.Cell(tile.p), area.Color(tile.c)});
        data.NoTilePoses = area.Marks(noTiles);
    }
    // A block with nothing in it asks for version 0; with one tile and version 6 it asks for 6.
    int GetMinRequiredVersion(int version) const { return tiles.empty() && noTiles.empty() ? 0 : version; }
};

struct SimpleTileBlockV1 : SimpleTileBlock {
    struct Goal {
        int cnt = 0, clr = 0;
        FIELDS(cnt, clr)
    };
    std::vector<Goal> goals;
    FIELDS_AFTER(SimpleTileBlock, goals)
    std::vector<LegacyGoal> LegacyGoals() const {
        std::vector<LegacyGoal> all;
        for (const Goal& goal : goals) all.push_back({goal.cnt, goal.clr});
        return all;
    }
    // Goals alone also need the version: one goal, no tiles and version 1 give 1, not 0.
    int GetMinRequiredVersion(int version) const {
        return goals.empty() ? SimpleTileBlock::GetMinRequiredVersion(version) : version;
    }
};

}  // namespace

std::vector<BlockVersion> SimpleTileBlocks() {
    return {{1, BlockImporterOf<SimpleTileBlockV1, SimpleTileLevelMech>::Create},
            {6, BlockImporterOf<SimpleTileBlock, SimpleTileLevelMech>::Create}};
}

}  // namespace match3
