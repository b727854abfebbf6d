/*
 * Holds the pools that tablet graphics are drawn from, and the view that maps tablet cells to
 * their elements. The view asks a pool for an element or a blow and passes the layer that is to be
 * its parent.
 */
#pragma once
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/tablet/TabletMech.h"

namespace game::match3scene {

class TabletMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementViewPool.GetInstance(parent); }
    M3GfxAnimation& GetBlow(engine::Object& parent) { return _blowViewPool.GetInstance(parent); }
    M3GfxAnimation& GetThirdLevelBlow(engine::Object& parent) { return _thirdLevelBlowViewPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _elementViewPool{GetPrefab("Tablet_Element")};
    ByActivationM3GfxAnimationPool _blowViewPool{GetPrefab("Tablet_Explosion"), 1};
    ByActivationM3GfxAnimationPool _thirdLevelBlowViewPool{GetPrefab("Tablet__ThirdLevelExplosion"), 1};
};

// Keeps the undo handling of BaseMechView: PerformClear runs before the undo and PerformLoad after
// it, so the elements are rebuilt from the mech's levels.
class TabletMechView final : public MechView<match3::TabletMech>, public match3::ITabletMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    void OnTabletLevelChanged(match3::BoardCell* tabletCell, int tabletLevel) override;
    void OnTabletDestroyed(match3::BoardCell* tabletCell) override;
    CellElements _tablets;
};

}  // namespace game::match3scene
