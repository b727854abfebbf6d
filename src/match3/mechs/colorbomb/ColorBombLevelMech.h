/*
 * Holds the start cells of a level's colour bombs, as a set, so a cell listed twice gets one bomb.
 */
#pragma once
#include <vector>

#include "base/Ordered.h"
#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class ColorBombLevelMech : public BaseLevelMech {
public:
    OrderedSet<GridCell> TilePoses;
};

std::vector<BlockVersion> ColorBombBlocks();

}  // namespace match3
