#include "game/match3scene/mechs/board/BoardMechView.h"

#include "game/match3scene/Match3Scene.h"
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
    for (const match3::GridNode& node : Mech()->Area().Nodes()) {
        const int code = match3::ViewsDotCoder::GetDotCodeInArea(area, node);
        if (code >= 1 && code <= 14) place(gfx.GetBorderElement(code, layer), BoardView::GetLocalPosition(node));
    }
}

void BoardMechView::PerformClear() {
    for (M3GfxImage* image : _boardElements) image->Release();
    _boardElements.clear();
}

}  // namespace game::match3scene
