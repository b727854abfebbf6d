/*
 * Draws dirt over cells, hides the tiles in it and frames each connected patch. _dirts holds the
 * pictures and _surroundings the borders and the buried tile, both by cell. PerformLoad fills
 * them, the callbacks change them cell by cell, and PerformClear gives all pictures back.
 */
#include "game/match3scene/mechs/dirt/DirtMechView.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {
namespace {

DirtMechGfx& DirtGfx() { return *M3Gfx::Instance().mechs.dirt; }
engine::Object& DirtLayer() { return *Match3Scene::Instance()->boardLayers.cover; }

void PlayBlow(const match3::BoardCell* cell) {
    PlayEffect(cell->Pos(), DirtGfx().GetBlow(*Match3Scene::Instance()->boardLayers.explosion));
}

}  // namespace

void DirtMechView::PerformLoad() {
    Mech()->listener = this;
    for (const auto& [cell, level] : Mech()->elementLevelsByCell()) {
        // The level picks the animation by name: level 2 plays "idle2". So each level the mech can
        // report needs such a state.
        _dirts.Put(cell, DirtGfx().GetElement(DirtLayer())).PlayOnce("idle" + std::to_string(level));
        _surroundings[cell].buried = cell->fixedTile;
        if (TileView* tile = TilesView::Instance()->GetTileViewByModel(cell->fixedTile)) tile->HideDisplay();
    }
    // A second pass, because TrySetBorders needs the cell's entry in _surroundings, and because
    // dirt and borders share a layer.
    for (const auto& [cell, level] : Mech()->elementLevelsByCell()) TrySetBorders(cell);  // on top of all dirt
}

void DirtMechView::PerformClear() {
    Mech()->listener = nullptr;
    _dirts.Clear();
    for (auto& [cell, surroundings] : std::exchange(_surroundings, {})) ReleaseBorders(surroundings);
}

void DirtMechView::ReleaseBorders(const Surroundings& surroundings) {
    for (M3GfxImage* border : surroundings.borders)
        if (border) border->Release();
}

void DirtMechView::TrySetBorders(const match3::BoardCell* cell) {
    const std::array sides = {cell->UpCell, cell->DownCell, cell->RightCell, cell->LeftCell};
    constexpr std::array Rotations = {0.f, 180.f, 270.f, 90.f};  // the picture shows the upper one
    // One index serves sides, Rotations and borders alike, so all three must keep the order up,
    // down, right, left. A lone cell gets four borders. Of two cells side by side, the left one
    // gets none at index 2. The board's rim, where the side is null, counts as a place without
    // dirt.
    for (size_t i = 0; i < sides.size(); ++i) {
        M3GfxImage*& border = _surroundings.at(cell).borders[i];
        if (border || (sides[i] && Mech()->elementLevelsByCell().contains(sides[i]))) continue;
        border = &DirtGfx().GetBorder(DirtLayer());
        border->MoveTo(BoardView::GetCenterPosition(cell->Pos()));
        border->Display().transform.SetRotation(Rotations[i]);
    }
}

void DirtMechView::OnDirtElementLevelChanged(match3::BoardCell* elementCell, int elementLevel) {
    _dirts.At(elementCell).PlayOnce("idle" + std::to_string(elementLevel));
    PlayBlow(elementCell);
}

void DirtMechView::OnDirtElementDestroyed(match3::BoardCell* elementCell) {
    _dirts.Remove(elementCell);
    PlayBlow(elementCell);
    // A copy, since erasing the entry would destroy what is still needed below.
    const Surroundings surroundings = _surroundings.at(elementCell);
    _surroundings.erase(elementCell);
    ReleaseBorders(surroundings);
    if (TileView* tile = TilesView::Instance()->GetTileViewByModel(surroundings.buried)) tile->ShowDisplay();
    // Neighbours now lie open on this side. They get a border there only if the mech has already
    // taken this cell out of elementLevelsByCell. Borders they have are kept.
    for (const match3::BoardCell* neighbor : elementCell->EnumerateAdjCells())
        if (_surroundings.contains(neighbor)) TrySetBorders(neighbor);
}

}  // namespace game::match3scene
