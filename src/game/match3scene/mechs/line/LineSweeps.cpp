#include "game/match3scene/mechs/line/LineSweeps.h"

#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

void LineSweeps::Play(const match3::GridCell& cell, match3::GridOrient orient, bool isWide) {
    engine::Object& layer = *Match3Scene::Instance()->boardLayers.explosion;
    MechsGfx& gfx = M3Gfx::Instance().mechs;
    const bool isHorizontal = orient == match3::GridOrient::HOR;
    auto start = [&](match3::GridEdge edge, float degrees) -> M3GfxAnimation& {
        M3GfxAnimation& visual = isWide ? gfx.combo.GetLineBombAndBombElement(layer) : gfx.line.GetExplotion(layer);
        visual.MoveTo(BoardView::GetLocalPosition(edge.CenterPoint()));
        visual.Display().transform.SetRotation(degrees);
        _visuals.push_back(&visual);
        return visual;
    };
    M3GfxAnimation& first = isHorizontal ? start(cell.LeftEdge(), 90) : start(cell.TopEdge(), 0);
    M3GfxAnimation& second = isHorizontal ? start(cell.RightEdge(), 270) : start(cell.BottomEdge(), 180);
    first.PlayOnce("exposition");
    second.PlayOnce("exposition",
                    [this, &first, cell, orient](M3GfxAnimation& second) { FlyApart(first, second, cell, orient); });
}

void LineSweeps::FlyApart(M3GfxAnimation& first, M3GfxAnimation& second, const match3::GridCell& cell,
                          match3::GridOrient orient) {
    constexpr int Distance = 10;
    constexpr float Time = 0.6f;
    const match3::GridVector way = {orient.rowCoef() * Distance, orient.colCoef() * Distance};
    auto fly = [](M3GfxAnimation& visual, const match3::GridCell& target) {
        visual.PlayOnce("flyScale");
        return MoveTo(visual.Display(), BoardView::GetCenterPosition(target), Time).SetEase(engine::Ease::InSine);
    };
    engine::Sequence sequence;
    sequence.Insert(0, fly(first, cell - way));
    sequence.Insert(0, fly(second, cell + way));
    sequence.OnComplete(While(this, [this, &first, &second] {
        for (M3GfxAnimation* visual : {&first, &second}) {
            std::erase(_visuals, visual);
            visual->Release();
        }
    }));
    std::erase_if(_sequences, [](const engine::Sequence& other) { return other.IsCompleted(); });
    _sequences.push_back(sequence);
}

void LineSweeps::Clear() {
    for (engine::Sequence& sequence : _sequences) sequence.Kill();
    for (M3GfxAnimation* visual : _visuals) visual->Release();
    _sequences.clear();
    _visuals.clear();
}

}  // namespace game::match3scene
