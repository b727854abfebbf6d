/*
 * Runs the lights of a color bomb's attack and the comets that fly from it to their targets. A
 * light loops in _attacks, one for a cell, until its attack ends or this object is destroyed.
 * Comets are not kept in a member: the callback at the end of their flights holds them and
 * releases them together.
 */
#include "game/match3scene/mechs/colorbomb/ColorBombEffects.h"

#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/colorbomb/ColorBombMechView.h"

namespace game::match3scene {

ColorBombEffects::~ColorBombEffects() {
    for (auto& [cell, light] : _attacks) light->Release();
}

void ColorBombEffects::StartAttack(const match3::BoardCell* cell) {
    M3GfxAnimation& effect =
        M3Gfx::Instance().mechs.colorBomb->GetBlowEffect(*Match3Scene::Instance()->boardLayers.explosion);
    effect.MoveTo(BoardView::GetCenterPosition(cell->Pos()));
    effect.PlayLoop("attackIdle", 1, true);
    // A second attack from the same cell replaces the light. Without this release the old one
    // would loop on with no entry left to end it.
    if (auto before = _attacks.find(cell); before != _attacks.end()) before->second->Release();
    _attacks[cell] = &effect;
    Match3Scene::Instance()->PlayLevelClip("color_bomb_start");
}

void ColorBombEffects::EndAttack(const match3::BoardCell* cell) {
    auto found = _attacks.find(cell);
    // An end without a start is ignored, and makes no sound.
    if (found == _attacks.end()) return;
    found->second->PlayOnceAndRelease("attackOff");
    // The closing clip releases the light by itself, so the entry must go, or the destructor would
    // release it again.
    _attacks.erase(cell);
    Match3Scene::Instance()->PlayLevelClip("color_bomb_end");
}

void ColorBombEffects::PlayTrails(const match3::List<match3::ColorBombTrailStruct>& trails,
                                  const match3::BoardCell* origin) {
    engine::Sequence flights;
    std::vector<engine::Ref<M3GfxAnimation>> comets;
    for (const auto& trail : trails) {
        M3GfxAnimation& comet =
            M3Gfx::Instance().mechs.colorBomb->GetFlyEffect(*Match3Scene::Instance()->boardLayers.explosion);
        // The division turns milliseconds into seconds: a DelayTime of 2000 and a FlyTime of 1000
        // start the comet at 2 s and land it at 3 s. Its animation gets the same delay as its
        // flight.
        const float start = trail.DelayTime / 1000;
        comet.MoveTo(BoardView::GetCenterPosition(origin->Pos()));
        comet.PerformAnimCommand({.mode = M3GfxAnimation::PlayMode::Loop, .delay = start});
        flights.Insert(
            start, MoveTo(comet.Display(), BoardView::GetCenterPosition(trail.TargetCell->Pos()), trail.FlyTime / 1000)
                       .OnComplete([] { Match3Scene::Instance()->PlayLevelClip("color_bomb_gem_crush"); }));
        comets.emplace_back(&comet);
    }
    // Runs when the last comet has landed: with landings at 1 s and 3 s, the first waits 2 s at
    // its target. A reference that has become empty by then is skipped.
    flights.OnComplete([comets = std::move(comets)] {
        for (const auto& comet : comets)
            if (comet) comet->Release();
    });
}

}  // namespace game::match3scene
