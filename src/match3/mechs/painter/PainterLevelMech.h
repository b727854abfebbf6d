#pragma once
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class PainterLevelMech : public BaseLevelMech {
public:
    std::vector<GridCell> ColorGroupMarkedCells;  // whose tiles get one colour a group
};

std::vector<BlockVersion> PainterBlocks();

}  // namespace match3
