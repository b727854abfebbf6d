#pragma once
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/dirt/DirtMech.h"

namespace game::match3scene {

class DirtMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _dirtViewPool.GetInstance(parent); }
    M3GfxAnimation& GetBlow(engine::Object& parent) { return _blowViewPool.GetInstance(parent); }
    M3GfxImage& GetBorder(engine::Object& parent) { return _borderViewPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _dirtViewPool{GetPrefab("Dirt_Element")};
    ByActivationM3GfxAnimationPool _blowViewPool{GetPrefab("Dirt_Explosion"), 1};
    M3GfxImagePool _borderViewPool{GetPrefab("Dirt_Border")};
};

// Dirt hides what lies in its cell. Cells of dirt that touch grow together: there is a border only around all of them.
class DirtMechView final : public MechView<match3::DirtMech>, public match3::IDirtMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    struct Surroundings {
        std::array<M3GfxImage*, 4> borders{};  // the borders above, below, right and left; null where dirt goes on
        // The tile in the dirt, which may move away before the view hears that the dirt has gone.
        const match3::Tile* buried = nullptr;
    };
    void OnDirtElementLevelChanged(match3::BoardCell* elementCell, int elementLevel) override;
    void OnDirtElementDestroyed(match3::BoardCell* elementCell) override;
    void TrySetBorders(const match3::BoardCell* cell);
    static void ReleaseBorders(const Surroundings& surroundings);

    CellElements _dirts;
    OrderedMap<const match3::BoardCell*, Surroundings> _surroundings;
};

}  // namespace game::match3scene
