/*
 * Hands the imported number of turns from the level block to TurnMech.
 */
#pragma once
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class TurnLevelMech : public BaseLevelMech {
public:
    int TurnCount = 0;
};

std::vector<BlockVersion> TurnBlocks();

}  // namespace match3
