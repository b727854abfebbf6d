#pragma once
#include "match3/core/Grid.h"

namespace game::match3scene {

// Lights run from a cell along its row or column to both sides, and off the board.
void PlayLineSweeps(const match3::GridCell& cell, match3::GridOrient orient, bool isWide = false);

}  // namespace game::match3scene
