/*
 * Hides the tiles made in advance and reveals them one by one, each under an effect in the cover
 * layer. It runs at load and again when extra boosts spawn.
 */
#include "game/match3scene/mechs/startboost/StartBoostMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

void StartBoostMechView::PerformLoad() {
    ListeningMechView::PerformLoad();
    PlayPreGeneratedTilesAppearanceEffects();
}

void StartBoostMechView::PerformClear() {
    // Waiting calls refer to tile views, so they are dropped before the rest is cleared.
    _appearance.Kill();
    ListeningMechView::PerformClear();
}

// The board doesn't move until all are there.
void StartBoostMechView::PlayPreGeneratedTilesAppearanceEffects() {
    _appearance = engine::Sequence();
    float time = 0.7f;
    for (const match3::Tile* tile : Mech()->preGeneratedTiles()) {
        TileView& view = *TilesView::Instance()->GetTileViewByModel(tile);
        view.HideDisplay();
        // The cell is copied now; the effect needs no tile when its turn comes.
        _appearance.InsertCall(time, [cell = tile->NearestGridCell()] {
            M3GfxAnimation& effect =
                M3Gfx::Instance().mechs.startBoost->GetElement(*Match3Scene::Instance()->boardLayers.cover);
            effect.MoveTo(BoardView::GetCenterPosition(cell));
            effect.PlayOnceAndRelease();
        });
        _appearance.InsertCall(time + 0.1f, [&view] { view.ShowDisplay(); });
        // The first effect plays at 0.7 s and its tile shows at 0.8 s; the second pair follows at
        // 0.9 s and 1.0 s.
        time += 0.2f;
    }
}

}  // namespace game::match3scene
