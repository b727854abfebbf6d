#pragma once
#include <array>
#include <string>

#include "match3/core/Grid.h"

namespace match3 {

class Tile;
struct GravityCell;

// A cell of the board's area. Disabled ones exist and are linked too, but hold no tile.
class BoardCell {
public:
    explicit BoardCell(const GridCell& pos) : _pos(pos) {}

    const GridCell& Pos() const { return _pos; }
    bool IsEnabled() const { return _isEnabled; }
    void ChangeIsEnabled(bool isEnabled) { _isEnabled = isEnabled; }

    // Null at the board's edge.
    BoardCell *LeftCell = nullptr, *RightCell = nullptr, *UpCell = nullptr, *DownCell = nullptr;
    BoardCell* GetAdjCell(GridDir dir) const;  // the neighbour in a main direction; for any other this cell itself
    std::array<BoardCell*, 4> EnumerateAdjCells() const { return {LeftCell, RightCell, UpCell, DownCell}; }
    // Left, right, up, down, then up left, up right, down left, down right; null beyond the board's edge.
    std::array<BoardCell*, 8> EnumerateAroundCells() const;

    Tile* fixedTile = nullptr;  // the tile that rests in this cell
    GravityCell* gravityCell = nullptr;

    // Kept by the hub: how many processes forbid fixing a tile here, or moving one in or out.
    int tileFixLockCount = 0;
    int tileMovingLockCount = 0;

    static int CompareByRowCol(const BoardCell* a, const BoardCell* b) {
        return GridCell::CompareByRowCol(a->_pos, b->_pos);
    }
    std::string ToString() const { return _pos.ToString(); }

private:
    GridCell _pos;
    bool _isEnabled = false;
};

}  // namespace match3
