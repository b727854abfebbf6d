/*
 * Turns the coin blocks of a level file into the start cells in CoinLevelMech, with one block
 * layout, known since version 1.
 */
#include "match3/mechs/coin/CoinLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct CoinBlock {
    std::vector<int> coins;
    FIELDS(coins)
    void Import(CoinLevelMech& data, const BlockArea& area) const { data.CoinPoses = area.Cells(coins); }
    // A block without coins asks for no version, so it doesn't raise the version that the level
    // needs.
    int GetMinRequiredVersion(int version) const { return coins.empty() ? 0 : version; }
};
}  // namespace

std::vector<BlockVersion> CoinBlocks() { return {{1, BlockImporterOf<CoinBlock, CoinLevelMech>::Create}}; }

}  // namespace match3
