/*
 * Gives line tiles their look and shows their blow. The gfx block lends out coloured and turned
 * elements, the tile view takes one for its tile and plays its animations, and the mech view
 * answers the model's blow with a sound and two sweeps of light.
 */
#include "game/match3scene/mechs/line/LineMechView.h"

#include "engine/draw/Renderer.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/line/LineSweeps.h"
#include "game/match3scene/mechs/simpletile/SimpleTileView.h"

namespace game::match3scene {

M3GfxAnimation& LineMechGfx::GetElement(int colorId, match3::GridOrient orient, engine::Object& parent) {
    M3GfxAnimation& element = _elementPool.GetInstance(parent);
    // Elements come from a pool and may still bear the colour and rotation of their last tile, so
    // both are set each time.
    UpdateElementColor(element, colorId);
    element.Display().Find("lineBombIdle")->transform.SetRotation(orient == match3::GridOrient::HOR ? 90 : 0);
    return element;
}

void LineMechGfx::UpdateElementColor(M3GfxAnimation& element, int colorId) {
    // The colour id is used as an index unchecked and must have a sprite.
    element.Display().GetInChildren<engine::SpriteRenderer>()->SetSprite(_colorSprites[colorId]);
}

void LineMechView::LineBlow(match3::Tile* originTile) {
    Match3Scene::Instance()->PlayLevelClip("destroy_1_lines");
    // The cast is unchecked: the mech must pass a line tile here.
    PlayLineSweeps(originTile->NearestGridCell(), static_cast<match3::LineTile*>(originTile)->orient);
}

M3GfxAnimation& LineTileView::TakeElement() {
    return M3Gfx::Instance().mechs.line->GetElement(Tile()->ColorId, static_cast<match3::LineTile*>(Tile())->orient,
                                                    ContentDisplay());
}

void LineTileView::ShowBlow() {
    ILevelHud::Instance()->CallDelightAnim();
    PlayOff("off");
    PlayColorBurst(*Tile());
}

void LineTileView::UpdateColorSprites() {
    // Without an element there is nothing to recolour; TakeElement reads the tile's colour when it
    // fetches one.
    if (_mainAnim) M3Gfx::Instance().mechs.line->UpdateElementColor(*_mainAnim, Tile()->ColorId);
}

}  // namespace game::match3scene
