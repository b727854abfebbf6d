/*
 * Keeps the pools for block tiles and the view that draws from them. The view takes an
 * animator-driven element as its main animation, while its blow is a separate effect that is
 * merely switched on for a fixed time.
 */
#pragma once
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"

namespace game::match3scene {

// Each is there twice: the second stops the waves of lines.
class BlockTileMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementPool.GetInstance(parent); }
    M3GfxAnimation& GetAntilineElement(engine::Object& parent) { return _elementAntilinePool.GetInstance(parent); }
    M3GfxAnimation& GetElementBlowFx(engine::Object& parent) { return _elementBlowFxPool.GetInstance(parent); }
    M3GfxAnimation& GetAntilineElementBlowFx(engine::Object& parent) {
        return _elementBlowFxAntilinePool.GetInstance(parent);
    }

private:
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("BlockTile_Element")};
    ByAnimatorM3GfxAnimationPool _elementAntilinePool{GetPrefab("BlockTile_AntilineElement")};
    ByActivationM3GfxAnimationPool _elementBlowFxPool{GetPrefab("BlockTile_ExplosionElement"), 2};
    // The time alone decides when the effect counts as ended: at 1.9 it still plays, at 2 it is
    // over, whatever the prefab is showing.
    ByActivationM3GfxAnimationPool _elementBlowFxAntilinePool{GetPrefab("BlockTile_ExplosionAntilineElement"), 2};
};

class BlockTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    void ShowBlow() override;
    void ShowAppear() override { _mainAnim->PlayOnce("appear"); }
    void PerformHintAnimation() override {}

private:
    bool IsAntiline() const;
    M3GfxAnimation& TakeElement() override;
    // Nothing to do: `TakeElement` goes by the antiline flag and not by a colour.
    void PlayColorChangeAnimation() override {}
};

}  // namespace game::match3scene
