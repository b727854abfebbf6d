/*
 * Draws an animated element for each tablet cell on the cover layer and plays a blow on the
 * explosion layer when the mech reports a hit. PerformLoad registers the view as listener and
 * builds the elements from the mech's current levels; from then on the two callbacks keep _tablets
 * in step, until PerformClear drops both.
 */
#include "game/match3scene/mechs/tablet/TabletMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

static TabletMechGfx& TabletGfx() { return *M3Gfx::Instance().mechs.tablet; }

static void PlayBlow(const match3::BoardCell* cell, bool wasWhole) {
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.explosion;
    PlayEffect(cell->Pos(), wasWhole ? TabletGfx().GetThirdLevelBlow(layer) : TabletGfx().GetBlow(layer));
    Match3Scene::Instance()->PlayLevelClip("shell_3_rock");
}

void TabletMechView::PerformLoad() {
    Mech()->listener = this;
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.cover;
    for (const auto& [cell, level] : Mech()->tabletLevelsByCell())
        _tablets.Put(cell, TabletGfx().GetElement(layer)).PlayOnce("idle" + std::to_string(level));
}

void TabletMechView::PerformClear() {
    Mech()->listener = nullptr;
    _tablets.Clear();
}

void TabletMechView::OnTabletLevelChanged(match3::BoardCell* tabletCell, int tabletLevel) {
    _tablets.At(tabletCell).PlayOnce("idle" + std::to_string(tabletLevel));
    // A level one below the maximum is taken as the first hit on a full tablet: if the maximum
    // were 3, a change to 2 would get the third-level blow and a change to 1 the plain one.
    PlayBlow(tabletCell, tabletLevel == match3::TabletLevelMech::MAX_TABLET_LEVEL - 1);
}

void TabletMechView::OnTabletDestroyed(match3::BoardCell* tabletCell) {
    _tablets.Remove(tabletCell);
    PlayBlow(tabletCell, false);
}

}  // namespace game::match3scene
