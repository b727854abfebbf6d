/*
 * Swaps two tiles in two touches: the first takes a tile with the paw, the second starts a flight
 * in which the tiles change places on the screen. Only when the flight has ended is the board
 * asked to do the same, and its answer decides how the boost finishes. _fromPos is the state
 * between the touches: it is empty until a tile is taken.
 */
#include "game/match3scene/mechs/boost/PawBoostController.h"

#include <utility>

#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/boost/BoostMechGfx.h"

namespace game::match3scene {

static TileView& ViewAt(const match3::GridCell& cell) {
    return *TilesView::Instance()->GetTileViewByModel(LevelRoundView::Instance()->GetBoardCell(cell)->fixedTile);
}

PawBoostController::~PawBoostController() {
    // Killed before the paw is released, because the steps of the swap still use this controller
    // and the paw.
    _swap.Kill();
    LetGo();
    // Swap clears the instance and makes this call itself, so it is due here only for a boost that
    // ends before a swap.
    if (CurrentInstance() == this) ILevelHud::Instance()->CallGoAwayShow();
}

void PawBoostController::Start() {
    ILevelHud::Instance()->CallGoAwayHide();
    BoostController::Start();
    CurrentInstanceAssignedEvent();
}

void PawBoostController::OnTouched(const match3::GridCell& cell) {
    // An empty _fromPos equals no cell, so this branch is for a second touch of the held tile. In
    // the next test value_or(cell) compares the cell with itself when no cell is imposed, which
    // lets any valid one pass. With (2,3) imposed, a touch of (4,3) is ignored, so the restriction
    // has to be moved or cleared before the second tile can be chosen.
    if (cell == _fromPos) {
        if (!_onlyAllowedPos) LetGo();
    } else if (!Boost()->TestCellIsValidForSwap(cell) || cell != _onlyAllowedPos.value_or(cell)) {
        return;
    } else if (!_fromPos) {
        Take(cell);
    } else {
        Swap(*_fromPos, cell);
    }
}

void PawBoostController::Take(const match3::GridCell& cell) {
    _fromPos = cell;
    _pawAnim = &M3Gfx::Instance().mechs.boost->paw.GetPaw(*Match3Scene::Instance()->boardLayers.explosion);
    _pawAnim->MoveTo(BoardView::GetLocalPosition(cell, 0.15f, 0.35f));
    _pawAnim->Display().transform.SetScale({0.3f, 0.3f, 1});
    _pawAnim->PlayOnce("take");
    Match3Scene::Instance()->PlayLevelClip("gem_change_paw");
    FirstCellSelectedEvent();
}

void PawBoostController::LetGo() {
    _fromPos.reset();
    if (_pawAnim) std::exchange(_pawAnim, nullptr)->Release();
}

void PawBoostController::Swap(const match3::GridCell& from, const match3::GridCell& to) {
    _instance.Clear();
    StopWaiting();
    OnApplayBoost();
    ILevelHud::Instance()->CallGoAwayShow();
    for (const char* sound : {"Whoosh_paw", "kung_fu_swoosh_paw"}) Match3Scene::Instance()->PlayLevelClip(sound);

    const float distance = (to - from).EuclideanMagnitude();
    // Time of one leg, of which the swap has two: 0.17 s a cell below a distance of 5, 0.1 s from
    // there on. Offsets of 3 and 4 give a distance of 5 and 0.5 s; a straight 4 takes 0.68 s.
    const float time = distance * (distance < 5 ? 0.17f : 0.1f);
    engine::Object &thrown = ViewAt(from).Display(), &other = ViewAt(to).Display();
    // Both places are read before anything moves, as the second leg still needs the one that the
    // thrown tile has left.
    const engine::Vec3 start = thrown.transform.Position(), end = other.transform.Position();
    BoardView::TransferToExplosionLayer(thrown);
    thrown.SetSiblingIndex(0);  // below the paw
    _swap = engine::Sequence();
    _swap.Insert(0, MoveTo(thrown, end, time)).Insert(0, MoveTo(_pawAnim->Display(), end, time));
    _swap.InsertCall(time, [this, &thrown, &other] {
        BoardView::TransferToExplosionLayer(other);
        BoardView::TransferToTileLayer(thrown);
        // Set to null as it is handed over, so that LetGo in the destructor does not release it a
        // second time.
        std::exchange(_pawAnim, nullptr)->PlayOnceAndRelease("takeOff");
    });
    _swap.Insert(time, MoveTo(other, start, time));
    _swap.OnComplete([this, from, to] { EndSwap(from, to); });
}

// The board swaps the tiles now, or else they are back where they were.
void PawBoostController::EndSwap(const match3::GridCell& from, const match3::GridCell& to) {
    Match3Scene::Instance()->PlayLevelClip("Whoosh_paw");
    BoardView::TransferToTileLayer(ViewAt(to).Display());
    // The board has not swapped yet, so the views are found by their old cells and moved back to
    // them. The action then starts from views that agree with the board.
    for (const auto& cell : {from, to}) ViewAt(cell).Move(cell);
    if (TryTrigger(std::make_shared<match3::TwoCellsAction>(match3::InputActionId::PawBoost, from, to)))
        Finish();
    else
        FinishUnused();
}

}  // namespace game::match3scene
