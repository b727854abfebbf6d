#include "game/match3scene/mechs/magictime/MagicTimeMechView.h"

#include "game/library/ControlLibrary.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "match3/mechs/bomb/BombMech.h"
#include "match3/mechs/catbomb/CatBombMech.h"
#include "match3/mechs/coin/CoinMech.h"
#include "match3/mechs/colorbomb/ColorBombMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/line/LineMech.h"

namespace game::match3scene {

void MagicTimeMechView::PerformClear() {
    Mech()->listener = nullptr;
    _announcement.Kill();
    for (Trail& trail : _spawnTrails) {
        trail.move.Kill();
        trail.visual->Release();
    }
    _spawnTrails.clear();
    ILevelHud::Instance()->HideMagicTimeOverlay();
}

// What the last goal still lacked is on its way to the counter.
void MagicTimeMechView::OnMagicTimePhase1Started() {
    constexpr float UntilItLands = 1.2f;
    _announcement = engine::DelayedCall(UntilItLands, [] { ILevelHud::Instance()->ShowLevelComplete(); });
}

void MagicTimeMechView::OnMagicTimePhase2Started() {
    ILevelHud::Instance()->ShowMagicTimeOverlay(
        [] { Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::Skip); });
}

void MagicTimeMechView::OnMagicTimePhase3Started() { ILevelHud::Instance()->HideMagicTimeText(); }
void MagicTimeMechView::OnMagicTimePhase3Ended() { ILevelHud::Instance()->HideMagicTimeOverlay(); }

void MagicTimeMechView::OnSpawnTileGenerated(match3::BoardCell* cell) {
    Match3Scene& scene = *Match3Scene::Instance();
    engine::Object& turns = ILevelHud::Instance()->TurnsTransform();
    M3GfxAnimation& trail = M3Gfx::Instance().mechs.magicTime->GetFlyEffect(turns);
    trail.PlayLoop();
    const engine::Vec2 pixel = scene.boardCamera->WorldToScreen(BoardView::GetCenterPosition(cell->Pos()).xy());
    engine::Tween move = MoveTo(trail.Display(), turns.transform.WorldToLocal(pixel), 1);
    move.OnComplete(While(this, [this, &trail] {
        std::erase_if(_spawnTrails, [&](const Trail& other) { return other.visual == &trail; });
        trail.Release();
    }));
    _spawnTrails.push_back({&trail, move});
    ILevelHud::Instance()->SetMagicTimeTurnsCount(Mech()->SpawnCounter());
}

int MagicTimeMechView::GetTurnsCostForBoostTileMech(match3::IMagicTimeBlowTileMech* mech) {
    const auto& costs = library::ControlLibrary::Instance()->Client()->magicTimeBoostCostTurns;
    if (dynamic_cast<match3::LineMech*>(mech)) return costs.line;
    if (dynamic_cast<match3::BombMech*>(mech)) return costs.bomb;
    if (dynamic_cast<match3::ColorBombMech*>(mech)) return costs.colorBomb;
    if (dynamic_cast<match3::CoinMech*>(mech)) return costs.coin;
    if (dynamic_cast<match3::CatBombMech*>(mech)) return costs.catBomb;
    return 0;
}

}  // namespace game::match3scene
