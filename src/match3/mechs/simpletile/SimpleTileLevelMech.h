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

// Such a tile as level blocks have it: those of plain tiles, lines, bombs, owls and snitches.
struct LevelTileEntry {
    int p = 0;  // the cell's index
    int c = 0;  // the colour's id, from 1
    int o = 0;  // for a line the id of its orientation
    FIELDS(p, c, o)
};

class SimpleTileLevelMech : public BaseLevelMech {
public:
    std::vector<LevelTile> Tiles;
    std::vector<GridCell> NoTilePoses;  // cells that are empty at the start
};

std::vector<BlockVersion> SimpleTileBlocks();

}  // namespace match3
