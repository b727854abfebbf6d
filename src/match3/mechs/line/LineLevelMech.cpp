/*
 * Reads the lines of a level block into LineLevelMech::Tiles, turning the block's positions and
 * colours into the board's through the area.
 */
#include "match3/mechs/line/LineLevelMech.h"

#include "match3/mechs/boosttile/BoostTileBlock.h"
#include "match3/mechs/simpletile/SimpleTileLevelMech.h"

namespace match3 {

namespace {

struct LineBlock {
    std::vector<LevelTileEntry> tiles;
    FIELDS(tiles)
    void Import(LineLevelMech& data, const BlockArea& area) const {
        for (const LevelTileEntry& tile : tiles)
            data.Tiles.push_back({area.Cell(tile.p), area.Color(tile.c), GridOrient::FromId(tile.o)});
    }
    // An empty block answers 0 whatever version it is asked about, so it sets no minimum.
    int GetMinRequiredVersion(int version) const { return tiles.empty() ? 0 : version; }
};

}  // namespace

std::vector<BlockVersion> LineBlocks() {
    return {{1, BlockImporterOf<BoostTileBlockV1<LineBlock>, LineLevelMech>::Create},
            {6, BlockImporterOf<LineBlock, LineLevelMech>::Create}};
}

}  // namespace match3
