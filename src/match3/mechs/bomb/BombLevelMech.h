/*
 * Holds the bombs that a level starts with, by cell and colour.
 */
#pragma once
#include <vector>

#include "match3/mechs/simpletile/SimpleTileLevelMech.h"

namespace match3 {

class BombLevelMech : public BaseLevelMech {
public:
    std::vector<LevelTile> Tiles;
};

std::vector<BlockVersion> BombBlocks();

}  // namespace match3
