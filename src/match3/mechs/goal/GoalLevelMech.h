#pragma once
#include <memory>
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

// So many of one kind to collect or destroy, as the level file has it.
struct GoalOfLevel {
    int DestMechId;  // the goal mech: it decides the round; any other: it only counts
    int DestSubId;
    int SrcMechId;  // whose things are counted
    int Count;
    int SubId;     // which of them; for plain tiles the colour
    bool AllMode;  // all that there are
};

class GoalLevelMech : public BaseLevelMech {
public:
    std::vector<GoalOfLevel> Goals;
};

std::vector<BlockVersion> GoalBlocks();

// Levels without a block of goals have them in the blocks of what is counted.
std::unique_ptr<BlockImporter> CreateMissingGoalBlockImporter(
    const std::vector<std::unique_ptr<BlockImporter>>& blocks);

}  // namespace match3
