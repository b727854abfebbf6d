#pragma once
#include <deque>

#include "match3/core/BaseMech.h"
#include "match3/core/BoardCell.h"
#include "match3/core/CellList.h"
#include "match3/core/GridRect.h"
#include "match3/core/Roles.h"

namespace match3 {

class IBoardMechListener {
public:
    virtual void OnBoardTileAdded(Tile* tile) = 0;
    // Called before the tile is released; it is in no cell any more.
    virtual void OnBoardTileRemoved(Tile* tile, bool isSilent) = 0;

protected:
    ~IBoardMechListener() = default;
};

// The cells of the level's area and the tiles on them. The hub alone changes them.
class BoardMech : public BaseMech, public IStateRecoverableMech {
public:
    IBoardMechListener* listener = nullptr;

    const GridRect& Area() const { return _area; }
    const List<Tile*>& tiles() const { return _tiles; }  // in the order in which the tiles came onto the board
    const CellList& cells() const { return _cells; }     // row by row, disabled ones too
    const CellList& enabledCells() const { return _enabledCells; }
    BoardCell* GetCell(const GridCell& pos) const;  // null outside the area

    void LoadTileInCell(Tile* tile, const GridCell& pos);
    void AddTile(Tile* tile);
    void RemoveTile(Tile* tile, bool isSilent);

    void Load(BaseLevel* level) override;
    void Dispose() override;
    std::unique_ptr<MechState> SaveState(ISaveStateHelper& helper) override;
    void ClearState(IClearStateHelper& helper) override;
    void LoadState(const MechState& state, ILoadStateHelper& helper) override;

private:
    struct StateData;
    void PutOnBoard(Tile* tile);

    GridRect _area;
    List<Tile*> _tiles;
    std::deque<BoardCell> _ownCells;
    CellList _cells, _enabledCells;
};

}  // namespace match3
