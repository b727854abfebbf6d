#pragma once
#include <optional>
#include <vector>

#include "base/Json.h"
#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

// A tile that the level file places; without a colour the painter gives it one.
struct LevelTile {
    GridCell Pos;
    std::optional<int> ColorId;
};

// The same as the blocks of plain tiles, lines and bombs have it.
struct LevelTileEntry {
    int p = 0;  // the cell
    int c = 0;  // the colour, from 1
    int o = 0;  // of a line: its orientation
    FIELDS(p, c, o)
};

class SimpleTileLevelMech : public BaseLevelMech {
public:
    std::vector<LevelTile> Tiles;
    std::vector<GridCell> NoTilePoses;  // empty at the start
};

std::vector<BlockVersion> SimpleTileBlocks();

}  // namespace match3
