/*
 * Reads the bombs of a level file and turns their cell and colour values into the tiles of
 * BombLevelMech.
 */
#include "match3/mechs/bomb/BombLevelMech.h"

#include "match3/mechs/boosttile/BoostTileBlock.h"

namespace match3 {

namespace {

struct BombBlock {
    std::vector<LevelTileEntry> tiles;
    FIELDS(tiles)
    void Import(BombLevelMech& data, const BlockArea& area) const {
        for (const LevelTileEntry& tile : tiles) data.Tiles.push_back({area.Cell(tile.p), area.Color(tile.c)});
    }
    // A block without bombs asks for version 0, so it does not demand its own version.
    int GetMinRequiredVersion(int version) const { return tiles.empty() ? 0 : version; }
};

}  // namespace

std::vector<BlockVersion> BombBlocks() {
    return {{1, BlockImporterOf<BoostTileBlockV1<BombBlock>, BombLevelMech>::Create},
            {6, BlockImporterOf<BombBlock, BombLevelMech>::Create}};
}

}  // namespace match3
