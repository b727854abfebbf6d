/*
 * Lays a chain in the cover layer over each cell that the mechanic lists at loading, and plays its
 * end when the mechanic reports it destroyed.
 */
#include "game/match3scene/mechs/chain/ChainMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

void ChainMechView::PerformLoad() {
    Mech()->listener = this;
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.cover;
    for (const auto& [cell, chained] : Mech()->ChainElementCells())
        _chains.Put(cell, M3Gfx::Instance().mechs.chain->GetElement(layer)).PlayOnce("idle");
}

void ChainMechView::PerformClear() {
    Mech()->listener = nullptr;
    _chains.Clear();
}

void ChainMechView::OnChainDestroyed(match3::BoardCell* chainCell) {
    // Taken out of _chains first: the last clip releases the chain by itself, and Clear must not
    // release it again.
    M3GfxAnimation& chain = _chains.Take(chainCell);
    BoardView::TransferToExplosionLayer(chain.Display());
    chain.PlayOnceAndRelease("dead");
}

}  // namespace game::match3scene
