/*
 * Gives owls their colour and plays their animations, on the board and in flight to a goal.
 * Pictures come from two pools, and a single template paints the five body parts of either kind.
 * The tile view takes a board element and gives it up when the owl is blown; the mech view
 * supplies a separate canvas element for the flight.
 */
#include "game/match3scene/mechs/owl/OwlMechView.h"

#include <utility>

#include "engine/canvas/Picture.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

COMPONENT(OwlParts, Component, body, lWing, rWing, lFoot, rFoot)

static OwlMechGfx& OwlGfx() { return *M3Gfx::Instance().mechs.owl; }

// Shown is the component that receives the sprite: SpriteRenderer on the board, Picture on a
// canvas. The parts must carry it, as the result of Get is used unchecked.
template <class Shown>
void OwlMechGfx::Paint(M3GfxAnimation& element, int colorId) const {
    const OwlParts& parts = *element.Display().Get<OwlParts>();
    auto paint = [colorId](const engine::Object& part, const M3ColorSprites& sprites) {
        part.Get<Shown>()->SetSprite(sprites[colorId]);
    };
    paint(*parts.body, _bodyElementSprites);
    paint(*parts.lWing, _lWingElementSprites);
    paint(*parts.rWing, _rWingElementSprites);
    // The feet share one set of sprites, while the wings have a set for either side.
    paint(*parts.lFoot, _footElementSprites);
    paint(*parts.rFoot, _footElementSprites);
}

void OwlMechGfx::UpdateElementColor(M3GfxAnimation& element, int colorId) {
    Paint<engine::SpriteRenderer>(element, colorId);
}

void OwlMechGfx::UpdateElementImageColor(M3GfxAnimation& element, int colorId) {
    Paint<engine::Picture>(element, colorId);
}

M3GfxAnimation& OwlMechGfx::GetElement(int colorId, engine::Object& parent) {
    M3GfxAnimation& element = _elementPool.GetInstance(parent);
    // A pooled element may come back in the colour of its last use, so it is painted whenever it
    // is taken.
    UpdateElementColor(element, colorId);
    return element;
}

M3GfxAnimation& OwlMechGfx::GetGoalElement(int colorId, engine::Object& parent) {
    M3GfxAnimation& element = _goalElementPool.GetInstance(parent);
    UpdateElementImageColor(element, colorId);
    return element;
}

M3GfxObject& OwlMechView::GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) {
    M3GfxAnimation& owl = OwlGfx().GetGoalElement(tile->ColorId, parent);
    owl.PlayLoop("fly", 1, true);
    return owl;
}

M3GfxAnimation& OwlTileView::TakeElement() { return OwlGfx().GetElement(Tile()->ColorId, ContentDisplay()); }

void OwlTileView::ShowBlow() {
    // The view lets go of the picture, which then plays out and releases itself.
    M3GfxAnimation& owl = *std::exchange(_mainAnim, nullptr);
    BoardView::TransferToExplosionLayer(owl.Display());
    owl.PlayOnceAndRelease("preFly");
}

void OwlTileView::UpdateColorSprites() {
    // There is nothing to paint once ShowBlow has given the picture away.
    if (_mainAnim) OwlGfx().UpdateElementColor(*_mainAnim, Tile()->ColorId);
}

}  // namespace game::match3scene
