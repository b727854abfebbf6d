/*
 * Reads the cells that a level forbids to start boosts or marks for one of them, turning the
 * block's mark numbers into grid positions for StartBoostLevelMech.
 */
#include "match3/mechs/startboost/StartBoostLevelMech.h"

#include "match3/core/LevelImporter.h"

namespace match3 {

namespace {
struct StartBoostBlock {
    struct Mark {
        int id = 0, p = 0;
        FIELDS(id, p)
    };
    std::vector<int> prohibitedCells;
    std::vector<Mark> allowanceMarks;
    FIELDS(prohibitedCells, allowanceMarks)
    void Import(StartBoostLevelMech& data, const BlockArea& area) const {
        data.BoostSpawnProhibitedPoses = area.Marks(prohibitedCells);
        for (const Mark& mark : allowanceMarks)
            data.BoostSpawnAllowanceMarks.push_back({static_cast<StartBoostId>(mark.id), area.Mark(mark.p)});
    }
    // A block with both lists empty asks for version 0; a single entry in either list demands the
    // version passed in.
    int GetMinRequiredVersion(int version) const {
        return prohibitedCells.empty() && allowanceMarks.empty() ? 0 : version;
    }
};
}  // namespace

std::vector<BlockVersion> StartBoostBlocks() {
    return {{5, BlockImporterOf<StartBoostBlock, StartBoostLevelMech>::Create}};
}

}  // namespace match3
