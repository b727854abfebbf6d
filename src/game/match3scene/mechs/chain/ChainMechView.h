/*
 * Pairs the pool of chains with the view that shows them, filed by board cell. The view sets
 * itself as the mechanic's listener when loading and removes itself when clearing, so the two
 * belong together.
 */
#pragma once
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/chain/ChainMech.h"

namespace game::match3scene {

class ChainMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _chainViewPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _chainViewPool{GetPrefab("Chain_Element")};
};

class ChainMechView final : public MechView<match3::ChainMech>, public match3::IChainMechListener {
public:
    void PerformLoad() override;
    void PerformClear() override;

private:
    void OnChainDestroyed(match3::BoardCell* chainCell) override;
    CellElements _chains;
};

}  // namespace game::match3scene
