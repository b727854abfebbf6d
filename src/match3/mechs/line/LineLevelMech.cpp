#include "match3/mechs/line/LineLevelMech.h"

#include "match3/core/LevelImporter.h"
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
    int GetMinRequiredVersion(int version) const { return tiles.empty() ? 0 : version; }
};

struct LineBlockV1 : LineBlock {
    LegacyGoalSwitch goal;
    FIELDS_AFTER(LineBlock, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(); }
    int GetMinRequiredVersion(int version) const {
        return goal.on == 0 ? LineBlock::GetMinRequiredVersion(version) : version;
    }
};

}  // namespace

std::vector<BlockVersion> LineBlocks() {
    return {{1, BlockImporterOf<LineBlockV1, LineLevelMech>::Create},
            {6, BlockImporterOf<LineBlock, LineLevelMech>::Create}};
}

}  // namespace match3
