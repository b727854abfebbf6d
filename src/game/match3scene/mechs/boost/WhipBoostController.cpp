/*
 * Strikes the touched cell once the board has accepted the action. The lash starts at once, its
 * sound follows after 0.4 s and the impact after 0.717 s, while the boost itself is finished
 * without waiting for them.
 */
#include "game/match3scene/mechs/boost/WhipBoostController.h"

#include "core/Juggler.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/boost/BoostMechGfx.h"

namespace game::match3scene {

void WhipBoostController::OnTouched(const match3::GridCell& cell) {
    if (!TryApplyTo(cell, match3::InputActionId::WhipBoost)) return;
    OnApplayBoost();
    Match3Scene& scene = *Match3Scene::Instance();
    WhipBoostGfx& gfx = M3Gfx::Instance().mechs.boost->whip;
    M3GfxAnimation& whip = gfx.GetHitAnimation(*scene.boardLayers.explosion);
    whip.MoveTo(BoardView::GetCenterPosition(cell));
    whip.PlayOnceAndRelease("whipBoost");
    M3GfxAnimation& hit = gfx.GetHitEffect(*scene.boardLayers.explosion);
    hit.MoveTo(BoardView::GetCenterPosition(cell));
    hit.PlayOnceAndRelease({}, 1, 0, 0.717f);  // when the board feels it
    // Bound to the scene and capturing only the scene, since the controller has already finished
    // when the 0.4 s are over.
    core::Juggler::Invoke(&scene, 0.4f, [&scene] { scene.PlayLevelClip("destroy_gem_whip"); });
    Finish();
}

}  // namespace game::match3scene
