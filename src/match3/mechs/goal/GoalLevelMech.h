#pragma once
#include <memory>
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

// So many of one kind to collect or destroy, as the level file has it.
struct GoalOfLevel {
    int DestMechId;  // the mechanic that hears of the goal; only a goal for the goal mech decides the round
    int DestSubId;
    int SrcMechId;  // the mechanic whose things are counted
    int Count;
    int SubId;     // which kind of that mechanic's things; for plain tiles the colour
    bool AllMode;  // the goal asks for all things of this kind, however many there are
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
