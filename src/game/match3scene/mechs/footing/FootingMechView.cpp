/*
 * Puts one pooled picture at each footing edge when the round loads and gives them all back when
 * it is cleared.
 */
#include "game/match3scene/mechs/footing/FootingMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

void FootingMechView::PerformLoad() {
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.bottomEffects;
    for (const match3::GridEdge& edge : Mech()->footingEdges()) {
        M3GfxImage& footing = M3Gfx::Instance().mechs.footing->GetElement(layer);
        // Placed from the edge's second cell with an offset of 0.5, which puts the picture off
        // that cell's centre.
        footing.MoveTo(BoardView::GetLocalPosition(edge.AdjCell2(), 0, 0.5f));
        _elements.push_back(&footing);
    }
}

void FootingMechView::PerformClear() {
    for (M3GfxImage* footing : _elements) footing->Release();
    _elements.clear();
}

}  // namespace game::match3scene
