/*
 * Shows colour bombs: pools for their pictures, a view of the mech for blows and trails, and a
 * view for each bomb tile. The mech view is called through the listener interface and looks up the
 * tile's own view when a bomb changes its mode. Bomb tiles take their picture from the pools of
 * ColorBombMechGfx.
 */
#pragma once
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/colorbomb/ColorBombEffects.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"

namespace game::match3scene {

class ColorBombMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(engine::Object& parent) { return _elementViewPool.GetInstance(parent); }
    M3GfxAnimation& GetFlyEffect(engine::Object& parent) { return _flyEffectViewPool.GetInstance(parent); }
    M3GfxAnimation& GetBlowEffect(engine::Object& parent) { return _blowEffectViewPool.GetInstance(parent); }

private:
    ByAnimatorM3GfxAnimationPool _elementViewPool{GetPrefab("ColorBomb_Element")};
    ByActivationM3GfxAnimationPool _flyEffectViewPool{GetPrefab("ColorBomb_FlyEffect"), 1};
    ByAnimatorM3GfxAnimationPool _blowEffectViewPool{GetPrefab("ColorBomb_Explosion")};
};

class ColorBombMechView final : public ListeningMechView<match3::ColorBombMech, match3::IColorBombMechListener> {
private:
    void OnColorBombSwitchedToSecondaryMode(match3::Tile* colorBombTile) override;
    void KillBombTile(match3::BoardCell* originCell) override;
    void HitCellsDone(match3::BoardCell* originCell) override;
    void PlayTrails(const match3::List<match3::ColorBombTrailStruct>& trails, match3::BoardCell* originCell) override {
        // PlayTrails is static and uses no state of _effects, so trails can be played whether or
        // not a light shines at the cell.
        _effects.PlayTrails(trails, originCell);
    }
    void OnBeforeColorBombCreated() override {}

    ColorBombEffects _effects;
    // The delayed starts by cell, from KillBombTile until HitCellsDone. An entry stays after its
    // 0.16 seconds have passed, so finding one doesn't mean that the light is still to come.
    OrderedMap<const match3::BoardCell*, engine::Tween> _waitingAttacks;
};

class ColorBombTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    void ShowBlow() override { PlayOff("attackOn"); }
    void PerformHintAnimation() override {}
    void PlayAttackIdle();
    void ShowSecondIdle();

private:
    M3GfxAnimation& TakeElement() override;
    const char* BirthState() const override { return "specOn"; }
    void Rest() override { _mainAnim->PlayLoop("idle", 1, true); }
    void PlayColorChangeAnimation() override {}
};

}  // namespace game::match3scene
