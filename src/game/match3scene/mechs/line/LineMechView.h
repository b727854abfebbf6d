/*
 * Declares the three parts that show line tiles: a store of graphics, a view of the mech and a
 * view for a single tile. The tile view borrows its element from the store, while the mech view
 * starts the sweeps, whose lights come from the store as well.
 */
#pragma once
#include "game/match3scene/board/ElementTileView.h"
#include "game/match3scene/gfx/M3GfxBlock.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"
#include "game/match3scene/round/MechView.h"
#include "match3/mechs/line/LineMech.h"

namespace game::match3scene {

// Instances belong to the pools and are lent under the given parent; who takes one has to release
// it.
class LineMechGfx : M3GfxBlock {
public:
    M3GfxAnimation& GetElement(int colorId, match3::GridOrient orient, engine::Object& parent);
    void UpdateElementColor(M3GfxAnimation& element, int colorId);
    M3GfxAnimation& GetExplotion(engine::Object& parent) { return _explotionPool.GetInstance(parent); }

private:
    // Indexed by the colour id of a tile.
    M3ColorSprites _colorSprites = GetColorSprites("simpleTile-");
    ByAnimatorM3GfxAnimationPool _elementPool{GetPrefab("Line_Element")};
    ByAnimatorM3GfxAnimationPool _explotionPool{GetPrefab("Line_Explosion")};
};

// Gets the blows of the model as its listener and names its mech for tiles that fly to a goal.
class LineMechView final : public ListeningMechView<match3::LineMech, match3::ILineMechListener>,
                           public ColorTileFlights {
public:
    const match3::BaseMech* FlyingMech() const override { return Mech(); }

private:
    void LineBlow(match3::Tile* originTile) override;
};

class LineTileView final : public ElementTileView {
public:
    using ElementTileView::ElementTileView;
    void ShowBlow() override;
    void ShowTransform() { PlayAndRest("transform"); }  // shows how a booster makes the line of a plain tile

private:
    // Colour and orientation are read from the tile at the moment of the call.
    M3GfxAnimation& TakeElement() override;
    void UpdateColorSprites() override;
};

}  // namespace game::match3scene
