/*
 * Reads the cat bombs' cells from their level block into CatBombLevelMech.
 */
#include "match3/mechs/catbomb/CatBombLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct CatBombBlock {
    std::vector<int> bombs;
    FIELDS(bombs)
    void Import(CatBombLevelMech& data, const BlockArea& area) const { data.CatBombPoses = area.Cells(bombs); }
    // A block without bombs asks for version 0, so it makes no demand of its own.
    int GetMinRequiredVersion(int version) const { return bombs.empty() ? 0 : version; }
};
}  // namespace

std::vector<BlockVersion> CatBombBlocks() { return {{1, BlockImporterOf<CatBombBlock, CatBombLevelMech>::Create}}; }

}  // namespace match3
