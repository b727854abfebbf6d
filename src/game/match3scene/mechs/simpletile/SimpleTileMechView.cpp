/*
 * Supplies the pooled graphics of plain coloured tiles: the element on the board, its icon in a
 * goal and the burst of its colour. Element and icon take their sprites from one set by colour id,
 * while bursts have a pool per colour. Other mechanics' coloured tiles can use the icon through
 * ColorTileFlights.
 */
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"

#include "engine/canvas/Picture.h"
#include "engine/draw/Renderer.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "match3/mechs/goal/GoalMech.h"

namespace game::match3scene {

SimpleTileMechGfx::SimpleTileMechGfx() {
    const M3ColorGameObjects blows = GetColorPrefabs("SimpleTile_Match-");
    ForEachColor([&](int colorId, const char*) {
        _blowPoolByColorId[colorId] = std::make_unique<ByActivationM3GfxAnimationPool>(blows[colorId], 1.f);
    });
}

M3GfxAnimation& SimpleTileMechGfx::GetElement(int colorId, engine::Object& parent) {
    M3GfxAnimation& element = _elementPool.GetInstance(parent);
    // A pooled element may still wear the colour of its last use, so it is set at each take.
    UpdateElementColor(element, colorId);
    return element;
}

void SimpleTileMechGfx::UpdateElementColor(M3GfxAnimation& element, int colorId) {
    element.Display().GetInChildren<engine::SpriteRenderer>()->SetSprite(_elementSprites[colorId]);
}

M3GfxImage& SimpleTileMechGfx::GetGoalElement(int colorId, engine::Object& parent) {
    M3GfxImage& element = _goalElementPool.GetInstance(parent);
    // On a canvas the sprite belongs to a Picture, not to a SpriteRenderer.
    element.Display().GetInChildren<engine::Picture>()->SetSprite(_elementSprites[colorId]);
    return element;
}

M3GfxAnimation& SimpleTileMechGfx::GetBlow(int colorId, engine::Object& parent) {
    return _blowPoolByColorId[colorId]->GetInstance(parent);
}

bool IsGoalOfPlainTiles(const match3::Goal& goal) {
    // The cast gives null, and so false, for another mechanic's goal as well as for one without a
    // provider.
    return dynamic_cast<const match3::SimpleTileMech*>(goal.ProviderMech);
}

M3GfxObject& ColorTileFlights::GetGoalFlyingGfxObjectForOwnTile(const match3::Tile* tile, engine::Object& parent) {
    return M3Gfx::Instance().mechs.simpleTile->GetGoalElement(tile->ColorId, parent);
}

}  // namespace game::match3scene
