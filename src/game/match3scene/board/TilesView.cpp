/*
 * Pairs the board's tiles with pooled views and manages how they come and go. Load builds the
 * pairs from the board and collects the mech views that can take over a tile's destruction. In an
 * undo, all pairs are dissolved before the board changes and built anew from the restored tiles.
 */
#include "game/match3scene/board/TilesView.h"

#include <algorithm>

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/round/LevelRoundView.h"
#include "match3/core/BaseMech.h"
#include "match3/core/Tile.h"
#include "match3/mechs/board/BoardMech.h"

namespace game::match3scene {

void TilesView::Load() {
    _boardMech = Match3Scene::Instance()->LevelRound()->FindMech<match3::BoardMech>();
    for (match3::Tile* tile : _boardMech->tiles()) AddTileView(tile);
    _destroyingViews = LevelRoundView::Instance()->GetMechViewsOfType<ITileDestroyingMechView>();
    // Stable, so that views of equal order are asked in the sequence in which they were found.
    std::ranges::stable_sort(_destroyingViews, {}, &ITileDestroyingMechView::ViewDestroyOrder);
}

void TilesView::Clear() {
    for (auto& [tile, view] : _tileViewsByModel) view->Release();
    _tileViewsByModel.clear();
    _destroyingViews.clear();
    _boardMech = nullptr;
}

TileView& TilesView::AddTileView(match3::Tile* tile) {
    TileView& view = _tileViewFactory.GetTileViewInstanceForMechId(tile->ParentMech->Id(),
                                                                   *Match3Scene::Instance()->boardLayers.tile);
    view.Load(tile);
    _tileViewsByModel[tile] = &view;
    return view;
}

TileView* TilesView::GetTileViewByModel(const match3::Tile* tile) const {
    auto found = _tileViewsByModel.find(tile);
    return found == _tileViewsByModel.end() ? nullptr : found->second;
}

void TilesView::RemoveTileView(match3::Tile* tile, bool isSilent) {
    TileView* view = GetTileViewByModel(tile);
    if (!view) throw std::logic_error("tile without a view: " + tile->ToString());
    // The search stops at the first view that takes the tile. If none does, or isSilent kept them
    // from being asked, the tile's own blow plays.
    const bool isShown = !isSilent && std::ranges::any_of(_destroyingViews, [tile](auto* other) {
        return other->TryShowDestroyTile(tile);
    });
    if (!isShown) view->ShowBlow();
    _tileViewsByModel.erase(tile);
    view->Release();
}

float TilesView::DelayOfRing(const match3::GridCell& cell) const {
    // A cell 3 columns and 4 rows from the centre is 5 away and gets 0.25 seconds.
    return (_boardMech->Area().CenterCell() - cell).EuclideanMagnitude() * 0.05f;
}

void TilesView::OnRevertTurnIsAboutToApply() {
    for (auto& [tile, view] : _tileViewsByModel) {
        view->PlayOffForRevertTurnBoost(DelayOfRing(tile->NearestGridCell()));
        // The view goes back at once, though its clip may not have begun; whatever plays on must
        // have been detached by then, as ElementTileView does.
        view->Release();
    }
    _tileViewsByModel.clear();
}

void TilesView::OnRevertTurnApplied() {
    // The extra 0.2 seconds let the old tile start to leave first: at distance 5 it starts at 0.25
    // and the new one at 0.45.
    for (match3::Tile* tile : _boardMech->tiles())
        AddTileView(tile).PlayOnForRevertTurnBoost(DelayOfRing(tile->NearestGridCell()) + 0.2f);
}

}  // namespace game::match3scene
