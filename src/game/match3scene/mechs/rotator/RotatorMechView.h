/*
 * Ties the rotator mech to its pictures: one mark per rotator cell, and a RotationView beside it
 * while its surroundings turn. The state is kept per cell, so several rotators can turn at the
 * same time.
 */
#pragma once
#include <memory>

#include "base/Ordered.h"
#include "engine/draw/Renderer.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/rotator/RotationView.h"
#include "game/match3scene/round/MechView.h"

namespace game::match3scene {

class RotatorMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("Rotator_Element")};
};

class RotatorMechView final : public MechView<match3::RotatorMech>, public match3::IRotatorMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    void OnRotatorCounterChanged(match3::BoardCell* rotatorCell, int counter) override;
    void OnRotatorRotationStarted(match3::BoardCell* rotatorCell,
                                  const std::vector<match3::RotationItem>& rotationItems) override;
    void OnRotatorRotationFinished(match3::BoardCell* rotatorCell,
                                   const std::vector<match3::RotationItem>& rotationItems) override;
    // Nothing is left to do here, as a rotation is ended by the callback of its own rotator.
    void OnRotatorRotationsFinished() override {}

    struct RotatorInfo {
        // Borrowed from the pool; PerformClear must release it before the map is emptied.
        M3GfxAnimation* view;
        // Found inside the mark's display, so it isn't released separately.
        engine::TextRenderer* counterText;
        // The previous counter, which decides whether a 1 is shown.
        int lastCounter;
        std::shared_ptr<RotationView> rotationView = {};  // what turns around the rotator, only while it does
    };
    OrderedMap<const match3::BoardCell*, RotatorInfo> _rotatorInfosByCell;
};

}  // namespace game::match3scene
