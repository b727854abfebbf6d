#pragma once
#include <vector>

namespace match3 {

class BoardCell;

using CellList = std::vector<BoardCell*>;

}  // namespace match3
