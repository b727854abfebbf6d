#include "game/match3scene/mechs/generator/GeneratorMechView.h"

#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

void GeneratorMechView::PerformLoad() {
    Mech()->listener = this;
    for (const match3::BoardCell* cell : Mech()->cellsWithGenerator) {
        M3GfxImage& mark = M3Gfx::Instance().mechs.generator->GetElement(*Match3Scene::Instance()->boardLayers.cover);
        mark.MoveTo(BoardView::GetCenterPosition(cell->Pos()));
        _elementViews.push_back(&mark);
    }
}

void GeneratorMechView::PerformClear() {
    Mech()->listener = nullptr;
    for (M3GfxImage* mark : _elementViews) mark->Release();
    _elementViews.clear();
}

void GeneratorMechView::OnGeneratorAddedTileOnBoard(match3::Tile* tile) {
    if (TileView* view = TilesView::Instance()->GetTileViewByModel(tile)) view->ShowAppear();
}

}  // namespace game::match3scene
