/*
 * Joins a pool of elements, a view that listens for the blow and a tile view that takes its
 * element from the pool. The tile has only its resting loop of its own here.
 */
#pragma once
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/catbomb/CatBombMech.h"

namespace game::match3scene {

class CatBombMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("CatBomb_Element")};
};

// Its blow looks like the combo of a line and a bomb.
class CatBombMechView final : public ListeningMechView<match3::CatBombMech, match3::ICatBombMechListener> {
private:
    void OnCatBombBlowTriggered(match3::Tile* catBombTile) override;
};

class CatBombTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    // The empty body replaces what the base would play, so a hint leaves this tile as it is.
    void PerformHintAnimation() override {}

private:
    M3GfxAnimation& TakeElement() override;
    // Needs _mainAnim to be set, so the element has to be there before the tile comes to rest.
    void Rest() override { _mainAnim->PlayLoop("idle", 1, true); }
    void PlayColorChangeAnimation() override {}
};

}  // namespace game::match3scene
