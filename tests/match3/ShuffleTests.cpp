/*
 * Checks what a round does when its board offers no move, and how loading gives colours to a drawn
 * board. The shuffle tests let the board settle, attach a log as listener, bring about a board
 * without a move and then compare game times, colours and the reasons for the end. The painter
 * tests look at the board straight after loading and pass no time. Where a missing move matters,
 * the spare board is left out, since its ready move would hide the case.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "match3/TestRound.h"
#include "match3/core/LoadingResult.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/shuffle/ShuffleMech.h"

namespace match3 {
namespace {

// Puts itself in as the listener of both mechs, so a test has to create it before the events it
// wants to see. A time of -1 means that the call never came.
class ShuffleLog : public IShuffleMechListener, public IFinishMechListener {
public:
    explicit ShuffleLog(TestRound& test) : _test(test) {
        test.api->ShuffleMech->listener = this;
        test.api->FinishMech->listener = this;
    }
    int startTime = -1, endTime = -1;
    bool tilesWereMoved = false;
    std::vector<FinishMechFinishReason> ends;

private:
    void StartShuffle(const List<Tile*>& tiles) override {
        startTime = _test.round.PassedTime();
        tilesWereMoved = std::all_of(tiles.begin(), tiles.end(),
                                     [](const Tile* tile) { return tile->Pos == GridPoint(tile->fixedCell->Pos()); });
    }
    void OnShuffleDone() override { endTime = _test.round.PassedTime(); }
    void OnLevelRoundFinished(FinishMechFinishReason reason) override { ends.push_back(reason); }
    TestRound& _test;
};

// Colours go to the tiles in the order of BoardTiles(), one digit each. The index isn't checked,
// so the text must not be longer than the list of tiles.
void Recolor(TestRound& test, std::string_view colors) {
    for (size_t i = 0; i < colors.size(); ++i) test.api->BoardTiles()[i]->ChangeColor(colors[i] - '0');
}

TEST(Shuffle, ABoardWithoutAMoveIsRearranged) {
    TestRound test("????\n????\n????\n????", {.hasSpareMove = false});
    test.PassUntilRest();
    ShuffleLog log(test);
    Recolor(test, "1234561234561234");
    ASSERT_FALSE(test.api->TestOnBoardTurnsAvailable());
    const auto draws = test.api->Random().DrawCount();
    const int time = test.round.PassedTime() + 1;
    // The empty action only disturbs the board for one millisecond. The shuffle is expected when
    // that is over, hence the + 1 in the time above.
    test.api->ScheduleActionWithInstability(1, [] {});
    test.PassUntilRest();
    EXPECT_EQ(log.startTime, time);
    EXPECT_EQ(log.endTime, time + 2000);
    EXPECT_FALSE(log.tilesWereMoved) << "the view moves them from where they were";
    // A Fisher-Yates pass over 16 tiles takes 15 draws, so nothing may be left over however many
    // passes it took to find a board with a move.
    EXPECT_EQ((test.api->Random().DrawCount() - draws) % 15, 0);
    EXPECT_TRUE(test.api->TestOnBoardTurnsAvailable());
    EXPECT_FALSE(test.api->MatchMech->Checks().TestHasAnyMatchOnBoard());
    std::string colors = test.Board();
    std::erase(colors, '\n');
    std::sort(colors.begin(), colors.end());
    EXPECT_EQ(colors, "1112223334445566");
    EXPECT_EQ(log.ends.size(), 0u);
}

TEST(Shuffle, WhatCantHelpLosesTheRoundAndLeavesTheTilesAlone) {
    TestRound test("212\n131", {.hasSpareMove = false});
    test.PassUntilRest();
    ShuffleLog log(test);
    // The swap turns the rows into 232 and 111. The ones vanish, 232 falls down and nothing
    // refills the top, and no order of two 2s and a 3 can make a match.
    test.Swap({0, 1}, {1, 1});
    test.Pass(5000);
    test.round.TryTriggerInputAction(InputActionId::Exit);  // too late
    EXPECT_EQ(log.ends, std::vector{FinishMechFinishReason::PlayerLostRoundByShuffle});
    EXPECT_EQ(test.Board(), "...\n232");
    EXPECT_EQ(test.api->ShuffleMech->shuffleCount, 1);
}

// ---- The painter

TEST(Painter, GivesABoardWithoutMatchesAndWithAMove) {
    std::string board = "?????????????";
    for (int row = 1; row < 9; ++row) board += "\n?????????????";
    for (int seed = 1; seed <= 20; ++seed) {
        TestRound test(board, {.seed = seed, .hasSpareMove = false});
        EXPECT_EQ(test.loadingResult, LoadingResult::OK);
        EXPECT_FALSE(test.api->MatchMech->Checks().TestHasAnyMatchOnBoard());
        EXPECT_TRUE(test.api->MatchMech->Checks().TestHasAnySwapMatchOnBoard());
    }
}

TEST(Painter, MarkedTilesOfOneColorGetOneColor) {
    // Cells are counted row by row, three to a row: 0, 4 and 8 are the 3s on the diagonal, 1 is
    // the only 1, and 500 lies off the board and must do no harm. In the text of Board() the line
    // breaks count too, so the diagonal is found at 0, 5 and 10.
    const std::string marks = LevelBlock("painter", 1, R"({"colorGroupMarks":[0,4,8,1,500]})");
    std::string colors;
    for (int seed = 1; seed <= 10; ++seed) {
        TestRound test("314\n234\n523",
                       {.seed = seed * 123456789, .colors = {5, 6}, .hasSpareMove = false, .blocks = {marks}});
        ASSERT_EQ(test.loadingResult, LoadingResult::OK);
        const std::string board = test.Board();
        EXPECT_EQ(board[0], board[5]);
        EXPECT_EQ(board[0], board[10]);
        EXPECT_EQ(board.substr(2, 3), "4\n2") << "the others keep theirs";
        colors += board[0];
    }
    EXPECT_NE(colors.find('5'), colors.npos);
    EXPECT_NE(colors.find('6'), colors.npos);
}

TEST(Painter, SaysWhyItCant) {
    EXPECT_EQ(TestRound("212\n131", {.colors = {}}).loadingResult, LoadingResult::COLORS_NOT_DEFINED);
    TestRound test("???", {.colors = {3}});
    EXPECT_EQ(test.loadingResult, LoadingResult::LEVEL_PAINT_FAILED);
    // With one colour each try gives 333, which is a match. The painter gives up after 100000
    // tries of three draws each.
    EXPECT_EQ(test.api->Random().DrawCount(), 3 * 100000);
}

}  // namespace
}  // namespace match3
