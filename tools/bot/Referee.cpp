/*
 * Hooks a referee into a round's mechs, whose calls then set end and question, and tells from
 * these two and the board whether the round waits for the player.
 */
#include "bot/Referee.h"

#include "match3/core/MechApi.h"
#include "match3/mechs/input/InputMech.h"

using namespace match3;

void Referee::Attach(MechApi* api) {
    // Forgets the round before, so that one referee can serve several rounds in turn.
    end = {};
    question = Question::None;
    api->FinishMech->listener = this;
    api->TurnMech->listener = this;
    // A level without snitches or timer bombs has no such mech to listen to.
    if (auto* snitches = api->FindMech<SnitchMech>()) snitches->listener = this;
    if (auto* bombs = api->FindMech<TimerBombMech>()) bombs->listener = this;
}

bool Referee::AwaitsPlayer(const LevelRound& round) const {
    if (end || round.IsReplayPlaybackMode()) return false;
    // An open question counts even while the board is still moving; a move needs it stable and
    // input enabled.
    return question != Question::None ||
           (round.MechApi()->SystemIsStable() && round.MechApi()->InputMech->IsInputEnabled());
}

const char* NameOf(Question question) {
    switch (question) {
        case Question::None: break;
        case Question::MoreTurns: return "more turns?";
        case Question::GoOnDespiteSnitch: return "go on despite the snitch?";
        case Question::GoOnDespiteTimerBomb: return "go on despite the timer bomb?";
    }
    // SteppedRound::HasEnded takes this empty name to mean that nothing has lost the round.
    return "";
}

const char* NameOf(FinishMechFinishReason reason) {
    switch (reason) {
        case FinishMechFinishReason::PlayerWonRound: return "won";
        case FinishMechFinishReason::PlayerWonRoundByHack: return "won by debug";
        case FinishMechFinishReason::PlayerLostRoundByTurns: return "lost by turns";
        case FinishMechFinishReason::PlayerLostRoundByTimerBomb: return "lost by timer bomb";
        case FinishMechFinishReason::PlayerLostRoundByShuffle: return "lost by shuffle";
        case FinishMechFinishReason::PlayerLostRoundBySnitch: return "lost by snitch";
        case FinishMechFinishReason::PlayerQuitRound: return "quit";
    }
    return "?";
}
