/*
 * Keeps a numbered bubble on the view of each tile for which the mechanic has a level. Bubbles are
 * made at loading, when such a tile is added to the board, and after a turn was taken back. The
 * map from tile to animation finds them again when a level changes or a bubble bursts. Taking back
 * a turn first empties the map and then fills it anew from the mechanic's levels.
 */
#include "game/match3scene/mechs/bubble/BubbleMechView.h"

#include <utility>

#include "engine/draw/Renderer.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {
namespace {

BubbleMechGfx& BubbleGfx() { return *M3Gfx::Instance().mechs.bubble; }

void ShowLevel(M3GfxAnimation& bubble, int level) {
    bubble.Display().GetInChildren<engine::TextRenderer>()->SetText(std::to_string(level));
}

void ShowIdle(M3GfxAnimation& bubble) { bubble.PlayLoop("idle", 1, true); }

}  // namespace

void BubbleMechView::PerformLoad() {
    Mech()->listener = this;
    for (const auto& [tile, level] : Mech()->BubbleLevelsByTile()) ShowIdle(CreateBubbleOnTile(tile, level));
    // Tiles that come later can have a bubble too; one without a level is passed over.
    _newTiles = BoardView::Instance()->TileAddedOnBoard.Add([this](match3::Tile* tile) {
        const auto& levels = Mech()->BubbleLevelsByTile();
        if (auto found = levels.find(tile); found != levels.end()) ShowIdle(CreateBubbleOnTile(tile, found->second));
    });
}

void BubbleMechView::PerformClear() {
    Mech()->listener = nullptr;
    _newTiles = nullptr;
    // The map is empty before the first release, and the loop holds the old entries until it ends.
    for (auto& [tile, bubble] : std::exchange(_bubbles, {})) bubble->Release();
}

M3GfxAnimation& BubbleMechView::CreateBubbleOnTile(const match3::Tile* tile, int level) {
    M3GfxAnimation& bubble = BubbleGfx().GetElement(TilesView::Instance()->GetTileViewByModel(tile)->ContentDisplay());
    ShowLevel(bubble, level);
    // There is one entry for a tile, so an earlier bubble must have left the map before a new one
    // is made.
    _bubbles[tile] = &bubble;
    return bubble;
}

void BubbleMechView::OnBubbleLevelChanged(match3::Tile* parentTile, int bubbleLevel) {
    ShowLevel(*_bubbles.at(parentTile), bubbleLevel);
}

void BubbleMechView::OnBubbleDestroyed(match3::Tile* parentTile) {
    // The goal is null in a round that does not ask for bubbles, and a completed one is not
    // animated again.
    const match3::Goal* goal = Mech()->api->GoalMech->FindRoundGoal(Mech(), 0);
    if (goal && !goal->IsComplete()) ILevelHud::Instance()->AnimateCondition(*goal);
    const match3::GridCell cell = parentTile->NearestGridCell();
    M3GfxAnimation& bubble = *_bubbles.at(parentTile);
    // The entry goes before the last clip, which releases the bubble by itself; if it stayed,
    // PerformClear would release the bubble again.
    _bubbles.erase(parentTile);
    BoardView::TransferToExplosionLayer(bubble.Display());
    bubble.MoveTo(BoardView::GetCenterPosition(cell));
    bubble.PlayOnceAndRelease("destroy");
    PlayEffect(cell, BubbleGfx().GetExplotion(*Match3Scene::Instance()->boardLayers.explosion));
}

// They go and come with their tiles.
void BubbleMechView::OnRevertTurnIsAboutToApply() {
    for (auto& [tile, bubble] : std::exchange(_bubbles, {})) {
        // Moved away from the tile's view, so that the bubble can wait for its ring's delay and
        // fade after the view has gone.
        BoardView::TransferToLayer(bubble->Display(), *Match3Scene::Instance()->boardLayers.tile2);
        bubble->PlayOnceAndRelease("off", 1, 0, TilesView::Instance()->DelayOfRing(tile->NearestGridCell()));
    }
}

void BubbleMechView::OnRevertTurnApplied() {
    for (const auto& [tile, level] : Mech()->BubbleLevelsByTile()) {
        M3GfxAnimation& bubble = CreateBubbleOnTile(tile, level);
        // The bubble is put into "on" at once, because the clip itself starts only after the
        // ring's delay and 0.2 s more: a delay of 0.3 s makes it 0.5 s. ShowIdle takes over when
        // the clip ends.
        bubble.GotoAndStop("on");
        bubble.PlayOnce("on", ShowIdle, 1, 0, TilesView::Instance()->DelayOfRing(tile->NearestGridCell()) + 0.2f);
    }
}

}  // namespace game::match3scene
