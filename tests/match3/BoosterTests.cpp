/*
 * Uses boosters the way input does: an action object goes to the round, which answers whether it
 * took it, and the tests then compare board, turns and counters. Game plays moves and keeps a text
 * of the state after each, so that a turn taken back can be compared with what was there before.
 * BoughtTurns carries such a game past its last turn and buys more. BroomLog listens to the broom
 * and writes its events down with their times.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "match3/TestRound.h"
#include "match3/mechs/boost/BoostMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/turn/TurnMech.h"

namespace match3 {
namespace {

std::shared_ptr<BaseInputAction> At(int id, GridCell pos) { return std::make_shared<CellAction>(id, pos); }
std::shared_ptr<BaseInputAction> Paw(GridCell from, GridCell to) {
    return std::make_shared<TwoCellsAction>(InputActionId::PawBoost, from, to);
}
const std::shared_ptr<BaseInputAction> Revert = std::make_shared<PlainAction>(InputActionId::RevertTurnBoost);
const std::shared_ptr<BaseInputAction> Broom = std::make_shared<PlainAction>(InputActionId::BroomBoost);

TEST(Boosters, DoTheirWorkAndSpendNoTurn) {
    struct Case {
        std::shared_ptr<BaseInputAction> action;
        // Counted from the trigger; 0 means that the board has changed as soon as the action
        // returns.
        int time;  // until it shows
        const char* boardAfter;
    };
    for (const Case& use : {Case{At(InputActionId::WhipBoost, {1, 1}), 717, "1234\n2.41\n3412"},
                            {At(InputActionId::MaulBoost, {1, 1}), 667 + 160, "1.34\n...1\n3.12"},
                            {At(InputActionId::LineTransformerBoost, {1, 1}), 0, "1234\n2-41\n3412"},
                            {Paw({0, 0}, {2, 3}), 0, "2234\n2341\n3411"}}) {
        TestRound test("1234\n2341\n3412");
        test.PassUntilRest();
        EXPECT_TRUE(test.round.TryTriggerInputAction(use.action));
        // Stops one step short, where the board must still differ, and the next Pass adds the last
        // step. The whip is thus checked at 716 and at 717. Boosters that work at once skip the
        // first check.
        test.Pass(use.time - 1);
        EXPECT_TRUE(use.time == 0 || test.Board() != use.boardAfter) << use.action->ToString();
        test.Pass(use.time > 0);
        EXPECT_EQ(test.Board(), use.boardAfter) << use.action->ToString();
        test.PassUntilRest();
        EXPECT_EQ(test.api->TurnMech->TurnsCountBalance().CurrentCount(), 0);
        // Counted by booster, so one entry means that no other booster was set off along the way.
        EXPECT_EQ(test.api->BoostMech->successfulTriggerCountsById.size(), 1u);
        EXPECT_TRUE(test.round.WasAssisted());
    }
}

TEST(Boosters, RefuseWhatTheyCantWorkOn) {
    TestRound test("12.4\n2-41\n#412");
    test.PassUntilRest();
    // Refused are cells off the board, the hole at 0,2, a line on the tile that already is one, a
    // paw with twice the same cell or with the # at 2,0, a revert before any turn, and a broom
    // with nothing to sweep.
    for (const auto& action :
         {At(InputActionId::WhipBoost, {-1, 0}), At(InputActionId::MaulBoost, {0, 99}),
          At(InputActionId::LineTransformerBoost, {0, 2}), At(InputActionId::LineTransformerBoost, {9, 0}),
          At(InputActionId::LineTransformerBoost, {1, 1}), Paw({0, 0}, {0, 0}), Paw({0, 0}, {0, 2}),
          Paw({2, 0}, {0, 0}), Paw({0, 0}, {-1, 0}), Revert, Broom})
        EXPECT_FALSE(test.round.TryTriggerInputAction(action)) << action->ToString();
    EXPECT_FALSE(test.round.WasAssisted());
    EXPECT_TRUE(test.api->BoostMech->successfulTriggerCountsById.empty());
    // A refused action leaves no trace in the log, the trigger counts or the assisted mark.
    EXPECT_TRUE(test.api->InputMech->GetActionLogItems().empty());
    EXPECT_TRUE(test.round.TryTriggerInputAction(At(InputActionId::WhipBoost, {2, 0}))) << "an element may stand there";
}

TEST(Boosters, SayWhereTheyCanBeUsed) {
    TestRound test("12.4\n2-41\n#412", {.blocks = {LevelBlock("bubble", 6, R"({"lvl":1,"bubbles":[0]})")}});
    BoostMech& boosts = *test.api->BoostMech;
    std::string whip, maul, line, paw;
    for (const BoardCell* cell : test.api->BoardCells()) {
        // The board has more cells than the drawing. Skipping them leaves twelve letters, four for
        // each drawn row.
        if (cell->Pos().row > 2 || cell->Pos().col > 3) continue;
        whip += boosts.whipBoost.TestCellIsValidForApply(cell->Pos()) ? 'x' : '.';
        maul += boosts.maulBoost.TestCellIsValidForApply(cell->Pos()) ? 'x' : '.';
        line += boosts.lineTransformerBoost.TestCellIsValidForApply(cell->Pos()) ? 'x' : '.';
        paw += boosts.pawBoost.TestCellIsValidForSwap(cell->Pos()) ? 'x' : '.';
    }
    // Stricter than the trigger: this says no to the # at 2,0, where the round accepted a whip in
    // the test above.
    EXPECT_EQ(whip, "xx.xxxxx.xxx");
    EXPECT_EQ(maul, "xxxxxxxxxxxx");
    // The line is refused at the bubble in 0,0, the hole in 0,2, the line in 1,1 and the # in 2,0.
    EXPECT_EQ(line, ".x.xx.xx.xxx");
    EXPECT_EQ(paw, "xx.xxxxx.xxx");
    EXPECT_FALSE(boosts.whipBoost.TestCellIsValidForApply({9, 9}));
}

// The tile above it has to learn that the way down is still shut.
TEST(LineTransformer, TilesGoOnSlidingPastItsLine) {
    // The row "v-" isn't part of the board, so row 1 is "23". The 2 becomes a line and the 3 is
    // struck away. The # blocks the gap from above, so the 1 has to slide in sideways, past the
    // line, which gives "-1".
    TestRound test("v-\n1#\n23\n45");
    test.PassUntilRest();
    test.round.TryTriggerInputAction(At(InputActionId::LineTransformerBoost, {1, 0}));
    test.round.TryTriggerInputAction(At(InputActionId::WhipBoost, {1, 1}));
    test.PassUntilRest();
    // Skips the top row: two cells and a line break.
    EXPECT_EQ(test.Board().substr(3), "-1\n45");
}

TEST(Paw, WhatItMatchesBlowsAtTheNextRest) {
    TestRound test("1123\n2341\n3412");
    test.PassUntilRest();
    // Exchanging the 2 with the 1 below makes the top row 1113. Its three 1s are gone at the next
    // rest, and the 2 stays in the bottom row.
    test.round.TryTriggerInputAction(Paw({0, 2}, {2, 2}));
    test.PassUntilRest();
    EXPECT_EQ(test.Board(), "...3\n2341\n3422");
}

// ---- Taking turns back

class Game {
public:
    Game() { test.PassUntilRest(); }
    TestRound test{"vvvv\n1121\n3414\n5633\n2155", {.turns = 3, .colors = {1, 2, 3, 4, 5, 6, 8}}};
    // Needs at least one available move, since the first is taken unasked. The state is stored
    // after the rest, so states[n] is the one after n moves.
    void Play() {
        auto moves = test.api->MatchMech->GetBestAvailableMoves();
        test.Swap(moves.front().leadCell->Pos(), moves.front().destCell->Pos());
        test.PassUntilRest();
        states.push_back(State());
    }
    bool TakeBack() {
        const bool done = test.round.TryTriggerInputAction(Revert);
        test.PassUntilRest();
        return done;
    }
    // Board, turns left and progress of the first goal: a turn taken back has to restore all
    // three.
    std::string State() {
        return fmt::format("{}\n{} {}", test.Board(), test.api->TurnMech->TurnsCountBalance().LeftCount(),
                           test.api->GoalMech->RoundGoals()[0].Progress.CurrentCount());
    }
    // Has to stand below the round it reads, because members are set up in the order they are
    // declared. The first entry is made before the constructor's body lets the board rest.
    std::vector<std::string> states{State()};
};

TEST(RevertTurn, GoesBackTurnByTurnToTheStart) {
    Game game;
    EXPECT_FALSE(game.TakeBack());
    game.Play();
    game.Play();
    EXPECT_TRUE(game.TakeBack());
    EXPECT_EQ(game.State(), game.states[1]);
    EXPECT_TRUE(game.TakeBack());
    EXPECT_EQ(game.State(), game.states[0]);
    // Both turns are used up by now. A new move can be taken back again, so reaching the start
    // doesn't end the history.
    EXPECT_FALSE(game.TakeBack());
    game.Play();
    EXPECT_TRUE(game.TakeBack());
    EXPECT_EQ(game.State(), game.states[0]);
}

// The last turn has been made, and five others were bought.
class BoughtTurns : public Game, ITurnMechListener {
public:
    explicit BoughtTurns(const std::vector<StartBoostId>& boosts) {
        test.api->TurnMech->listener = this;
        Play();
        Play();
        // The third of three turns is made by hand instead of with Play: it waits a fixed time for
        // the round to fail, and its state isn't stored.
        auto moves = test.api->MatchMech->GetBestAvailableMoves();
        test.Swap(moves.front().leadCell->Pos(), moves.front().destCell->Pos());
        test.Pass(20000);
        EXPECT_TRUE(test.round.TryTriggerInputAction(std::make_shared<AnswerTurnFailAction>(5, boosts)));
        test.PassUntilRest();
    }

private:
    void OnTurnCountChanged() override {}
    void OnTurnFailAnswerStarted() override {}
    void OnTurnFailAnswerFinished() override {}
    void OnSwapDone(BoardCell*, BoardCell*) override {}
};

TEST(RevertTurn, LeavesBoughtTurns) {
    BoughtTurns game({});
    EXPECT_EQ(game.test.api->TurnMech->TurnsCountBalance().LeftCount(), 5);
    EXPECT_TRUE(game.TakeBack());
    // The five bought turns stay and the last one made comes back: 5 + 1.
    EXPECT_EQ(game.test.api->TurnMech->TurnsCountBalance().LeftCount(), 6);
}

TEST(RevertTurn, LeavesBoostersThatCameWithBoughtTurns) {
    BoughtTurns game({StartBoostId::ColorBomb});
    // With a booster bought along, the purchase is a border: the turn before it can't be taken
    // back, only those made after it.
    EXPECT_FALSE(game.TakeBack());
    const std::string bought = game.State();
    game.Play();
    EXPECT_TRUE(game.TakeBack());
    EXPECT_EQ(game.State(), bought);
}

// ---- The broom

class BroomLog : public IBroomBoostListener {
public:
    // Make it after the board rests, as its times count from here.
    explicit BroomLog(TestRound& test) : _test(test) { test.api->BoostMech->broomBoost.listener = this; }
    std::string text;

private:
    // Every event ends in two spaces, the last one too, so the expected texts do as well. The
    // broom may be shown without a cell, and then only the event is written.
    void Add(const char* event, BoardCell* cell) {
        text += fmt::format("{} {}{}  ", _test.round.PassedTime() - _startTime, event, cell ? cell->ToString() : "");
    }
    void ShowBroom(BoardCell* cell) override { Add("shown", cell); }
    void MoveBroom(BoardCell* cell) override { Add("at", cell); }
    void KillBroom() override { Add("gone", nullptr); }
    TestRound& _test;
    int _startTime = _test.round.PassedTime();
};

TEST(Broom, SweepsPatchByPatchFromTheTopRightAndStopsTheGrowth) {
    struct Case {
        const char* sand;
        const char* events;
        int draws;
    };
    for (const Case& sweep : {
             // With sand on the board the broom starts at 0,7 and is at 0,0 after 600. With
             // nothing but a generator it is shown without a cell and goes at once, drawing no
             // random numbers.
             Case{R"({"sands":[0,5,7,18]})", "0 shown(0,7)  0 at(0,7)  600 at(0,0)  1700 gone  ", 4},
             {R"({"generators":[0]})", "0 shown  0 gone  ", 0},
         }) {
        TestRound test("????????\n????????", {.blocks = {LevelBlock("sand", 1, sweep.sand)}});
        test.PassUntilRest();
        BroomLog log(test);
        const auto draws = test.api->Random().DrawCount();
        EXPECT_TRUE(test.round.TryTriggerInputAction(Broom));
        // Compared before any time passes, so the draws have to be made at the trigger and not
        // during the sweep.
        EXPECT_EQ(test.api->Random().DrawCount() - draws, sweep.draws);
        test.PassUntilRest();
        EXPECT_EQ(log.text, sweep.events);
        EXPECT_FALSE(test.round.TryTriggerInputAction(Broom)) << "nothing is left to sweep";
    }
}

}  // namespace
}  // namespace match3
