/*
 * Keeps one pool for the swing and one for the impact, and declares the controller that draws from
 * both on a single touch. The instances are lent by reference and go back when they are released.
 */
#pragma once
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/boost/BoostController.h"
#include "match3/mechs/boost/MaulBoost.h"

namespace game::match3scene {

class MaulBoostGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetHitAnimation(engine::Object& parent) { return _hitAnimationPool.GetInstance(parent); }
    M3GfxAnimation& GetHitEffect(engine::Object& parent) { return _hitEffectPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _hitAnimationPool{GetPrefab("Maul_HitAnim")};
    // The controller plays this one without a clip name, while the swing is started by its clip
    // "maul".
    ByActivationM3GfxAnimationPool _hitEffectPool{GetPrefab("Maul_HitFx"), 1};
};

class MaulBoostController final : public BoostController<match3::MaulBoost> {
private:
    void OnTouched(const match3::GridCell& cell) override;
};

}  // namespace game::match3scene
