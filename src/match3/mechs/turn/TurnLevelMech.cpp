#include "match3/mechs/turn/TurnLevelMech.h"

#include <algorithm>

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
constexpr int Most = 1'000'000'000;  // leaves room for those that are bought

struct TurnBlock {
    int count = 0;
    FIELDS(count)
    void Import(TurnLevelMech& data, const BlockArea&) const { data.TurnCount = std::clamp(count, 0, Most); }
};
}  // namespace

std::vector<BlockVersion> TurnBlocks() { return {{1, BlockImporterOf<TurnBlock, TurnLevelMech>::Create}}; }

}  // namespace match3
