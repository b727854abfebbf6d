/*
 * Accompanies the phases of the celebration with the overlay, the announcement and a trail of
 * light for each spawned boost tile. The mech calls the listener methods in the order of its
 * phases, and the end of the third one unsubscribes everything. The handlers in _leaving serve as
 * a mark too: as long as there are some, the celebration isn't over. EndAtOnce relies on this mark
 * to hurry the round to its end when the player skips, pauses or quits.
 */
#include "game/match3scene/mechs/magictime/MagicTimeMechView.h"

#include "core/Juggler.h"
#include "engine/Guard.h"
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
#include "match3/mechs/praise/PraiseMech.h"

namespace game::match3scene {

void MagicTimeMechView::PerformLoad() {
    Mech()->listener = this;
    _leaving += core::Juggler::AddPauseHandler([this](bool paused) {
        // The return from a pause is reported here as well and needs nothing.
        if (paused) EndAtOnce();
    });
    _leaving += core::Juggler::AddQuitHandler([this] { EndAtOnce(); });
}

void MagicTimeMechView::PerformClear() {
    Mech()->listener = nullptr;
    _leaving.clear();
    _announcement.Kill();
    for (Trail& trail : _spawnTrails) {
        // The move goes first, as it still drives the display that returns to the pool.
        trail.move.Kill();
        trail.visual->Release();
    }
    _spawnTrails.clear();
    ILevelHud::Instance()->HideMagicTimeOverlay();
    // EndAtOnce may have turned clips and blasts off; the next round needs them again.
    Match3Scene::Instance()->LetClipsBeHeard(true);
    Match3Scene::Instance()->LetBlastsBeSeen(true);
}

// Who doesn't wait for the prizes has them all the same. These are neither heard nor seen, nor praised.
void MagicTimeMechView::EndAtOnce() {
    // Before the win there is nothing to cut short, so an ordinary pause leaves the round alone.
    if (!Mech()->Phase1IsStarted()) return;
    constexpr int Longest = 60'000;  // of the round's time
    Match3Scene& scene = *Match3Scene::Instance();
    scene.LetClipsBeHeard(false);
    scene.LetBlastsBeSeen(false);
    Mech()->api->PraiseMech->listener = nullptr;
    // Runs the round ahead until OnMagicTimePhase3Ended empties _leaving, or until the limit is
    // used up.
    engine::Guarded([&] { scene.EngineUpdater().Hurry(Longest, [this] { return !HasEnded(); }); });
    core::AudioController::StopSounds();
    // A completed move calls back and erases its trail from _spawnTrails, so the loop goes over a
    // list taken out of it.
    for (Trail& trail : std::exchange(_spawnTrails, {})) trail.move.Complete();
    // The rest is for a round that didn't come to its end within the limit.
    if (HasEnded()) return;
    OnMagicTimePhase2Started();  // it may still be to come
    scene.LevelRound()->TryTriggerInputAction(match3::InputActionId::Skip);
    Mech()->EndNow();
}

// What the last goal still lacked is on its way to the counter.
void MagicTimeMechView::OnMagicTimePhase1Started() {
    constexpr float UntilItLands = 1.2f;
    ILevelHud::Instance()->UpdateTurnCount();  // the hint for the last turns goes
    _announcement = engine::DelayedCall(UntilItLands, [] { ILevelHud::Instance()->ShowLevelComplete(); });
    // Kept at the beginning of the celebration, so that the win doesn't depend on the player
    // watching it to the end.
    if (!Match3Scene::Instance()->DebugMode()) ILevelGame::Instance()->KeepWin();
}

void MagicTimeMechView::OnMagicTimePhase2Started() {
    ILevelHud::Instance()->ShowMagicTimeOverlay([this] { EndAtOnce(); });
}

// Only the text goes; the overlay stays until the phase has ended.
void MagicTimeMechView::OnMagicTimePhase3Started() { ILevelHud::Instance()->HideMagicTimeText(); }

void MagicTimeMechView::OnMagicTimePhase3Ended() {
    Mech()->listener = nullptr;  // the second phase begins on time, also after the end
    // This is what makes HasEnded true and stops the hurrying.
    _leaving.clear();
    _announcement.Kill();
    ILevelHud::Instance()->HideMagicTimeOverlay();
}

void MagicTimeMechView::OnSpawnTileGenerated(match3::BoardCell* cell) {
    Match3Scene& scene = *Match3Scene::Instance();
    engine::Object& turns = ILevelHud::Instance()->TurnsTransform();
    M3GfxAnimation& trail = M3Gfx::Instance().mechs.magicTime->GetFlyEffect(turns);
    trail.PlayLoop();
    // The trail hangs under the turn counter, so the cell's place goes through the board camera to
    // a screen pixel and from there into the counter's own space.
    const engine::Vec2 pixel = scene.boardCamera->WorldToScreen(BoardView::GetCenterPosition(cell->Pos()).xy());
    engine::Tween move = MoveTo(trail.Display(), turns.transform.WorldToLocal(pixel), 1);
    move.OnComplete(While(this, [this, &trail] {
        std::erase_if(_spawnTrails, [&](const Trail& other) { return other.visual == &trail; });
        trail.Release();
    }));
    // Kept so that PerformClear and EndAtOnce can reach a trail still in flight.
    _spawnTrails.push_back({&trail, move});
    ILevelHud::Instance()->SetMagicTimeTurnsCount(Mech()->SpawnCounter());
}

// The price in turns comes from the client's settings by the type of the mech. Types not listed
// here cost nothing.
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
