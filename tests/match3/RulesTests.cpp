/*
 * Checks the frame around the matches: how turns run out and are bought, how a round ends, how
 * goals are loaded and counted, and when praise is given. Most tests start from the same six
 * tiles, where one known swap makes a match. A watcher collects the endings and counts the
 * questions about more turns, so a test can show that an ending came once or not at all. Answers
 * and exits go in as input actions, whose result says whether the round took them.
 */
#include <gtest/gtest.h>

#include "match3/TestRound.h"
#include "match3/core/LoadingResult.h"
#include "match3/core/MechApiStateData.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/praise/PraiseMech.h"
#include "match3/mechs/score/ScoreMech.h"
#include "match3/mechs/turn/TurnMech.h"

namespace match3 {
namespace {

// Hears how the round ends and whether it asks for more turns.
class EndWatcher : public IFinishMechListener, public ITurnMechListener {
public:
    // Takes the listener's place in both mechs, so a test that wants one of them silent has to
    // clear it after this.
    explicit EndWatcher(TestRound& test) {
        test.api->FinishMech->listener = this;
        test.api->TurnMech->listener = this;
    }
    std::vector<FinishMechFinishReason> ends;
    int questions = 0;

private:
    void OnLevelRoundFinished(FinishMechFinishReason reason) override { ends.push_back(reason); }
    void OnTurnFailAnswerStarted() override { ++questions; }
    void OnTurnCountChanged() override {}
    void OnTurnFailAnswerFinished() override {}
    void OnSwapDone(BoardCell*, BoardCell*) override {}
};
using Ends = std::vector<FinishMechFinishReason>;

bool Answer(TestRound& test, int turns) {
    // Is true only if the round accepts the answer. Zero turns means that the player gives up.
    return test.round.TryTriggerInputAction(std::make_shared<AnswerTurnFailAction>(turns));
}

constexpr const char* OneMove = "212\n131";
bool MakeMatch(TestRound& test) {
    // A swap is refused while the board moves, so this waits first.
    test.PassUntilRest();
    return test.Swap({0, 1}, {1, 1});
}

TEST(Turns, WhenTheLastIsSpentThePlayerMayBuyMoreOnce) {
    TestRound test(OneMove, {.turns = 1});
    EndWatcher referee(test);
    EXPECT_FALSE(Answer(test, 5)) << "nobody asked";
    EXPECT_TRUE(MakeMatch(test));
    test.Pass(5000);
    EXPECT_EQ(referee.questions, 1);
    EXPECT_TRUE(Answer(test, 5));
    EXPECT_FALSE(Answer(test, 5)) << "a second tap";
    // The match used up the single turn, so what is left is just what was bought.
    EXPECT_EQ(test.api->TurnMech->TurnsCountBalance().LeftCount(), 5);
    test.PassUntilRest();
    EXPECT_EQ(referee.ends, Ends());
    // The two are the swap and the one answer that was accepted.
    EXPECT_EQ(test.api->InputMech->GetActionLogItems().size(), 2u) << "refused answers aren't logged";
}

TEST(Turns, ThatWereBoughtCountEvenInADamagedLevel) {
    TestRound test(OneMove, {.turns = -100});
    EndWatcher referee(test);
    test.Pass(5000);
    EXPECT_TRUE(Answer(test, 5));
    // The bought turns aren't added to the -100, which would leave -95 and no way to play on.
    EXPECT_EQ(test.api->TurnMech->TurnsCountBalance().LeftCount(), 5);
}

TEST(Turns, WithoutAnAnswerTheRoundIsLost) {
    TestRound test(OneMove, {.turns = 0});
    EndWatcher referee(test);
    // No move is needed: a level that starts without turns asks as soon as it runs.
    test.Pass(10);
    EXPECT_EQ(referee.questions, 1);
    // The loss is told within this call, before any more time passes.
    EXPECT_TRUE(Answer(test, 0));
    EXPECT_EQ(referee.ends, Ends{FinishMechFinishReason::PlayerLostRoundByTurns});
    test.Pass(10000);
    EXPECT_EQ(referee.ends.size(), 1u);
    EXPECT_FALSE(test.Swap({0, 1}, {1, 1})) << "the board never rests again";
}

// The loss is charged while the others are still being asked what they do at rest.
TEST(Finish, ALossThatNobodyIsAskedAboutIsToldAllTheSame) {
    TestRound test(OneMove, {.turns = 1});
    EndWatcher referee(test);
    // Must follow the watcher's constructor, which has just set it. The finish mech keeps its
    // listener, so the ending is still heard.
    test.api->TurnMech->listener = nullptr;
    MakeMatch(test);
    test.Pass(5000);
    EXPECT_EQ(referee.ends, Ends{FinishMechFinishReason::PlayerLostRoundByTurns});
}

TEST(Finish, ARoundIsWonOnceWithTheTurnsThatAreLeft) {
    TestRound test(OneMove, {.turns = 7, .goals = R"([{"dmi":20,"smi":40,"c":3,"si":1}])"});
    EndWatcher referee(test);
    MakeMatch(test);
    // Winning takes a while after the last goal is met, so the time is generous.
    test.Pass(60000);
    EXPECT_EQ(referee.ends, Ends{FinishMechFinishReason::PlayerWonRound});
    EXPECT_EQ(test.api->ScoreMech->counts.win, 1);
    // One of the 7 turns went into the match, and the other 6 are counted at the win.
    EXPECT_EQ(test.api->ScoreMech->counts.turn, 6);
    EXPECT_EQ(test.api->ScoreMech->counts.goal, 3);
}

TEST(Finish, ThePlayerMayLeaveWhileTheRoundIsOpen) {
    auto exit = std::make_shared<PlainAction>(InputActionId::Exit);
    TestRound test(OneMove);
    EndWatcher referee(test);
    test.round.TryTriggerInputAction(exit);
    // The second exit finds the round closed and adds no ending.
    test.round.TryTriggerInputAction(exit);
    EXPECT_EQ(referee.ends, Ends{FinishMechFinishReason::PlayerQuitRound});
    // Turns left over are counted for a win but not for leaving.
    EXPECT_EQ(test.api->ScoreMech->counts.turn, 0);

    TestRound outOfTurns(OneMove, {.turns = 0});
    EndWatcher other(outOfTurns);
    outOfTurns.round.TryTriggerInputAction(exit);
    // With no turns from the start the round isn't open to an exit, so no ending is told.
    EXPECT_EQ(other.ends, Ends());
}

// Left while a match waits to blow that would complete the goals.
TEST(Finish, ARoundThatWasLeftIsNotWonAfterwards) {
    TestRound test(OneMove, {.goals = R"([{"dmi":20,"smi":40,"c":3,"si":1}])"});
    EndWatcher referee(test);
    MakeMatch(test);
    // The swap has only begun, so the match blows after the player has left. It still completes
    // the goals, but the first ending stands and no win is counted.
    test.round.TryTriggerInputAction(InputActionId::Exit);
    test.Pass(60000);
    EXPECT_TRUE(test.api->GoalMech->TestAllRoundGoalsCompleted());
    EXPECT_EQ(referee.ends, Ends{FinishMechFinishReason::PlayerQuitRound});
    EXPECT_EQ(test.api->ScoreMech->counts.win, 0);
}

// ---- Goals

TEST(Goals, LevelsWithImpossibleOnesAreRefused) {
    struct Case {
        const char* goals;
        int result;
    };
    constexpr int Throws = -1;
    const std::string one = R"({"dmi":20,"smi":40,"c":9,"si":1})", special = R"({"dmi":21,"smi":40,"c":9,"si":1})";
    const std::string four = one + "," + one + "," + one + "," + one;
    // Turns a thrown M3Exception into a number, so that both ways of refusing a level can be
    // compared alike. Another kind of exception gets through and fails the test.
    auto load = [&](const std::string& goals) {
        try {
            return TestRound(OneMove, {.goals = "[" + goals + "]"}).loadingResult;
        } catch (const M3Exception&) {
            return Throws;
        }
    };
    // Four round goals are the most, and a special one doesn't count among them.
    EXPECT_EQ(load(four + "," + special), LoadingResult::OK);
    EXPECT_EQ(load(four + "," + one), Throws);
    EXPECT_EQ(load(R"({"dmi":20,"smi":40,"c":10000,"si":1})"), LoadingResult::OK);
    EXPECT_EQ(load(R"({"dmi":20,"smi":40,"c":10001,"si":1})"), Throws);
    // The limit of 10000 holds for the sum too, and here the special goal does count: 9 + 9999 is
    // too much.
    EXPECT_EQ(load(one + R"(,{"dmi":21,"smi":40,"c":9999,"si":1})"), Throws) << "10008 together";
    EXPECT_EQ(load(R"({"dmi":20,"smi":60,"c":9,"si":1})"), Throws) << "nobody provides it";
    EXPECT_EQ(load(special), LoadingResult::NO_ROUND_GOALS);
    // Without "c" there is nothing to collect, so the goal would be complete at once.
    EXPECT_EQ(load(R"({"dmi":20,"smi":40,"si":1})"), LoadingResult::ROUND_GOAL_COMPLETE_ON_START);
    EXPECT_EQ(load(one + R"(,{"dmi":21,"smi":40,"si":1})"), LoadingResult::SPECIAL_GOAL_COMPLETE_ON_START);
}

TEST(Goals, EachCountsUntilItIsComplete) {
    TestRound test(OneMove, {.goals = R"([{"dmi":20,"smi":40,"c":2,"si":1},{"dmi":20,"smi":40,"c":9,"si":1},
                                          {"dmi":21,"smi":40,"c":9,"si":1},{"dmi":20,"smi":40,"c":9,"si":2}])"});
    const GoalMech& goals = *test.api->GoalMech;
    auto counts = [&] {
        std::string text;
        // All four goals have the same provider, so asking for that of the first one lists them
        // all.
        for (const Goal* goal : goals.EnumerateGoalsOfProvider(goals.RoundGoals()[0].ProviderMech))
            text += std::to_string(goal->Progress.CurrentCount()) + " ";
        return text;
    };
    test.PassUntilRest();
    auto before = test.api->SaveState();
    MakeMatch(test);
    test.PassUntilRest();
    // The match blows three 1s. The first goal stops at its 2, the second gets 3, the one for 2s
    // gets none, and the special one gets 3.
    EXPECT_EQ(counts(), "2 3 0 3 ");  // the special one stands last
    // The sum of 2 and 3 from the round goals; the 3 of the special goal is left out.
    EXPECT_EQ(test.api->ScoreMech->counts.goal, 5);
    EXPECT_EQ(test.api->ScoreMech->counts.match, 1);
    // Goals, score and turns must all go back to what they were before the match.
    test.api->LoadState(*before);
    EXPECT_EQ(counts(), "0 0 0 0 ");
    EXPECT_EQ(test.api->ScoreMech->counts.match, 0);
    EXPECT_EQ(test.api->TurnMech->TurnsCountBalance().CurrentCount(), 0);
}

TEST(Goals, CanBeSetAndStandByWhoCountsThem) {
    TestRound test(OneMove, {.goals = R"([{"dmi":20,"smi":40,"c":2,"si":1},{"dmi":20,"smi":42,"c":1},
                                          {"dmi":20,"smi":40,"c":9,"si":2}])"});
    GoalMech& goals = *test.api->GoalMech;
    std::vector<size_t> sizes;
    // The third goal joins the first because the same mech counts both, although another stands
    // between them in the level.
    for (const auto& group : goals.RoundGoalGroupInfos()) {
        sizes.push_back(group.Goals.size());
        for (const Goal* goal : group.Goals) {
            // Asked before each goal is set, so the answer must stay false until the last one is
            // done. A count of 9 is enough for the largest of them.
            EXPECT_FALSE(goals.TestAllRoundGoalsCompleted());
            goals.FindRoundGoal(group.ProvideMech, goal->SubId)->SetCount(9);
        }
    }
    EXPECT_EQ(sizes, (std::vector<size_t>{2, 1}));
    EXPECT_TRUE(goals.TestAllRoundGoalsCompleted());
}

// ---- Praise

class Audience : public IPraiseMechListener {
public:
    std::vector<PraiseId> heard;
    void OnPraiseIsNeedToShow(PraiseId praiseId) override { heard.push_back(praiseId); }
};

TEST(Praise, OnlyTheBestIsHeardAtARest) {
    struct Case {
        int matches;
        bool combo, isStopped;
        std::vector<PraiseId> heard;
    };
    for (const Case& play : {Case{2, false, false, {}},
                             {3, false, false, {PraiseId::AUTO_MATCH}},
                             {4, true, false, {PraiseId::COMBO}},
                             {3, true, true, {}}}) {
        TestRound test(OneMove);
        Audience audience;
        PraiseMech& praise = *test.api->PraiseMech;
        // Must not count: together with the two blows of the first case it would make three, and
        // three are enough for praise.
        praise.OnMatchBlow();  // before anybody listens
        praise.listener = &audience;
        for (int i = 0; i < play.matches; ++i) praise.OnMatchBlow();
        if (play.combo) praise.OnBoostPairComboActivate();
        if (play.isStopped) praise.OnStopShowPrize();
        praise.ReactOnStability();
        // The first rest uses up what was gathered, so a second one must add nothing.
        praise.ReactOnStability();
        EXPECT_EQ(audience.heard, play.heard);
    }
}

}  // namespace
}  // namespace match3
