/*
 * Puts a looping element into the background layer for each chameleon cell. When such a cell
 * changes color, the tile's view shows the change and an effect plays at the cell, in that same
 * layer.
 */
#include "game/match3scene/mechs/chameleon/ChameleonMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

static ChameleonMechGfx& ChameleonGfx() { return *M3Gfx::Instance().mechs.chameleon; }

void ChameleonMechView::PerformLoad() {
    // This override replaces the base's loading, so it has to be called by name, or its work would
    // be left out.
    ListeningMechView::PerformLoad();
    for (const match3::BoardCell* cell : Mech()->chameleonCells())
        _elements.Put(cell, ChameleonGfx().GetElement(*Match3Scene::Instance()->boardLayers.bg)).PlayLoop("idle");
}

void ChameleonMechView::PerformClear() {
    ListeningMechView::PerformClear();
    _elements.Clear();
}

// The new color is not used here: the tile's view is asked to show the change without being told
// it.
void ChameleonMechView::OnChameleonChangesColor(match3::BoardCell* chameleonCell, int) {
    TilesView::Instance()->GetTileViewByModel(chameleonCell->fixedTile)->ShowColorChange();
    PlayEffect(chameleonCell->Pos(), ChameleonGfx().GetFx(*Match3Scene::Instance()->boardLayers.bg));
}

}  // namespace game::match3scene
