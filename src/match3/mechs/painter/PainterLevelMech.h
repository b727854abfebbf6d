#pragma once
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class PainterLevelMech : public BaseLevelMech {
public:
    // Marked cells: tiles there that have one colour in the file get one new colour together.
    std::vector<GridCell> ColorGroupMarkedCells;
};

std::vector<BlockVersion> PainterBlocks();

}  // namespace match3
