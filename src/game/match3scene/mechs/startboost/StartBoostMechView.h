/*
 * Declares the effect pool for boost tiles and the view that schedules their appearance. The view
 * reads the tiles from the mechanic and needs one sequence for the whole row of them.
 */
#pragma once
#include "engine/motion/Tween.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/startboost/StartBoostMech.h"

namespace game::match3scene {

class StartBoostMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }

private:
    ByActivationM3GfxAnimationPool _elementPool{GetPrefab("StartBoost_Element"), 2};
};

// Lets the boost tiles that the player takes along appear one after the other.
class StartBoostMechView final : public ListeningMechView<match3::StartBoostMech, match3::IStartBoostMechListener> {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    // Starts the same show again with the tiles that the mechanic lists now.
    void OnExtraStartBoostsSpawn() override { PlayPreGeneratedTilesAppearanceEffects(); }
    void PlayPreGeneratedTilesAppearanceEffects();

    // Kept as a member so that clearing can stop tiles that are still to appear.
    engine::Sequence _appearance;
};

}  // namespace game::match3scene
