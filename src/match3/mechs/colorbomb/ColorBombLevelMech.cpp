/*
 * Reads the colour bombs of a level file into the set of start cells in ColorBombLevelMech.
 */
#include "match3/mechs/colorbomb/ColorBombLevelMech.h"

#include "match3/mechs/boosttile/BoostTileBlock.h"

namespace match3 {

namespace {

struct ColorBombBlock {
    std::vector<int> tiles;
    FIELDS(tiles)
    void Import(ColorBombLevelMech& data, const BlockArea& area) const {
        for (const GridCell& cell : area.Cells(tiles)) data.TilePoses.insert(cell);
    }
    int GetMinRequiredVersion(int version) const { return tiles.empty() ? 0 : version; }
};

}  // namespace

std::vector<BlockVersion> ColorBombBlocks() {
    // From version 6 on the block is read directly; version 1 goes through the BoostTileBlockV1
    // wrapper. Both fill the same level data.
    return {{1, BlockImporterOf<BoostTileBlockV1<ColorBombBlock>, ColorBombLevelMech>::Create},
            {6, BlockImporterOf<ColorBombBlock, ColorBombLevelMech>::Create}};
}

}  // namespace match3
