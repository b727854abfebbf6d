/*
 * Checks where start boosts are put, how long they hold up the round, and how the round reports
 * that it was helped. Boosts reach the board in two ways: through the settings, so that they stand
 * there after loading, or through TrySpawnExtraBoosts in a running round. The tests read the
 * result from the letters of Board() and from the game time that passes until the board rests.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "match3/TestRound.h"
#include "match3/core/MechId.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"
#include "match3/mechs/startboost/StartBoostMech.h"

namespace match3 {
namespace {

size_t Count(const TestRound& test, char kind) {
    const std::string board = test.Board();
    return static_cast<size_t>(std::count(board.begin(), board.end(), kind));
}

// Each case loads one drawing with its marks and boosts and compares the letters. In the fourth,
// cell 0 is prohibited and cell 1 is marked for two ids, so both boosts stay out, while the
// positions 99 and -1 lie off the board and must do no harm.
TEST(StartBoosts, StandWhereTheLevelWantsThem) {
    struct Case {
        const char* board;
        const char* marks;
        std::vector<StartBoostId> boosts;
        const char* boardAfter;  // plain tiles left out
    };
    for (const Case& start : {
             // Kept cells go to their own boost, others to whoever comes.
             Case{"???", R"({"allowanceMarks":[{"id":0,"p":1}]})", {StartBoostId::ColorBomb}, " * "},
             {"???", R"({"allowanceMarks":[{"id":0,"p":1}],"prohibitedCells":[0]})", {StartBoostId::CatBomb}, "  c"},
             {"??", R"({"allowanceMarks":[{"id":0,"p":1}]})", {StartBoostId::CatBomb, StartBoostId::ColorBomb}, "c*"},
             {"??",
              R"({"allowanceMarks":[{"id":0,"p":1},{"id":2,"p":1},{"id":2,"p":99}],"prohibitedCells":[0,-1]})",
              {StartBoostId::CatBomb, StartBoostId::ColorBomb},
              "  "},
             // A cell that stands alone takes none, nor does one that stays empty.
             {"?#?.", "{}", {StartBoostId::ColorBomb, StartBoostId::ColorBomb}, " #*."},
             // One coin of three; the first that finds no place holds up the others.
             {"??", "{}", {StartBoostId::Coin, StartBoostId::CatBomb}, "$c"},
             {"??", "{}", {StartBoostId::ColorBomb, StartBoostId::ColorBomb, StartBoostId::Coin}, "**"},
         }) {
        TestRound test(start.board,
                       {.seed = 3, .blocks = {LevelBlock("start-boost", 5, start.marks)}, .startBoosts = start.boosts});
        std::string board = test.Board();
        // The colours of plain tiles depend on the seed and don't matter here, so each digit
        // becomes a blank, as in boardAfter.
        for (char& tile : board)
            if (std::isdigit(tile)) tile = ' ';
        EXPECT_EQ(board, start.boardAfter) << start.board << start.marks;
    }
}

TEST(StartBoosts, HoldTheRoundWhileTheyAppear) {
    TestRound test("????\n????", {.startBoosts = {StartBoostId::LineAndBomb}});
    EXPECT_TRUE(test.round.WasAssisted());
    EXPECT_EQ(test.api->StartBoostMech->preGeneratedTiles().size(), 2u);
    test.PassUntilRest();
    // The boost makes two tiles, and each adds 200 to the 1800. PassUntilRest goes one millisecond
    // at a time, so the sum is met exactly.
    EXPECT_EQ(test.round.PassedTime(), 1800 + 2 * 200);
}

TEST(StartBoosts, OfAnAdvertCountAsFree) {
    for (const bool isOfAdvert : {false, true}) {
        TestRound test("????\n????", {.startBoosts = {StartBoostId::Coin}});
        test.round.Clear();
        // The constructor has loaded the round without this mark, so it is set between Clear and a
        // second Load.
        if (isOfAdvert) test.level.GetMech<StartBoostLevelMech>()->ExtraBoostId = StartBoostId::Coin;
        test.round.Load(&test.level);
        EXPECT_EQ(test.round.WasFreeAssisted(), isOfAdvert);
    }
}

TEST(StartBoosts, TheOtherCoinsComeWhenTheirForerunnerIsGone) {
    TestRound test("vvv\n???\n???\n???", {.startBoosts = {StartBoostId::Coin}});
    for (int coin = 0; coin < 4; ++coin) {
        test.PassUntilRest();
        // One coin at a time for the first three rounds of the loop, and none in the fourth.
        EXPECT_EQ(Count(test, '$'), coin < 3);
        for (BoardCell* cell : test.api->EnabledBoardCells())
            if (cell->fixedTile->ParentMech->Id() == MechId::COIN) {
                // The lock keeps the board unstable for 100 milliseconds, so that the next
                // PassUntilRest has time to pass.
                test.api->AddTemporaryCellLockWithInstability(cell, 100);
                test.api->KillTile(cell->fixedTile, false);
            }
    }
}

TEST(StartBoosts, BoughtOnesReplacePlainTilesThatNoGoalWants) {
    // Without the spare board, the 2 and the 3 are the only plain tiles besides the 1s. The line
    // and the bomb take both, which leaves no place for the coin, and the line keeps colour 2.
    TestRound test("1121\n3**1", {.hasSpareMove = false});
    test.PassUntilRest();
    const int time = test.round.PassedTime();
    test.api->StartBoostMech->TrySpawnExtraBoosts({StartBoostId::LineAndBomb, StartBoostId::Coin});
    EXPECT_EQ(test.Board(), "11-1\no**1");
    EXPECT_EQ(test.Cell(0, 2)->fixedTile->ColorId, 2);
    test.PassUntilRest();
    EXPECT_EQ(test.round.PassedTime() - time, 1800 + 2 * 200);
}

}  // namespace
}  // namespace match3
