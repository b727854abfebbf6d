/*
 * Offers the touched cell to the board as an action and, only if that is accepted, shows the
 * change on the tile's view, plays a sound and finishes the boost. A refused touch returns before
 * any of this.
 */
#include "game/match3scene/mechs/boost/LineTransformerBoostController.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/line/LineMechView.h"

namespace game::match3scene {

void LineTransformerBoostController::OnTouched(const match3::GridCell& cell) {
    if (!TryApplyTo(cell, match3::InputActionId::LineTransformerBoost)) return;
    OnApplayBoost();
    const match3::Tile* line = LevelRoundView::Instance()->GetBoardCell(cell)->fixedTile;
    // The tile is read after the action was accepted. The cast is to a reference, so it throws
    // std::bad_cast if the tile's view is not a LineTileView.
    dynamic_cast<LineTileView&>(*TilesView::Instance()->GetTileViewByModel(line)).ShowTransform();
    Match3Scene::Instance()->PlayLevelClip("special_gem");
    Finish();
}

}  // namespace game::match3scene
