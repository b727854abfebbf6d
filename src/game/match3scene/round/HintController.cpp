/*
 * Waits for a pause, picks a move at random from the match mech's best ones, pulses its tiles and
 * nudges the leading tile towards its target. Each shown hint schedules the next, so hints repeat
 * until StopShowingHints or until there is nothing to show. The cells of the last hint are kept,
 * so that OnSwapDone can tell whether the player followed it.
 */
#include "game/match3scene/round/HintController.h"

#include "engine/Random.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "match3/core/M3Exception.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "match3/mechs/nearbypos/NearbyPosActionMech.h"
#include "match3/mechs/tutorial/TutorialMech.h"
#include "ui/framework/WindowManager.h"

namespace game::match3scene {

void HintController::Clear() {
    StopShowingHints();
    _matchMech = nullptr;
    _destShowPos = _leadShowPos = nullptr;
    _countTipMatches = 0;
}

void HintController::ScheduleHintTriggering() {
    // There is one timer at most: scheduling again restarts the full wait.
    _wait.Kill();
    _wait = engine::DelayedCall(HINT_TRIGGERING_PERIOD, While(this, [this] { TriggerHint(); }));
}

void HintController::StopShowingHints() {
    _wait.Kill();
    // The board is about to change, so the moves found for this rest are no longer valid and the
    // next hint must search anew.
    _hintMoves.clear();
}

// Such as a colour bomb with anything.
static std::pair<match3::BoardCell*, match3::BoardCell*> TurnWithoutMatch(const match3::MechApi& api) {
    // Takes the first pair that qualifies, not the best one. Neighbours are null at the edge of
    // the board.
    for (match3::BoardCell* cell : api.EnabledBoardCells())
        for (match3::BoardCell* other : {cell->RightCell, cell->DownCell, cell->LeftCell, cell->UpCell})
            if (other && api.NearbyPosActionMech->WillTriggerWithGuaranteedTurnRegardlessTileColors(cell, other))
                return {cell, other};
    return {};
}

void HintController::TriggerHint() {
    const match3::MechApi& api = *_matchMech->api;
    const auto* tutorial = api.FindMech<match3::TutorialMech>();
    const bool isTaught = tutorial && tutorial->StepIsPlaying();
    if (isTaught || BoostMechView::CurrentInstance()->CurrentBoostID() != 0 ||
        ui::WindowManager::Instance()->HasOpenedWindows())  // touches are for that, until it ends
        return ScheduleHintTriggering();
    // Unlike the case above, this doesn't schedule again: hints stay off until someone else calls
    // ScheduleHintTriggering.
    if (api.MagicTimeMech->Phase1IsStarted()) return;
    // The search is made once per rest; later hints pick from the same list.
    if (_hintMoves.empty()) _hintMoves = _matchMech->GetBestAvailableMoves();
    if (_hintMoves.empty()) {  // there may be a boost tile that needs no match
        // When no such pair exists either, nothing is scheduled and hinting ends for this rest.
        if (const auto [from, to] = TurnWithoutMatch(api); from) Show(*from, *to, {from, to});
        return;
    }
    // Below gives an index from 0 to size - 1, so the list must not be empty here.
    const match3::MatchMove& move =
        _hintMoves[static_cast<size_t>(engine::random::Below(static_cast<int>(_hintMoves.size())))];
    Show(*move.leadCell, *move.destCell, move.EnumerateColorMatchCells());
}

void HintController::Show(const match3::BoardCell& lead, const match3::BoardCell& dest, const match3::CellList& cells) {
    Match3Scene::Instance()->PlayLevelClip("pulse_gem", 0.7f);
    _destShowPos = &dest;
    _leadShowPos = &lead;
    for (const match3::BoardCell* cell : cells) {
        // Every highlighted cell must hold a fixed tile. The throw also skips the scheduling at
        // the end.
        if (!cell->fixedTile) throw match3::M3Exception("HintController", "TriggerHintError");
        TilesView::Instance()->GetTileViewByModel(cell->fixedTile)->PerformHintAnimation();
    }
    constexpr float Speed = 4;  // with it the tile swings a quarter of a cell away
    const match3::GridCell from = lead.Pos(), to = dest.Pos();
    // Rows grow downwards but y grows upwards, so the rows are subtracted the other way round:
    // from row 3 to row 2 gives y = 1, an impulse of 4 upwards.
    const engine::Vec2 way{static_cast<float>(to.col - from.col), static_cast<float>(from.row - to.row)};
    if (match3::Tile* tile = lead.fixedTile) TilesView::Instance()->GetTileViewByModel(tile)->AddImpulse(way * Speed);
    ScheduleHintTriggering();
}

void HintController::OnSwapDone(const match3::BoardCell* from, const match3::BoardCell* to) {
    if (!_destShowPos || !_leadShowPos) return;
    // A swap of the two cells counts in either direction. The pair outlives StopShowingHints, so
    // it still counts once the board is moving.
    const bool isForward = from == _leadShowPos && to == _destShowPos;
    const bool isBackward = from == _destShowPos && to == _leadShowPos;
    _countTipMatches += isForward || isBackward;
}

}  // namespace game::match3scene
