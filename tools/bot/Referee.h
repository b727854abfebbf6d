#pragma once
#include <optional>

#include "match3/core/LevelRound.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/snitch/SnitchMech.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"
#include "match3/mechs/turn/TurnMech.h"

enum class Question { None, MoreTurns, GoOnDespiteSnitch, GoOnDespiteTimerBomb };
const char* NameOf(Question question);
const char* NameOf(match3::FinishMechFinishReason reason);

// Hears how a round ends and what it asks the player. Without somebody who hears the questions the round answers them
// itself, and is lost.
class Referee : match3::IFinishMechListener,
                match3::ITurnMechListener,
                match3::ISnitchMechListener,
                match3::ITimerBombMechListener {
public:
    void Attach(match3::MechApi* api);  // to be called once the round has loaded

    // Whether the round waits for the player: for a move, a booster or an answer.
    bool AwaitsPlayer(const match3::LevelRound& round) const;

    std::optional<match3::FinishMechFinishReason> end;
    Question question = Question::None;  // the question that waits for an answer

protected:
    virtual void OnAsked() {}

private:
    void Ask(Question asked) {
        question = asked;
        OnAsked();
    }
    void OnLevelRoundFinished(match3::FinishMechFinishReason reason) override { end = reason; }

    void OnTurnFailAnswerStarted() override { Ask(Question::MoreTurns); }
    void OnTurnFailAnswerFinished() override { question = Question::None; }
    void OnTurnCountChanged() override {}
    void OnSwapDone(match3::BoardCell*, match3::BoardCell*) override {}

    void OnSnitchFailAnswerStarted() override { Ask(Question::GoOnDespiteSnitch); }
    void OnSnitchFailAnswerFinished() override { question = Question::None; }
    void OnSnitchGeneratorPrepared(const match3::SnitchGenerator&) override {}
    void OnSnitchSpawnFromGenerator(match3::SnitchTile*, const match3::SnitchGenerator&) override {}
    void OnLift(match3::SnitchTile*, match3::BoardCell*) override {}
    void OnLiftFinished(match3::SnitchTile*) override {}
    void StartFatalSnitchLifting(match3::SnitchTile*) override {}
    void ShowGlove(const std::vector<match3::SnitchTile*>&, const std::vector<float>&) override {}
    void HideGlove() override {}

    void OnTimerBombFailAnswerStarted() override { Ask(Question::GoOnDespiteTimerBomb); }
    void OnTimerBombFailAnswerFinished() override { question = Question::None; }
    void OnBombTimersChanged() override {}
};
