/*
 * Moves the views of falling tiles after the model. A started process puts a position updating
 * lock on its tile's view and gets an entry in the map; Update then moves that view every frame,
 * and the end of the process sets it down, takes the lock off and drops the entry. Lock and entry
 * thus come and go together, except on a revert, which drops the entries alone.
 */
#include "game/match3scene/mechs/gravity/GravityMechView.h"

#include "core/Juggler.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/mechs/gravity/GravityMoveProcess.h"

namespace game::match3scene {

void GravityMechView::PerformLoad() {
    Mech()->listener = this;
    _update = core::Juggler::AddUpdateHandler([this] { Update(); });
    // Processes that began before the listener was set are taken up here.
    for (match3::GravityMoveProcess* process : Mech()->moveProcesses()) OnGravityMoveProcessStarted(process);
}

void GravityMechView::PerformClear() {
    Mech()->listener = nullptr;
    _update = nullptr;
    for (auto& [process, falling] : _tileViewsByMoveProcess)
        if (falling.IsStillThere()) falling.view->RemovePositionUpdatingLock();
    _tileViewsByMoveProcess.clear();
}

// Its processes end without a word, and all tile views go.
void GravityMechView::OnRevertTurnIsAboutToApply() { _tileViewsByMoveProcess.clear(); }

void GravityMechView::OnGravityMoveProcessStarted(match3::GravityMoveProcess* process) {
    TileView* view = TilesView::Instance()->GetTileViewByModel(process->tile);
    if (!view) return;
    view->AddPositionUpdatingLock();
    _tileViewsByMoveProcess[process] = {view, process->tile, process->tile->Id};
}

void GravityMechView::Update() {
    const double time = Match3Scene::Instance()->EngineUpdater().passedTime;
    for (auto& [process, falling] : _tileViewsByMoveProcess)
        if (falling.IsStillThere()) falling.view->Move(process->GetExpectedTilePosition(time));
}

void GravityMechView::OnGravityMoveProcessFinished(match3::GravityMoveProcess* process) {
    auto found = _tileViewsByMoveProcess.find(process);
    // A tile without a view at the start of its fall got no entry.
    if (found == _tileViewsByMoveProcess.end()) return;
    if (found->second.IsStillThere()) {
        TileView& view = *found->second.view;
        // The last frame may have come before the end of the curve, so the view gets the model's
        // own position.
        view.Move(found->second.tile->Pos);
        view.ShowFall(match3::GridDir::DOWN);
        view.RemovePositionUpdatingLock();
        Match3Scene::Instance()->PlayLevelClip("gem_fall");
    }
    _tileViewsByMoveProcess.erase(process);
}

}  // namespace game::match3scene
