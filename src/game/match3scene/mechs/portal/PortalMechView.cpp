/*
 * Places a looping mark at both ends of every portal when the level loads, and gives the marks
 * back to their pools when it is cleared.
 */
#include "game/match3scene/mechs/portal/PortalMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

void PortalMechView::PerformLoad() {
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.bottomEffects;
    PortalMechGfx& gfx = *M3Gfx::Instance().mechs.portal;
    auto place = [this](M3GfxAnimation& mark, engine::Vec3 position) {
        mark.MoveTo(position);
        mark.PlayLoop();
        _portals.push_back(&mark);
    };
    for (const auto& portal : Mech()->Portals()) {
        // The entrance sits on the lower edge of the cell that leads in (1 cell down), the exit on
        // the upper edge of the cell that leads out (0 down).
        place(gfx.GetEntranceElement(layer), BoardView::GetLocalPosition(portal.InEdge.AdjCell1(), 1, 0.5f));
        place(gfx.GetExitElement(layer), BoardView::GetLocalPosition(portal.OutEdge.AdjCell2(), 0, 0.5f));
    }
}

void PortalMechView::PerformClear() {
    for (M3GfxAnimation* mark : _portals) mark->Release();
    _portals.clear();
}

}  // namespace game::match3scene
