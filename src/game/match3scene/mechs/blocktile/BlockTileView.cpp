/*
 * Chooses between the two looks of a block tile by the model's flag, for the standing element as
 * well as for the blow effect.
 */
#include "game/match3scene/mechs/blocktile/BlockTileView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/board/CellElements.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "match3/mechs/blocktile/BlockTileMech.h"

namespace game::match3scene {

static BlockTileMechGfx& BlockTileGfx() { return *M3Gfx::Instance().mechs.blockTile; }

// The cast is unchecked, so this view may only be made for a `BlockTile`.
bool BlockTileView::IsAntiline() const { return static_cast<match3::BlockTile*>(Tile())->isAntiline; }

M3GfxAnimation& BlockTileView::TakeElement() {
    return IsAntiline() ? BlockTileGfx().GetAntilineElement(ContentDisplay())
                        : BlockTileGfx().GetElement(ContentDisplay());
}

void BlockTileView::ShowBlow() {
    // The effect hangs on the board's explosion layer, not on the tile's own display.
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.explosion;
    PlayEffect(Tile()->NearestGridCell(),
               IsAntiline() ? BlockTileGfx().GetAntilineElementBlowFx(layer) : BlockTileGfx().GetElementBlowFx(layer));
    Match3Scene::Instance()->PlayLevelClip("shell_3_rock");
}

}  // namespace game::match3scene
