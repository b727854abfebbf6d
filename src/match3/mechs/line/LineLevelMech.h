/*
 * Carries the line tiles a level begins with, from the block import to LineMech::Load.
 */
#pragma once
#include <optional>
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class LineLevelMech : public BaseLevelMech {
public:
    struct Tile {
        GridCell Pos;
        // Empty for a line without colour.
        std::optional<int> ColorId;
        GridOrient Orient;
    };
    std::vector<Tile> Tiles;
};

std::vector<BlockVersion> LineBlocks();

}  // namespace match3
