/*
 * Puts a receiver picture on the cells that collect runes, and supplies the pictures for runes on
 * the board and in flight.
 */
#include "game/match3scene/mechs/rune/RuneMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

static RuneMechGfx& RuneGfx() { return *M3Gfx::Instance().mechs.rune; }

void RuneMechView::PerformLoad() {
    for (const match3::BoardCell* cell : Mech()->ReceiverCells()) {
        M3GfxImage& receiver = RuneGfx().GetReceiver(*Match3Scene::Instance()->boardLayers.cover);
        // A little below the middle of the cell: 0.65 of its height down, half its width across.
        receiver.MoveTo(BoardView::GetLocalPosition(cell->Pos(), 0.65f, 0.5f));
        _receiverViews.push_back(&receiver);
    }
}

void RuneMechView::PerformClear() {
    for (M3GfxImage* receiver : _receiverViews) receiver->Release();
    _receiverViews.clear();
}

// The tile is ignored, since runes all look the same.
M3GfxObject& RuneMechView::GetGoalFlyingGfxObjectForOwnTile(const match3::Tile*, engine::Object& parent) {
    return RuneGfx().GetGoalElement(parent);
}

M3GfxAnimation& RuneTileView::TakeElement() { return RuneGfx().GetElement(ContentDisplay()); }

}  // namespace game::match3scene
