/*
 * Shows bombs: their coloured element, their idle loops and their explosions. The mech's listener
 * calls arrive in `BombMechView`, which either passes them to the view of the tile or shows the
 * blow itself. Both ways end in `ShowExplotion`.
 */
#include "game/match3scene/mechs/bomb/BombMechView.h"

#include "engine/draw/Renderer.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/combo/ComboMechView.h"

namespace game::match3scene {
namespace {

void ShowExplotion(const match3::BombTile& tile) {
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.explosion;
    MechsGfx& gfx = M3Gfx::Instance().mechs;
    // Radius 1 takes the bomb's own blow and sound; every other radius, such as 2, takes those of
    // the combo of two bombs.
    const bool isSingle = tile.blowRadius == 1;
    M3GfxAnimation& blow = isSingle ? gfx.bomb->GetBlow(layer) : gfx.combo->GetBombAndBombElement(layer);
    blow.MoveTo(BoardView::GetCenterPosition(tile.NearestGridCell()));
    // The blow goes back to its pool by itself, so the reference must not be kept after this.
    blow.PlayOnceAndRelease();
    Match3Scene::Instance()->PlayLevelClip(isSingle ? "gem_exp_3_x_3" : "color_plus_bomb");
}

}  // namespace

M3GfxAnimation& BombMechGfx::GetElement(int colorId, engine::Object& parent) {
    M3GfxAnimation& element = _elementPool.GetInstance(parent);
    // Needed at each take: an element from the pool still has the colour of its last use.
    UpdateElementColor(element, colorId);
    return element;
}

void BombMechGfx::UpdateElementColor(M3GfxAnimation& element, int colorId) {
    element.Display().Find("Tile")->Get<engine::SpriteRenderer>()->SetSprite(_colorSprites[colorId]);
}

void BombMechView::OnBombSwitchedToSecondaryMode(match3::Tile* bombTile) {
    // Throws `std::bad_cast` if the tile's view is of another class.
    dynamic_cast<BombTileView&>(*TilesView::Instance()->GetTileViewByModel(bombTile)).ShowSwitchedToSecondaryMode();
}

void BombMechView::RemoveBomb(match3::Tile* bombTile) {
    ILevelHud::Instance()->CallDelightAnim();
    ShowExplotion(static_cast<match3::BombTile&>(*bombTile));
}

M3GfxAnimation& BombTileView::TakeElement() {
    return M3Gfx::Instance().mechs.bomb->GetElement(Tile()->ColorId, ContentDisplay());
}

void BombTileView::Rest() {
    // The random start keeps bombs that begin to rest together from moving in step.
    _mainAnim->PlayLoop(static_cast<match3::BombTile*>(Tile())->isChargedForSecondaryBlow ? "idle2" : "idle1", 1, true);
}

void BombTileView::ShowSwitchedToSecondaryMode() {
    ShowExplotion(static_cast<match3::BombTile&>(*Tile()));
    PlayAndRest("preBlow");
}

void BombTileView::UpdateColorSprites() {
    // Without an element there is nothing to recolour; `TakeElement` will use the model's current
    // colour anyway.
    if (_mainAnim) M3Gfx::Instance().mechs.bomb->UpdateElementColor(*_mainAnim, Tile()->ColorId);
}

}  // namespace game::match3scene
