/*
 * Gives a plain tile its element, recolours it and shows its end, with a burst that runs apart
 * from the tile's own animation.
 */
#include "game/match3scene/mechs/simpletile/SimpleTileView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"

namespace game::match3scene {

static SimpleTileMechGfx& SimpleTileGfx() { return *M3Gfx::Instance().mechs.simpleTile; }

void PlayColorBurst(const match3::Tile& tile) {
    M3GfxAnimation& burst = SimpleTileGfx().GetBlow(tile.ColorId, *Match3Scene::Instance()->boardLayers.explosion);
    // Placed by the nearest cell, so a tile caught between two cells still bursts in the middle of
    // one.
    burst.MoveTo(BoardView::GetCenterPosition(tile.NearestGridCell()));
    burst.PlayOnceAndRelease();
}

M3GfxAnimation& SimpleTileView::TakeElement() { return SimpleTileGfx().GetElement(Tile()->ColorId, ContentDisplay()); }

void SimpleTileView::ShowBlow() {
    PlayOff("off");
    PlayColorBurst(*Tile());
}

void SimpleTileView::UpdateColorSprites() {
    // A colour can change while there is no element; TakeElement then reads the tile's current
    // colour.
    if (_mainAnim) SimpleTileGfx().UpdateElementColor(*_mainAnim, Tile()->ColorId);
}

}  // namespace game::match3scene
