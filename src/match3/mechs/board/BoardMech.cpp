/*
 * Builds the grid of cells from the level and keeps the list of tiles on it. Load must run once
 * before the rest, since lookups, placing and saved states lean on the cell lists it fills. The
 * listener hears of AddTile and RemoveTile, but not of tiles placed by LoadTileInCell or restored
 * by LoadState.
 */
#include "match3/mechs/board/BoardMech.h"

#include <algorithm>

#include "match3/core/M3Exception.h"
#include "match3/core/Tile.h"
#include "match3/mechs/board/BoardLevelMech.h"

namespace match3 {

void BoardMech::Load(BaseLevel* level) {
    _area = level->BoardMech->Area;
    // A deque leaves its elements in place when it grows at the end, so these pointers stay valid;
    // in a vector they could dangle.
    for (const GridCell& pos : _area.Cells()) _cells.push_back(&_ownCells.emplace_back(pos));
    // This needs a second pass, because GetCell indexes _cells and the right and lower neighbours
    // would not be there yet. Border cells get null on the sides outside the area.
    for (BoardCell* cell : _cells) {
        cell->LeftCell = GetCell(cell->Pos().LeftCell());
        cell->RightCell = GetCell(cell->Pos().RightCell());
        cell->UpCell = GetCell(cell->Pos().UpCell());
        cell->DownCell = GetCell(cell->Pos().DownCell());
    }
    for (const GridCell& pos : level->BoardMech->EnabledCells) {
        BoardCell* cell = GetCell(pos);
        if (cell->IsEnabled()) continue;  // listed twice
        cell->ChangeIsEnabled(true);
        _enabledCells.push_back(cell);
    }
}

void BoardMech::Dispose() { _tiles.clear(); }  // the hub releases them

BoardCell* BoardMech::GetCell(const GridCell& pos) const {
    return _area.HasCell(pos) ? _cells[static_cast<size_t>(_area.IndexOfCell(pos))] : nullptr;
}

void BoardMech::PutOnBoard(Tile* tile) {
    if (tile->isOnBoard) throw M3Exception(this, "tile is already on board!");
    _tiles.push_back(tile);
    tile->isOnBoard = true;
}

void BoardMech::LoadTileInCell(Tile* tile, const GridCell& pos) {
    BoardCell* cell = GetCell(pos);
    // Checked before anything changes, so a refused tile leaves the board and the cell as they
    // were.
    if (!cell || !cell->IsEnabled() || cell->fixedTile)  // level files are downloaded
        throw M3Exception(this, "no room for a tile in cell " + pos.ToString());
    PutOnBoard(tile);
    tile->fixedCell = cell;
    cell->fixedTile = tile;
    tile->Move(pos);
}

void BoardMech::AddTile(Tile* tile) {
    PutOnBoard(tile);
    if (listener) listener->OnBoardTileAdded(tile);
}

void BoardMech::RemoveTile(Tile* tile, bool isSilent) {
    if (!tile->isOnBoard) throw M3Exception(this, "tile is not on board!");
    _tiles.erase(std::find(_tiles.begin(), _tiles.end(), tile));
    tile->isOnBoard = false;
    if (listener) listener->OnBoardTileRemoved(tile, isSilent);
}

struct BoardMech::StateData : MechState {
    List<int> tileIds;
    List<int> fixedTileIds;  // of the enabled cells
};

std::unique_ptr<MechState> BoardMech::SaveState(ISaveStateHelper& helper) {
    auto state = std::make_unique<StateData>();
    for (Tile* tile : _tiles) state->tileIds.push_back(helper.SaveTileRef(tile));
    // Empty cells are saved too, which keeps the ids in step with _enabledCells: the third id
    // belongs to the third enabled cell.
    for (BoardCell* cell : _enabledCells) state->fixedTileIds.push_back(helper.SaveTileRef(cell->fixedTile));
    return state;
}

void BoardMech::ClearState(IClearStateHelper& helper) {
    for (Tile* tile : _tiles) helper.ClearTileRef(tile);
    _tiles.clear();
    for (BoardCell* cell : _enabledCells) {
        helper.ClearTileRef(cell->fixedTile);
        cell->fixedTile = nullptr;
    }
}

void BoardMech::LoadState(const MechState& state, ILoadStateHelper& helper) {
    const auto& saved = static_cast<const StateData&>(state);
    // This appends, so ClearState must have emptied the list before.
    for (int id : saved.tileIds) _tiles.push_back(helper.LoadTileRef(id));
    for (size_t i = 0; i < _enabledCells.size(); ++i)
        _enabledCells[i]->fixedTile = helper.LoadTileRef(saved.fixedTileIds[i]);
}

}  // namespace match3
