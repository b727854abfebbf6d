/*
 * Keeps the shells' animation pools and the view that borrows from them. Pools are sorted by
 * colour id, with 0 for a shell without colour, and the lights share a single pool. The view
 * listens to the mechanic between load and clear, and finds what it has to change by the shell's
 * cell.
 */
#pragma once
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/shell/ShellMech.h"

namespace game::match3scene {

class ShellMechGfx : M3GfxBlock {
public:
    ShellMechGfx();
    // Of a colour, or of none for 0.
    M3GfxAnimation& GetElement(int colorId, engine::Object& parent) { return Take(_elementPools, colorId, parent); }
    M3GfxAnimation& GetFirstGradeBlow(int colorId, engine::Object& parent) {
        return Take(_firstGradeBlowPools, colorId, parent);
    }
    M3GfxAnimation& GetSecondGradeBlow(int colorId, engine::Object& parent) {
        return Take(_secondGradeBlowPools, colorId, parent);
    }
    M3GfxAnimation& GetLigthing(engine::Object& parent) { return _ligthingPool.GetInstance(parent); }

private:
    using PoolsByColorId = OrderedMap<int, std::unique_ptr<M3GfxAnimationPool>>;
    // The colour must have been registered by AddColor, which fills the three maps together; there
    // is no fallback for an unknown id.
    static M3GfxAnimation& Take(const PoolsByColorId& pools, int colorId, engine::Object& parent) {
        return pools.at(colorId)->GetInstance(parent);
    }
    void AddColor(int colorId, const std::string& sprite, const std::string& blow);

    PoolsByColorId _elementPools, _firstGradeBlowPools, _secondGradeBlowPools;
    ByAnimatorM3GfxAnimationPool _ligthingPool{GetPrefab("Shell_Lighting")};
};

// Shells lie under the tiles. A light runs over them from time to time, across the whole board.
class ShellMechView final : public MechView<match3::ShellMech>, public match3::IShellMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    void OnShellLevelChanged(match3::BoardCell* shellCell) override;
    void OnShellDestroyed(match3::BoardCell* shellCell) override;
    void TrySetToGoal(const match3::Goal& goal) override;

    // Both have an entry for the same cells, from load until the shell is destroyed or the view
    // cleared.
    CellElements _elements, _ligthings;
    // Needed after load for the bursts, whose events bring a cell but no colour.
    OrderedMap<const match3::BoardCell*, int> _colors;
};

}  // namespace game::match3scene
