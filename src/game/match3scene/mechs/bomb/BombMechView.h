/*
 * Joins the bomb's model to its pictures. The graphics class owns the pools and the colour
 * sprites, the mech view reacts to events of the whole mech, and the tile view looks after the
 * element of one bomb.
 */
#pragma once
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/bomb/BombMech.h"

namespace game::match3scene {

class BombMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(int colorId, engine::Object& parent);
    void UpdateElementColor(M3GfxAnimation& element, int colorId);
    M3GfxAnimation& GetBlow(engine::Object& parent) { return _blowPool.GetInstance(parent); }

private:
    // Indexed by a tile's `ColorId`, which therefore must have a sprite here.
    M3ColorSprites _colorSprites = GetColorSprites("simpleTile-");
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("Bomb_Element")};
    // Unlike the element, which ends with its clip, a blow counts as over once this time has
    // passed, here 1.
    ByActivationM3GfxAnimationPool _blowPool{GetPrefab("Bomb_Explosion"), 1};
};

class BombMechView final : public ListeningMechView<match3::BombMech, match3::IBombMechListener>,
                           public ColorTileFlights {
public:
    // Tells the base `ColorTileFlights` which mech its flights belong to.
    const match3::BaseMech* FlyingMech() const override { return Mech(); }

private:
    void OnBombSwitchedToSecondaryMode(match3::Tile* bombTile) override;
    void RemoveBomb(match3::Tile* bombTile) override;
};

class BombTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    void ShowSwitchedToSecondaryMode();

private:
    M3GfxAnimation& TakeElement() override;
    const char* BirthState() const override { return "emerge"; }
    void Rest() override;
    void UpdateColorSprites() override;
};

}  // namespace game::match3scene
