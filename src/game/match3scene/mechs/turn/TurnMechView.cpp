/*
 * Passes turn changes on to the HUD and opens the window that offers to go on when turns have run
 * out. The player's answer goes to the round as an input action, and the mech's notice that the
 * answer is finished closes the window. Swaps are handed to the hint controller, which checks them
 * against its last hint.
 */
#include "game/match3scene/mechs/turn/TurnMechView.h"

#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/mechs/input/InputActions.h"

namespace game::match3scene {

void TurnMechView::PerformLoad() {
    Mech()->listener = this;
    // An undo doesn't come through here, because both undo hooks are overridden, so the count runs
    // on through the level.
    _countOpenOutOfTurnsWin = 0;
}

void TurnMechView::PerformClear() {
    ILevelHud::Instance()->CloseOutOfTurnsWindow();
    Mech()->listener = nullptr;
}

void TurnMechView::OnTurnCountChanged() { ILevelHud::Instance()->UpdateTurnCount(); }

void TurnMechView::OnTurnFailAnswerStarted() {
    auto answer = While(this, [](int extraTurnCount, std::vector<match3::StartBoostId> extraBoostIds) {
        match3::LevelRound& round = *Match3Scene::Instance()->LevelRound();
        if (round.IsReplayPlaybackMode()) return;  // the answer stands in the replay
        round.TryTriggerInputAction(
            std::make_shared<match3::AnswerTurnFailAction>(extraTurnCount, std::move(extraBoostIds)));
    });
    // The window gets the count before it is raised: 0 the first time, 1 the second.
    ILevelHud::Instance()->OpenOutOfTurnsWindow(_countOpenOutOfTurnsWin++, answer);
}

void TurnMechView::OnTurnFailAnswerFinished() { ILevelHud::Instance()->CloseOutOfTurnsWindow(); }

void TurnMechView::OnSwapDone(match3::BoardCell* from, match3::BoardCell* to) {
    LevelRoundView::Instance()->Hints().OnSwapDone(from, to);
}

}  // namespace game::match3scene
