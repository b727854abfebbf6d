#pragma once
#include <optional>
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/StartBoostId.h"

namespace match3 {

class StartBoostLevelMech : public BaseLevelMech {
public:
    struct BoostSpawnAllowanceMark {  // marks a cell for one start boost
        StartBoostId BoostId;
        GridCell Pos;
    };
    // What the player takes along: put in before the round loads.
    std::vector<StartBoostId> BoostIds;
    std::optional<StartBoostId> ExtraBoostId;

    std::vector<GridCell> BoostSpawnProhibitedPoses;
    std::vector<BoostSpawnAllowanceMark> BoostSpawnAllowanceMarks;
};

std::vector<BlockVersion> StartBoostBlocks();

}  // namespace match3
