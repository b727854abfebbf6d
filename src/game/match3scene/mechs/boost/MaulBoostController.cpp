/*
 * Hits one cell: once the board accepts the action, two pooled animations are placed in the
 * explosion layer, the swing beside the cell and the impact at its center, and each is released by
 * its own play. Finish is called at once, without waiting for either.
 */
#include "game/match3scene/mechs/boost/MaulBoostController.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/boost/BoostMechGfx.h"

namespace game::match3scene {

void MaulBoostController::OnTouched(const match3::GridCell& cell) {
    if (!TryApplyTo(cell, match3::InputActionId::MaulBoost)) return;
    OnApplayBoost();
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.explosion;
    MaulBoostGfx& gfx = M3Gfx::Instance().mechs.boost->maul;
    M3GfxAnimation& maul = gfx.GetHitAnimation(layer);
    maul.MoveTo(BoardView::GetLocalPosition(cell, 1, 1.75f));  // the hand that holds it
    maul.PlayOnceAndRelease("maul");
    M3GfxAnimation& hit = gfx.GetHitEffect(layer);
    hit.MoveTo(BoardView::GetCenterPosition(cell));
    // The last argument is a delay, so the impact shows 0.447 s after the swing has started.
    hit.PlayOnceAndRelease({}, 1, 0, 0.447f);
    Finish();
}

}  // namespace game::match3scene
