#include "match3/mechs/colorbomb/ColorBombLevelMech.h"

#include "match3/core/LevelImporter.h"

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

struct ColorBombBlockV1 : ColorBombBlock {
    LegacyGoalSwitch goal;
    FIELDS_AFTER(ColorBombBlock, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(); }
    int GetMinRequiredVersion(int version) const {
        return goal.on == 0 ? ColorBombBlock::GetMinRequiredVersion(version) : version;
    }
};

}  // namespace

std::vector<BlockVersion> ColorBombBlocks() {
    return {{1, BlockImporterOf<ColorBombBlockV1, ColorBombLevelMech>::Create},
            {6, BlockImporterOf<ColorBombBlock, ColorBombLevelMech>::Create}};
}

}  // namespace match3
