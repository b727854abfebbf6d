/*
 * Opens the HUD's fail window for a mech and turns the player's choice into an AnswerFailAction
 * with the caller's action id. During replay playback the choice is dropped, since the recorded
 * action supplies the answer.
 */
#include "game/match3scene/round/FailQuestion.h"

#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/mechs/input/InputActions.h"

namespace game::match3scene {

void OpenFailQuestion(BaseMechView& view, int answerActionId) {
    auto answer = While(&view, [answerActionId](bool continueSelected) {
        match3::LevelRound& round = *Match3Scene::Instance()->LevelRound();
        if (round.IsReplayPlaybackMode()) return;
        round.TryTriggerInputAction(std::make_shared<match3::AnswerFailAction>(answerActionId, continueSelected));
    });
    ILevelHud::Instance()->OpenLevelFailByMechWindow(*view.Mech(), answer);
}

}  // namespace game::match3scene
