/*
 * Marks generator cells and hides new tiles until they have fallen far enough. A new tile's view
 * is scaled to zero and noted in _coming; Update checks the list, brings the view back to full
 * scale and drops the entry.
 */
#include "game/match3scene/mechs/generator/GeneratorMechView.h"

#include <utility>

#include "core/Juggler.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"

namespace game::match3scene {

void GeneratorMechView::PerformLoad() {
    Mech()->listener = this;
    _update = core::Juggler::AddUpdateHandler([this] { Update(); });
    for (const match3::BoardCell* cell : Mech()->cellsWithGenerator) {
        M3GfxImage& mark = M3Gfx::Instance().mechs.generator->GetElement(*Match3Scene::Instance()->boardLayers.cover);
        mark.MoveTo(BoardView::GetCenterPosition(cell->Pos()));
        _elementViews.push_back(&mark);
    }
}

void GeneratorMechView::PerformClear() {
    Mech()->listener = nullptr;
    _update = nullptr;
    // Views still waiting get their scale back, or they would stay invisible after the list is
    // gone.
    for (const Coming& coming : std::exchange(_coming, {})) coming.view->Display().transform.SetScale({1, 1, 1});
    for (M3GfxImage* mark : _elementViews) mark->Release();
    _elementViews.clear();
}

void GeneratorMechView::OnGeneratorAddedTileOnBoard(match3::Tile* tile) {
    TileView* view = TilesView::Instance()->GetTileViewByModel(tile);
    if (!view) return;
    view->Display().transform.SetScale({0, 0, 1});
    // A tile added at row -1 gets firstRow 0 and is shown from row -0.3 on, shortly before it
    // fills that row.
    _coming.push_back({{view, tile, tile->Id}, tile->Pos.row + 1});
}

void GeneratorMechView::Update() {
    std::erase_if(_coming, [](const Coming& coming) {
        // Asked first, because the tile may be read only while it is still there. If it has gone,
        // the view just gets its scale back, without ShowAppear.
        const bool isStillThere = coming.IsStillThere();
        const bool hasLanded = isStillThere && coming.tile->fixedCell;  // and may have been shuffled to any row since
        if (isStillThere && !hasLanded && coming.tile->Pos.row < coming.firstRow - 0.3f) return false;
        coming.view->Display().transform.SetScale({1, 1, 1});
        if (isStillThere) coming.view->ShowAppear();
        return true;
    });
}

}  // namespace game::match3scene
