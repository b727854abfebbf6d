/*
 * Holds the cells where a level's coins start; the import fills them and CoinMech::Load reads
 * them.
 */
#pragma once
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class CoinLevelMech : public BaseLevelMech {
public:
    std::vector<GridCell> CoinPoses;
};

std::vector<BlockVersion> CoinBlocks();

}  // namespace match3
