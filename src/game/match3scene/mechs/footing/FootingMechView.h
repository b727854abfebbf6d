/*
 * Pairs the pool of footing pictures with the view that places them; the view keeps pointers to
 * the pictures until PerformClear releases them.
 */
#pragma once
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/footing/FootingMech.h"

namespace game::match3scene {

class FootingMechGfx : M3GfxBlock {
public:
    M3GfxImage& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }

private:
    M3GfxImagePool _elementPool{GetPrefab("Footing_Element")};
};

class FootingMechView final : public MechView<match3::FootingMech> {
public:
    void PerformLoad() override;
    void PerformClear() override;
    // Taking back a turn does nothing here, so the footings stay in place throughout.
    void OnRevertTurnIsAboutToApply() override {}
    void OnRevertTurnApplied() override {}

private:
    std::vector<M3GfxImage*> _elements;
};

}  // namespace game::match3scene
