#pragma once
#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/Math.h"
#include "game/match3scene/board/TilesView.h"
#include "match3/mechs/board/BoardMech.h"

namespace game::match3scene {

// Where things of the grid stand in the scene, and what the board mech tells. The top left corner of cell (0, 0) is the
// origin of the scene and of every board layer.
class BoardView final : public match3::IBoardMechListener {
public:
    static constexpr float CELL_SIZE = 1.12f;
    static constexpr float CELL_HALF_SIZE = CELL_SIZE / 2;

    static BoardView* Instance() { return InstanceOf<BoardView>::Current(); }

    // A cell, a node or a tile's point, and offsets in cells.
    static engine::Vec3 GetLocalPosition(const match3::GridPoint& point, float deltaRow = 0, float deltaCol = 0,
                                         float z = 0) {
        return {(point.col + deltaCol) * CELL_SIZE, -(point.row + deltaRow) * CELL_SIZE, z};
    }
    static engine::Vec3 GetCenterPosition(const match3::GridPoint& tilePoint) {
        return GetLocalPosition(tilePoint, 0.5f, 0.5f);
    }
    // The direction as a vector of the scene, one cell long; (0, 0) for diagonals.
    static engine::Vec2 GetVectorFromDir(match3::GridDir dir);

    // To another layer, at the same place of the screen.
    static void TransferToLayer(engine::Object& object, engine::Object& layer);
    static void TransferToTileLayer(engine::Object& object);
    static void TransferToExplosionLayer(engine::Object& object);

    Event<match3::Tile*> TileAddedOnBoard;

    const match3::GridRect& BoardArea() const { return _boardMech->Area(); }
    bool IsLoaded() const { return _boardMech; }
    void Load();
    void Clear();
    void OnRevertTurnIsAboutToApply();
    void OnRevertTurnApplied();

private:
    void OnBoardTileAdded(match3::Tile* tile) override;
    void OnBoardTileRemoved(match3::Tile* tile, bool isSilent) override { _tilesView.RemoveTileView(tile, isSilent); }

    InstanceOf<BoardView> _instance{this};
    match3::BoardMech* _boardMech = nullptr;
    TilesView _tilesView;
};

}  // namespace game::match3scene
