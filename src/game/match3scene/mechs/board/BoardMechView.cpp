/*
 * Builds the still picture of the board in three passes: cells, stones in single gaps, then the
 * border. The first pass also collects the enabled cells in `area`, which the other two ask, so it
 * has to come first. Cell and border images are pooled and go back on clearing, whereas stones are
 * instantiated one by one and destroyed.
 */
#include "game/match3scene/mechs/board/BoardMechView.h"

#include <algorithm>

#include "game/assets/GameAssetsController.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "match3/core/ViewsDotCoder.h"

namespace game::match3scene {

void BoardMechView::PerformLoad() {
    BoardGfx& gfx = M3Gfx::Instance().board;
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.bg;
    auto place = [this](M3GfxImage& image, engine::Vec3 position) {
        image.MoveTo(position);
        _boardElements.push_back(&image);
    };
    OrderedSet<match3::GridCell> area;
    for (const match3::BoardCell* cell : Mech()->enabledCells()) {
        area.insert(cell->Pos());
        place(gfx.GetCellElement(cell->Pos().IsEven(), layer), BoardView::GetCenterPosition(cell->Pos()));
    }
    // A single missing cell would look like a lost picture in its frame.
    for (const match3::GridCell& cell : Mech()->Area().Cells()) {
        auto isThere = [&](const match3::GridCell& next) { return area.contains(next); };
        // A missing cell whose adjacent cells are all there gets a stone. Two missing cells
        // adjacent to each other get none, as each finds the other absent.
        if (isThere(cell) || !std::ranges::all_of(cell.EnumerateAdjCells(), isThere)) continue;
        _stones.push_back(
            assets::GameAssetsController::Instance()->MainM3()->InstantiateObject("Board_BgStone", &layer));
        _stones.back()->transform.SetPosition(BoardView::GetCenterPosition(cell));
    }
    for (const match3::GridNode& node : Mech()->Area().Nodes()) {
        const int code = match3::ViewsDotCoder::GetDotCodeInArea(area, node);
        // Nodes with code 0 or 15 get no border piece.
        if (code >= 1 && code <= 14) place(gfx.GetBorderElement(code, layer), BoardView::GetLocalPosition(node));
    }
}

void BoardMechView::PerformClear() {
    // Each image goes back once and is then forgotten; a second release would store it twice, and
    // two takers would share it.
    for (M3GfxImage* image : _boardElements) image->Release();
    _boardElements.clear();
    for (auto& stone : std::exchange(_stones, {}))
        if (stone) Destroy(stone.Get());
}

}  // namespace game::match3scene
