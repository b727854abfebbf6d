/*
 * Ties the board mech to the views of its tiles and converts grid directions and layers to the
 * scene. It listens between Load and Clear, except while a turn is being reverted.
 */
#include "game/match3scene/board/BoardView.h"

#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

engine::Vec2 BoardView::GetVectorFromDir(match3::GridDir dir) {
    if (!dir.IsMain()) return {};
    // Rows count downwards but the scene's y grows upwards: deltaRow 1 becomes (0, -1).
    return {static_cast<float>(dir.vector().deltaCol), -static_cast<float>(dir.vector().deltaRow)};
}

void BoardView::TransferToLayer(engine::Object& object, engine::Object& layer) {
    object.SetParent(layer, true);
    const engine::Vec3 position = object.transform.Position();
    // Depth from the old layer isn't carried over.
    object.transform.SetPosition({position.x, position.y, 0});
}

void BoardView::TransferToTileLayer(engine::Object& object) {
    TransferToLayer(object, *Match3Scene::Instance()->boardLayers.tile);
}

void BoardView::TransferToExplosionLayer(engine::Object& object) {
    TransferToLayer(object, *Match3Scene::Instance()->boardLayers.explosion);
}

void BoardView::Load() {
    _tilesView.Load();
    _boardMech = Match3Scene::Instance()->LevelRound()->FindMech<match3::BoardMech>();
    _boardMech->listener = this;
}

void BoardView::Clear() {
    if (_boardMech) _boardMech->listener = nullptr;
    _boardMech = nullptr;
    _tilesView.Clear();
}

void BoardView::OnRevertTurnIsAboutToApply() {
    // While the turn is reverted the mech's reports are muted; the tile views are brought up to
    // date in OnRevertTurnApplied, before listening resumes.
    _boardMech->listener = nullptr;
    _tilesView.OnRevertTurnIsAboutToApply();
}

void BoardView::OnRevertTurnApplied() {
    _tilesView.OnRevertTurnApplied();
    _boardMech->listener = this;
}

void BoardView::OnBoardTileAdded(match3::Tile* tile) {
    // The view comes first, so subscribers can already find it.
    _tilesView.AddTileView(tile);
    TileAddedOnBoard(tile);
}

}  // namespace game::match3scene
