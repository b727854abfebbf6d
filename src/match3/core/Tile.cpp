/*
 * Carries out a tile's changes and its way back to the pool, and copies its basic state for undo.
 * Move and ChangeColor store the value before telling the listener, which gets no argument and has
 * to read the tile.
 */
#include "match3/core/Tile.h"

#include <fmt/core.h>

#include "match3/core/BoardCell.h"
#include "match3/core/M3.h"
#include "match3/core/M3Math.h"
#include "match3/core/MechApi.h"

namespace match3 {

void Tile::Move(const GridPoint& pos) {
    Pos = pos;
    if (positionListener) positionListener->OnTilePositionChanged();
}

void Tile::ChangeColor(int newColorId) {
    ColorId = newColorId;
    if (colorListener) colorListener->OnTileColorChanged();
}

// Clear wipes the pool and the api, so both are read first. A null pool means the tile is already
// back, and a second release throws.
void Tile::Release() {
    BaseM3Pool* pool = _parentPool;
    MechApi* api = _api;
    if (!pool) throw M3Exception("api", "tile already released!");
    Clear();
    api->ReleaseTile(this, pool);
}

void Tile::Clear() {  // Pos stays: whoever heard of the tile's end may ask where it was
    // Runs first, while the subclass can still read the tile's common fields.
    PerformClear();
    Id = ColorId = 0;
    isColorType = hasColor = isOnBoard = false;
    ParentMech = nullptr;
    fixedCell = nullptr;
    positionListener = nullptr;
    colorListener = nullptr;
    _parentPool = nullptr;
    _api = nullptr;
}

GridCell Tile::NearestGridCell() const { return {M3Math::Round(Pos.row), M3Math::Round(Pos.col)}; }

std::string Tile::ToString() const {
    const char* color = !isColorType ? "noColor" : !hasColor ? "undefColor" : M3::FindColorById(ColorId)->Name;
    return fmt::format("(id{},{},{:.3f},{:.3f})", Id, color, Pos.row, Pos.col);
}

TileStateData::TileStateData(const Tile& tile) : isOnBoard(tile.isOnBoard), colorId(tile.ColorId), pos(tile.Pos) {
    // Kept as a position, not a pointer, and looked up again on restore; a moving tile leaves it
    // unset.
    if (tile.fixedCell) fixedCellPos = tile.fixedCell->Pos();
}

// Goes through ChangeColor and Move so that listeners hear of the restored values.
void TileStateData::WriteToTile(Tile* tile, MechApi* api) const {
    tile->isOnBoard = isOnBoard;
    tile->ChangeColor(colorId);
    tile->Move(pos);
    tile->fixedCell = fixedCellPos ? api->GetBoardCell(*fixedCellPos) : nullptr;
}

std::string TileVariant::ToString() const { return fmt::format("{}.{}", M3::FindMechById(ParentMechId)->Name, SubId); }

}  // namespace match3
