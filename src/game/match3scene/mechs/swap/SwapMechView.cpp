/*
 * Animates two tiles that change places, one passing over the other, with a SwapAnimation from the
 * pool for each running process. A swap lasts two parts of 0.15 s, in which the tiles change size
 * and return to it. A swap back ends with a push on both tiles. The view remembers animations by
 * the address of their process and releases them when it finishes or the view is cleared.
 */
#include "game/match3scene/mechs/swap/SwapMechView.h"

#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

using engine::Ease;

void SwapAnimation::LoadAndStart(const match3::SwapProcess& process, bool isBackSwap) {
    _sequence = engine::Sequence();
    // The first tile grows to 1.1 and passes above, while the second shrinks to 0.91 and passes
    // below.
    Animate(process.fromTile, process.fromCell, process.toCell, 1.1f, isBackSwap);
    Animate(process.toTile, process.toCell, process.fromCell, 0.91f, isBackSwap);
    if (!isBackSwap) return;
    const auto dir = match3::GridDir::FromTo(process.fromCell->Pos(), process.toCell->Pos());
    const float velocity = PulsatorSettings::Instance().swapBackVel;
    // Views are looked up again when the call runs, as a tile may have lost its view during the
    // motion. The push goes the way each tile was moving.
    _sequence.AppendCall([fromTile = process.fromTile, toTile = process.toTile, dir, velocity] {
        if (TileView* view = TilesView::Instance()->GetTileViewByModel(fromTile)) view->AddImpulse(dir, velocity);
        if (TileView* view = TilesView::Instance()->GetTileViewByModel(toTile))
            view->AddImpulse(dir.BackDir(), velocity);
    });
}

void SwapAnimation::Animate(const match3::Tile* tile, const match3::BoardCell* from, const match3::BoardCell* to,
                            float midScale, bool isBackSwap) {
    // A side without a tile, or a tile without a view, adds no motion; the other side still moves.
    TileView* view = tile ? TilesView::Instance()->GetTileViewByModel(tile) : nullptr;
    if (!view) return;
    engine::Object& display = view->Display();
    const engine::Vec3 start = BoardView::GetCenterPosition(from->Pos()), end = BoardView::GetCenterPosition(to->Pos());
    const bool isLifted = midScale > 1;
    if (isLifted) {  // over the other one
        display.SetParent(*Match3Scene::Instance()->boardLayers.tile2);
        display.transform.SetPosition(start);
    }
    if (isBackSwap) {
        // A single move of 0.3 s that speeds up to the end, so the push that follows carries its
        // speed on.
        _sequence.Insert(0, MoveTo(display, end, 2 * PART_TIME).SetEase(Ease::InQuad));
    } else {
        // Three quarters of the way in the first 0.15 s: from x = 0 to 100 the tile reaches 75,
        // then slows down over the last 25.
        _sequence.Insert(0, MoveTo(display, Lerp(start, end, 0.75f), PART_TIME).SetEase(Ease::InQuad));
        _sequence.Insert(PART_TIME, MoveTo(display, end, PART_TIME).SetEase(Ease::OutQuad));
    }
    _sequence.Insert(0, ScaleTo(display, {midScale, midScale, 1}, PART_TIME).SetEase(Ease::InQuad));
    _sequence.Insert(PART_TIME, ScaleTo(display, {1, 1, 1}, PART_TIME).SetEase(Ease::OutQuad));
    // Only the lifted tile changed its layer, so only it has to return, at 0.3 s when both parts
    // are over.
    if (isLifted)
        _sequence.InsertCall(2 * PART_TIME, While(view, [&display] { BoardView::TransferToTileLayer(display); }));
}

void SwapMechView::PerformClear() {
    Mech()->listener = nullptr;
    for (auto& [process, animation] : _animationsByProcess) animation->Release();
    _animationsByProcess.clear();
}

void SwapMechView::OnSwapProcessStarted(const match3::SwapProcess& process, bool isBackSwap) {
    SwapAnimation& animation = _animPool.GetInstance();
    _animationsByProcess[&process] = &animation;
    animation.LoadAndStart(process, isBackSwap);
    Match3Scene::Instance()->PlayLevelClip("gem_change_variant_1");
}

void SwapMechView::OnSwapProcessFinished(const match3::SwapProcess& process) {
    auto found = _animationsByProcess.find(&process);
    // Nothing to release if the process was never shown or the view has been cleared since.
    if (found == _animationsByProcess.end()) return;
    found->second->Release();
    _animationsByProcess.erase(&process);
}

}  // namespace game::match3scene
