#include "game/match3scene/round/HintController.h"

#include "engine/Random.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "match3/core/M3Exception.h"
#include "match3/mechs/magictime/MagicTimeMech.h"
#include "match3/mechs/tutorial/TutorialMech.h"

namespace game::match3scene {

void HintController::Clear() {
    StopShowingHints();
    _matchMech = nullptr;
    _destShowPos = _leadShowPos = nullptr;
    _countTipMatches = 0;
}

void HintController::ScheduleHintTriggering() {
    _wait.Kill();
    _wait = engine::DelayedCall(HINT_TRIGGERING_PERIOD, While(this, [this] { TriggerHint(); }));
}

void HintController::StopShowingHints() {
    _wait.Kill();
    _hintMoves.clear();
}

void HintController::TriggerHint() {
    if (BoostMechView::CurrentInstance()->CurrentBoostID() != 0) return ScheduleHintTriggering();  // touches aim it
    const match3::MechApi& api = *_matchMech->api;
    if (_hintMoves.empty()) _hintMoves = _matchMech->GetBestAvailableMoves();
    const auto* tutorial = api.FindMech<match3::TutorialMech>();
    if (_hintMoves.empty() || api.MagicTimeMech->Phase1IsStarted() || (tutorial && tutorial->StepIsPlaying())) return;

    const match3::MatchMove& move =
        _hintMoves[static_cast<size_t>(engine::random::Below(static_cast<int>(_hintMoves.size())))];
    Match3Scene::Instance()->PlayLevelClip("pulse_gem", 0.7f);
    _destShowPos = move.destCell;
    _leadShowPos = move.leadCell;
    for (const match3::BoardCell* cell : move.EnumerateColorMatchCells()) {
        if (!cell->fixedTile) throw match3::M3Exception("HintController", "TriggerHintError");
        TilesView::Instance()->GetTileViewByModel(cell->fixedTile)->PerformHintAnimation();
    }
    constexpr float QuarterOfACell = 4;
    const match3::GridCell from = move.leadCell->Pos(), to = move.destCell->Pos();
    const engine::Vec2 way{static_cast<float>(to.col - from.col), static_cast<float>(from.row - to.row)};
    if (match3::Tile* tile = move.leadCell->fixedTile)
        TilesView::Instance()->GetTileViewByModel(tile)->AddImpulse(way * QuarterOfACell);
    ScheduleHintTriggering();
}

void HintController::OnSwapDone(const match3::BoardCell* from, const match3::BoardCell* to) {
    if (!_destShowPos || !_leadShowPos) return;
    const bool isForward = from == _leadShowPos && to == _destShowPos;
    const bool isBackward = from == _destShowPos && to == _leadShowPos;
    _countTipMatches += isForward || isBackward;
}

}  // namespace game::match3scene
