/*
 * Accepts the booster blocks of level files without passing anything from them to the level.
 */
#include "match3/mechs/boost/BoostLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct BoostBlock {
    void Fields(JsonFields&) {}
    void Import(BoostLevelMech&, const BlockArea&) const {}
};

struct BoostBlockV1 : BoostBlock {
    std::vector<int> boosts;  // without effect: every level has all of them
    // A list with entries still makes the block ask for its own version, while an empty one asks
    // for 0.
    FIELDS(boosts)
    int GetMinRequiredVersion(int version) const { return boosts.empty() ? 0 : version; }
};
}  // namespace

std::vector<BlockVersion> BoostBlocks() {
    return {{1, BlockImporterOf<BoostBlockV1, BoostLevelMech>::Create},
            {9, BlockImporterOf<BoostBlock, BoostLevelMech>::Create}};
}

}  // namespace match3
