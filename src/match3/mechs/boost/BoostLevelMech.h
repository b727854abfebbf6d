#pragma once
#include <vector>

#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

// Levels may list boosters, without effect: every level allows them all.
class BoostLevelMech : public BaseLevelMech {};

std::vector<BlockVersion> BoostBlocks();

}  // namespace match3
