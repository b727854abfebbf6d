#include "match3/mechs/turn/TurnLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct TurnBlock {
    int count = 0;
    FIELDS(count)
    void Import(TurnLevelMech& data, const BlockArea&) const { data.TurnCount = count; }
};
}  // namespace

std::vector<BlockVersion> TurnBlocks() { return {{1, BlockImporterOf<TurnBlock, TurnLevelMech>::Create}}; }

}  // namespace match3
