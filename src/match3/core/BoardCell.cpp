/*
 * Walks from a cell to its neighbours over the links that the board has set.
 */
#include "match3/core/BoardCell.h"

namespace match3 {

BoardCell* BoardCell::GetAdjCell(GridDir dir) const {
    if (dir == GridDir::RIGHT) return RightCell;
    if (dir == GridDir::DOWN) return DownCell;
    if (dir == GridDir::LEFT) return LeftCell;
    if (dir == GridDir::UP) return UpCell;
    return const_cast<BoardCell*>(this);
}

std::array<BoardCell*, 8> BoardCell::EnumerateAroundCells() const {
    // Diagonals have no links of their own and are reached through the upper or lower cell, which
    // works across disabled cells too.
    return {LeftCell,
            RightCell,
            UpCell,
            DownCell,
            UpCell ? UpCell->LeftCell : nullptr,
            UpCell ? UpCell->RightCell : nullptr,
            DownCell ? DownCell->LeftCell : nullptr,
            DownCell ? DownCell->RightCell : nullptr};
}

}  // namespace match3
