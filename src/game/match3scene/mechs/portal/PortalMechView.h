/*
 * Supplies the entrance and exit marks of portals from two pools and keeps the placed ones for the
 * time of a level.
 */
#pragma once
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/portal/PortalMech.h"

namespace game::match3scene {

class PortalMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetEntranceElement(engine::Object& parent) { return _entranceViewPool.GetInstance(parent); }
    M3GfxAnimation& GetExitElement(engine::Object& parent) { return _exitViewPool.GetInstance(parent); }

private:
    ByActivationM3GfxAnimationPool _entranceViewPool{GetPrefab("Portal_EntranceElement"), 0.3f};
    ByActivationM3GfxAnimationPool _exitViewPool{GetPrefab("Portal_ExitElement"), 0.3f};
};

// Marks where tiles go in and where they come out.
class PortalMechView final : public MechView<match3::PortalMech> {
public:
    void PerformLoad() override;
    void PerformClear() override;
    // An undo needs no work: the marks are set at loading and don't follow the turns.
    void OnRevertTurnIsAboutToApply() override {}
    void OnRevertTurnApplied() override {}

private:
    // Entrances and exits together, borrowed from the pools until PerformClear releases them.
    std::vector<M3GfxAnimation*> _portals;
};

}  // namespace game::match3scene
