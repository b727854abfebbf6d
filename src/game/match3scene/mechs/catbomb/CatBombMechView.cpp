/*
 * Answers a blow with the HUD's delight, a sound and an effect borrowed from ComboMechView, played
 * at the cell nearest to the tile. The tile's view gets its element from the pool, placed under
 * its content.
 */
#include "game/match3scene/mechs/catbomb/CatBombMechView.h"

#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/combo/ComboMechView.h"

namespace game::match3scene {

void CatBombMechView::OnCatBombBlowTriggered(match3::Tile* catBombTile) {
    ILevelHud::Instance()->CallDelightAnim();
    Match3Scene::Instance()->PlayLevelClip("catbomb_detonation");
    LevelRoundView::Instance()->GetMechView<ComboMechView>()->PlayLineAndBombCombo(catBombTile->NearestGridCell());
}

M3GfxAnimation& CatBombTileView::TakeElement() { return M3Gfx::Instance().mechs.catBomb->GetElement(ContentDisplay()); }

}  // namespace game::match3scene
