/*
 * Carries the cat bombs' starting cells from the level block to CatBombMech::Load.
 */
#pragma once
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/Level.h"
#include "match3/core/M3.h"

namespace match3 {

class CatBombLevelMech : public BaseLevelMech {
public:
    std::vector<GridCell> CatBombPoses;
};

std::vector<BlockVersion> CatBombBlocks();

}  // namespace match3
