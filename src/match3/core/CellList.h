/*
 * Names the list of cell pointers that match3 code shares.
 */
#pragma once
#include "match3/core/List.h"

namespace match3 {

class BoardCell;

using CellList = List<BoardCell*>;

}  // namespace match3
