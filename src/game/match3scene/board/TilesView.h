#pragma once
#include <vector>

#include "base/InstanceOf.h"
#include "base/Ordered.h"
#include "game/match3scene/board/TileViewFactory.h"

namespace match3 {
class BoardMech;
}

namespace game::match3scene {

// A mech view that may show how a tile leaves the board, in place of the tile's own blow.
class ITileDestroyingMechView {
public:
    virtual int ViewDestroyOrder() const = 0;  // the view with the lowest order is asked first
    virtual bool TryShowDestroyTile(match3::Tile* tile) = 0;

protected:
    ~ITileDestroyingMechView() = default;
};

// Has a view for each tile on the board.
class TilesView {
public:
    static TilesView* Instance() { return InstanceOf<TilesView>::Current(); }

    void Load();
    void Clear();
    TileView& AddTileView(match3::Tile* tile);
    void RemoveTileView(match3::Tile* tile, bool isSilent);
    TileView* GetTileViewByModel(const match3::Tile* tile) const;  // the tile's view; null if it has none

    // An undo: the tiles go out, and those of the restored board come, in a ring that spreads from the middle.
    void OnRevertTurnIsAboutToApply();
    void OnRevertTurnApplied();

    // When the ring reaches a cell, for all that comes and goes with the tiles.
    float DelayOfRing(const match3::GridCell& cell) const;

private:
    InstanceOf<TilesView> _instance{this};
    match3::BoardMech* _boardMech = nullptr;
    OrderedMap<const match3::Tile*, TileView*> _tileViewsByModel;
    std::vector<ITileDestroyingMechView*> _destroyingViews;
    TileViewFactory _tileViewFactory;
};

}  // namespace game::match3scene
