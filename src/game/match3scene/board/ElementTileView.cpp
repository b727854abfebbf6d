/*
 * Shows a tile through one borrowed animation, which rests between clips and is detached for its
 * last one, so that it outlasts the view.
 */
#include "game/match3scene/board/ElementTileView.h"

#include <utility>

#include "game/match3scene/board/BoardView.h"

namespace game::match3scene {

void ElementTileView::PerformLoad() {
    _mainAnim = &TakeElement();
    if (BirthState() && BoardView::Instance()->IsLoaded())
        PlayAndRest(BirthState());
    else
        Rest();
}

void ElementTileView::PerformClear() {
    if (_mainAnim) std::exchange(_mainAnim, nullptr)->Release();
}

void ElementTileView::PlayAndRest(const char* state, float delay) {
    _mainAnim->PlayOnce(
        state, [this](M3GfxAnimation&) { Rest(); }, 1, 0, delay);
}

void ElementTileView::PlayOff(const std::string& state, float delay) {
    if (!_mainAnim) return;
    // With the member null, the PerformClear that follows finds nothing to release, and the clip
    // can play to its end.
    M3GfxAnimation& element = *std::exchange(_mainAnim, nullptr);
    BoardView::TransferToTileLayer(element.Display());
    element.PlayOnceAndRelease(state, 1, 0, delay);
}

void ElementTileView::PlayOnForRevertTurnBoost(float delay) {
    // Holds the start of the clip during the delay; otherwise the resting pose would show until
    // then.
    _mainAnim->GotoAndStop("on");
    PlayAndRest("on", delay);
}

}  // namespace game::match3scene
