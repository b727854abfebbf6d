#include "game/match3scene/mechs/colorbomb/ColorBombEffects.h"

#include "game/match3scene/Match3Scene.h"

namespace game::match3scene {

void ColorBombEffects::StartAttack(const match3::BoardCell* cell) {
    M3GfxAnimation& effect =
        M3Gfx::Instance().mechs.colorBomb.GetBlowEffect(*Match3Scene::Instance()->boardLayers.explosion);
    effect.MoveTo(BoardView::GetCenterPosition(cell->Pos()));
    effect.PlayLoop("attackIdle");
    if (auto before = _attacks.find(cell); before != _attacks.end()) before->second->Release();
    _attacks[cell] = &effect;
    Match3Scene::Instance()->PlayLevelClip("color_bomb_start");
}

void ColorBombEffects::EndAttack(const match3::BoardCell* cell) {
    auto found = _attacks.find(cell);
    if (found == _attacks.end()) return;
    found->second->PlayOnceAndRelease("attackOff");
    _attacks.erase(cell);
    Match3Scene::Instance()->PlayLevelClip("color_bomb_end");
}

void ColorBombEffects::PlayTrails(const match3::List<match3::ColorBombTrailStruct>& trails,
                                  const match3::BoardCell* origin) {
    engine::Sequence sequence;
    std::vector<M3GfxAnimation*> comets;
    for (const auto& trail : trails) {
        M3GfxAnimation& comet =
            M3Gfx::Instance().mechs.colorBomb.GetFlyEffect(*Match3Scene::Instance()->boardLayers.explosion);
        comets.push_back(&comet);
        const engine::Vec3 from = BoardView::GetCenterPosition(origin->Pos());
        const engine::Vec3 to = BoardView::GetCenterPosition(trail.TargetCell->Pos());
        comet.MoveTo(from);
        comet.PlayLoop();
        const float start = trail.DelayTime / 1000, time = trail.FlyTime / 1000;
        sequence.Insert(start, MoveTo(comet.Display(), to, time));
        sequence.InsertCall(start + time, While(this, [&comet] {
                                comet.Display().SetActive(false);
                                Match3Scene::Instance()->PlayLevelClip("color_bomb_gem_crush");
                            }));
    }
    sequence.OnComplete(While(this, [comets] {
        for (M3GfxAnimation* comet : comets) comet->Release();
    }));
    std::erase_if(_trails, [](const engine::Sequence& other) { return other.IsCompleted(); });
    _trails.push_back(sequence);
}

void ColorBombEffects::Clear() {
    for (engine::Sequence& trail : _trails) trail.Complete();
    for (auto& [cell, effect] : _attacks) effect->Release();
    _trails.clear();
    _attacks.clear();
}

}  // namespace game::match3scene
