#pragma once
#include <vector>

#include "match3/core/LevelImporter.h"

namespace match3 {

// The first version of the level blocks of lines, bombs and colour bombs: the present one, with the level's goal in it.
template <class Block>
struct BoostTileBlockV1 : Block {
    LegacyGoalSwitch goal;
    FIELDS_AFTER(Block, goal)
    std::vector<LegacyGoal> LegacyGoals() const { return goal.Goals(); }
    int GetMinRequiredVersion(int version) const {
        return goal.on == 0 ? Block::GetMinRequiredVersion(version) : version;
    }
};

}  // namespace match3
