#include "match3/mechs/boost/BoostLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct BoostBlock {
    void Fields(JsonFields&) {}
    void Import(BoostLevelMech&, const BlockArea&) const {}
};
}  // namespace

std::vector<BlockVersion> BoostBlocks() {
    return {{1, BlockImporterOf<BoostBlock, BoostLevelMech>::Create},
            {9, BlockImporterOf<BoostBlock, BoostLevelMech>::Create}};
}

}  // namespace match3
