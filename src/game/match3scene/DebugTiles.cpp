/*
 * Turns a developer's wish for the board into an input action and hands it to the running round.
 * Replacing a tile goes through the same gate as any other action here, and false comes back when
 * it was refused or no tile was found.
 */
#include "game/match3scene/DebugTiles.h"

#include "engine/Random.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/core/BoardCell.h"
#include "match3/core/MechId.h"
#include "match3/core/Tile.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/input/InputActions.h"

namespace game::match3scene {

bool TryTriggerForDebug(std::shared_ptr<match3::BaseInputAction> action) {
    match3::LevelRound& round = *Match3Scene::Instance()->LevelRound();
    return !round.IsReplayPlaybackMode() && round.TryTriggerInputAction(std::move(action));
}

// A level in which nothing falls has no colours of its own.
static int AnyColor() {
    const auto& ofLevel = Match3Scene::Instance()->LevelRound()->MechApi()->GeneratorMech->generatableColorIds;
    const auto& colors = ofLevel.empty() ? match3::M3::ColorIds() : ofLevel;
    return colors[static_cast<size_t>(engine::random::Below(static_cast<int>(colors.size())))];
}

bool TryReplaceTileForDebug(const match3::GridCell& pos, int mechId, match3::GridOrient orient) {
    const match3::BoardCell* cell = LevelRoundView::Instance()->GetBoardCell(pos);
    const match3::Tile* tile = cell ? cell->fixedTile : nullptr;
    if (!tile) return false;
    int color = 0;
    // A colour bomb gets 0. Other kinds keep the old tile's colour, or get a random one if it had
    // none. The draw is made before the action is built, so the action carries its result.
    if (mechId != match3::MechId::COLOR_BOMB) color = tile->isColorType ? tile->ColorId : AnyColor();
    // Aimed at the cell that the tile itself names, which needn't be the one asked for.
    return TryTriggerForDebug(
        std::make_shared<match3::DbgReplaceTileAction>(tile->fixedCell->Pos(), mechId, color, orient));
}

}  // namespace game::match3scene
