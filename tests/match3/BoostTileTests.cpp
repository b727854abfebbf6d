/*
 * Plays small boards written as text and pins down when each boost tile strikes which cells, and
 * what is left on the board. StrikeLog joins the round as an extra mech and turns the hits it is
 * told of into one line of text. A test lets the board come to rest, sets the log's start time,
 * causes a blow by a swap or a direct hit, passes a fixed stretch of time and compares the texts.
 * The other tests read the board, the score counts or the number of random draws instead. The last
 * one needs no round and sorts bare cells.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <deque>

#include "match3/TestRound.h"
#include "match3/core/Roles.h"
#include "match3/mechs/combo/RingOrder.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/score/ScoreMech.h"
#include "match3/mechs/turn/TurnMech.h"

namespace match3 {
namespace {

// Writes down the strikes: a time, counted from the blow's cause, and the cells that are struck then. Keeps the board
// from being shuffled.
class StrikeLog : public BaseMech, public ICellHitReactMech, public IShuffleAffectMech {
public:
    int CellHitReactPriority() override { return 1000; }
    // Both flags are cleared so that the log only watches: it neither stops a hit nor claims a
    // change. A time is written once, at the first hit that has it, and later hits of that time
    // just add their cells, as in "160: 13 11".
    void ReactOnCellHit(BoardCell* cell, const Hit*, bool, bool& hitStopped, bool& hitCausedChanges) override {
        hitStopped = hitCausedChanges = false;
        const int time = api->LevelRoundPassedTime() - startTime;
        // The new time is stored while it is being formatted, so the next hit of the same time
        // skips this line.
        if (time != _lastTime) text += fmt::format("{}{}:", text.empty() ? "" : "  ", _lastTime = time);
        // Row and column are written as bare digits, so cells read clearly only while both stay
        // below ten.
        text += fmt::format(" {}{}", cell->Pos().row, cell->Pos().col);
    }
    bool AllowsShuffleWithCell(BoardCell*) override { return false; }

    // Set this once the board rests. Left at 0, times count from the start of the round.
    int startTime = 0;
    std::string text;

private:
    // No strike has this time, so even one at time 0 gets its heading.
    int _lastTime = -1;
};

TEST(Blows, StrikeEachCellAtItsTime) {
    struct Case {
        const char* board;
        GridCell from, to;  // the move; one cell: it is struck
        // Has to match the log letter for letter: two spaces between times, one before each cell.
        const char* strikes;
        const char* boardAfter;
    };
    // In the first row the line at 12 is hit at 0 and blows at 100. Its strike then spreads one
    // column each way every 60: 13 and 11 at 160, 14 and 10 at 220. Row 1 is thus emptied and the
    // row above falls into it, leaving the top row bare.
    for (const Case& blow : {
             // A line, also across a hole.
             Case{"12345\n23-51\n34512",
                  {1, 2},
                  {1, 2},
                  "0: 12  100: 12  160: 13 11  220: 14 10",
                  ".....\n12345\n34512"},
             {"123\n#-#\n231", {1, 1}, {1, 1}, "0: 11  100: 11", "1.3\n#2#\n231"},
             {"3|4\n4#2\n123", {0, 1}, {0, 1}, "0: 01  100: 01  220: 21", "..4\n3#2\n143"},
             // A bomb, which falls and blows again.
             {"12345\n23o51\n34512",
              {1, 2},
              {1, 2},
              "0: 12  120: 12  160: 11 13 02 22  200: 01 21 03 23  800: 22  840: 21 23 12  880: 11 13",
              ".....\n.....\n32.12"},
             // A cat bomb, struck and moved.
             {"12345\n23c51\n34512",
              {1, 2},
              {1, 2},
              "0: 12  250: 12  310: 02 22 11 13  370: 10 14 01 03 21 23  430: 00 04 20 24",
              ".....\n.....\n....."},
             {"12345\n231c1\n34512",
              {1, 2},
              {1, 3},
              "550: 12  610: 02 22 11 13  670: 10 14 01 03 21 23  730: 00 04 20 24",
              ".....\n.....\n....."},
             // A coin makes lines on its way, which strike their columns.
             {"12345\n2$451\n34512",
              {1, 1},
              {1, 2},
              "170: 11  490: 12  570: 13  590: 12  650: 14 22 02  670: 13  730: 23 03  750: 14  810: 24 04",
              ".....\n21...\n342.."},
             // Pairs.
             {"12345\n23-|1\n34512",
              {1, 2},
              {1, 3},
              "400: 13  460: 14 12 23 03  520: 11  580: 10",
              ".....\n123..\n34552"},
             {"12345\n23-o1\n34512",
              {1, 2},
              {1, 3},
              "550: 13  610: 03 23 12 14  670: 11 02 04 22 24  730: 10 01 21  790: 00 20",
              ".....\n.....\n....."},
             {"12345\n23oo1\n34512",
              {1, 2},
              {1, 3},
              "420: 13  460: 12 14 03 23  500: 02 22 04 24 11  540: 01 21  "
              "1140: 23  1180: 22 24 13  1220: 12 14 03 21  1260: 02 04 11  1300: 01",
              ".....\n.....\n32..."},
             {"123\n2**\n345",
              {1, 1},
              {1, 2},
              "1550: 12  1555: 01  1560: 02  1565: 22  1570: 21  1575: 11  1580: 00  1585: 20  1590: 10",
              "...\n...\n..."},
         }) {
        const bool isMove = blow.from != blow.to;
        TestRound test(blow.board, {.hasSpareMove = !isMove, .extraMechs = {Extra<StrikeLog>()}});
        test.PassUntilRest();
        auto& log = *test.round.FindMech<StrikeLog>();
        // Taken just before the swap or hit, so the time of a swap is included. The struck cat
        // bomb blows at 250 and the moved one at 550, and each later wave is 300 later too.
        log.startTime = test.round.PassedTime();
        if (isMove)
            EXPECT_TRUE(test.Swap(blow.from, blow.to));
        else
            test.api->HitMech->HitCell(test.Cell(blow.from.row, blow.from.col), &StrongHit);
        // The last strike in the table comes at 1590, so a surplus strike would still get into the
        // log.
        test.Pass(5000);
        EXPECT_EQ(log.text, blow.strikes) << blow.board;
        EXPECT_EQ(test.Board(), blow.boardAfter) << blow.board;
        // The flag serves as a number here: a swap costs one turn, a direct hit none.
        EXPECT_EQ(test.api->TurnMech->TurnsCountBalance().CurrentCount(), isMove) << blow.board;
    }
}

// Indexes run along the rows, so the rune lies at 0,1 and its receiver is 0,0, where the bomb
// stands. The swap brings the rune home in the same move that sets off the bomb, from whichever
// side it is made.
TEST(Blows, ACatBombAlsoTakesARuneThatItsMoveBringsHome) {
    for (auto [from, to] : {std::pair(GridCell{0, 0}, GridCell{0, 1}), {{0, 1}, {0, 0}}}) {
        TestRound test("c?1\n231", {.blocks = {LevelBlock("rune", 6, R"({"tiles":[1],"receivers":[0]})")}});
        test.PassUntilRest();
        EXPECT_TRUE(test.Swap(from, to));
        test.PassUntilRest();
        EXPECT_EQ(test.Board(), "...\n...");
    }
}

TEST(BoostTiles, AreLeftByTheMatchesOfTheirShape) {
    struct Case {
        const char* board;
        GridCell from, to;
        const char* boardAfter;
    };
    // After the swap the first board has 1111 in row 1, and a line is left in the cell that was
    // moved into. Four in a column leave the other line, a row and a column that cross leave a
    // bomb, five in a row leave a color bomb.
    for (const Case& match : {
             Case{"2132\n1411", {0, 1}, {1, 1}, "2432\n.|.."},
             {"21\n14\n31\n21", {1, 0}, {1, 1}, "2.\n4-\n3.\n2."},
             {"2132\n3411\n2123\n3132", {0, 1}, {1, 1}, "2432\n3o..\n2.23\n3.32"},
             {"213\n141\n312\n213", {0, 1}, {1, 1}, "243\n.o.\n3.2\n2.3"},
             {"23132\n11411\n23223\n32332", {0, 2}, {1, 2}, "23432\n..*..\n23223\n32332"},
         }) {
        TestRound test(match.board);
        test.PassUntilRest();
        test.Swap(match.from, match.to);
        // Long enough for the match to vanish but too short for a fall: 2432 still stands above
        // the gaps.
        test.Pass(300);
        EXPECT_EQ(test.Board(), match.boardAfter) << match.board;
    }
}

TEST(BoostTiles, IgnoreWeakHitsAndDieOfSilencingOnesWithoutABlow) {
    for (const char* kind : {"-", "o", "*", "c"}) {
        const std::string board = std::string("12345\n23") + kind + "51\n34512";
        TestRound test(board, {.extraMechs = {Extra<StrikeLog>()}});
        BoardCell* cell = test.Cell(1, 2);
        const Hit weakHit{Hit::Type::Weak, 1, false};
        EXPECT_FALSE(test.api->HitMech->WillMakeChangesOnCellHit(cell, &weakHit));
        EXPECT_TRUE(test.api->HitMech->WillMakeChangesOnCellHit(cell, &StrongHit));
        test.api->HitMech->HitCell(cell, &weakHit);
        EXPECT_EQ(test.Board(), board);
        test.api->HitMech->HitCell(cell, &SilencingHit);
        // Right after the silencing hit only the cat bomb still has its tile.
        EXPECT_EQ(cell->fixedTile != nullptr, *kind == 'c') << kind;
        test.Pass(3000);
        // No cell but 12 is struck and nothing comes after time 0, so there was no blow. The start
        // time stays 0, as no time has passed before the hits.
        EXPECT_EQ(test.round.FindMech<StrikeLog>()->text, "0: 12 12 12 12") << kind;
        const auto& counts = test.api->ScoreMech->counts;
        // The three kinds that die are scored once each although they never blew; the cat bomb
        // adds to none of these counts.
        EXPECT_EQ(counts.line + counts.bomb + counts.colorBomb, *kind != 'c') << kind;
    }
}

TEST(SecondaryBlow, AChargedBombIsInertAndIfItDiesThatWasAll) {
    for (bool dies : {false, true}) {
        TestRound test("11o\n232\n323", {.extraMechs = {Extra<StrikeLog>()}});
        test.PassUntilRest();
        BoardCell* cell = test.Cell(0, 2);
        test.api->HitMech->HitCell(cell, &StrongHit);
        // The top row is now three tiles of color 1, which would be a match if a charged bomb
        // could take part in one. The match count at the end must stay 0.
        cell->fixedTile->ChangeColor(1);
        test.api->HitMech->HitCell(cell, &SilencingHit);
        ASSERT_NE(cell->fixedTile, nullptr);
        EXPECT_FALSE(test.api->HitMech->WillMakeChangesOnCellHit(cell, &StrongHit));
        // No time has passed since the first hit, so the bomb is killed while charged. It is then
        // never scored, while one left alone is scored once.
        if (dies) test.api->KillTile(cell->fixedTile, true);
        test.Pass(3000);
        EXPECT_EQ(test.api->ScoreMech->counts.bomb, !dies);
        EXPECT_EQ(test.api->ScoreMech->counts.match, 0);
    }
}

TEST(ColorBomb, StrikesTheColorItWasMovedToOrARandomOne) {
    struct Case {
        bool isMove;
        const char* strikes;
        int draws;
    };
    // The swap puts a 1 where the bomb was, so the 1s are at 00, 02 and 05, and those are struck.
    // When the bomb is hit in place, the color has to be drawn first, which costs one draw more: 5
    // instead of 4.
    for (const Case& blow :
         {Case{true, "300: 03  900: 00  1000: 05  1100: 02", 4}, {false, "0: 02 02  600: 00  700: 03  800: 05", 5}}) {
        TestRound test("12*131", {.hasSpareMove = false, .extraMechs = {Extra<StrikeLog>()}});
        test.PassUntilRest();
        auto& log = *test.round.FindMech<StrikeLog>();
        log.startTime = test.round.PassedTime();
        const auto draws = test.api->Random().DrawCount();
        if (blow.isMove)
            test.Swap({0, 3}, {0, 2});
        else
            test.api->HitMech->HitCell(test.Cell(0, 2), &StrongHit);
        test.Pass(3000);
        EXPECT_EQ(log.text, blow.strikes);
        // A draw too many or too few would shift the random numbers of the rest of the round.
        EXPECT_EQ(test.api->Random().DrawCount() - draws, blow.draws);
    }
}

// Its comparison isn't transitive: no sort may trust it.
TEST(RingOrder, KeepsEveryCellOnBoardsOfAnySize) {
    for (int size : {1, 4, 9, 40}) {
        // A deque keeps its elements in place while it grows, so the pointers gathered in the list
        // stay valid; a vector would move them.
        std::deque<BoardCell> board;
        CellList cells;
        // Filled row by row, so the copy made next is already in the order that the final
        // comparison needs.
        for (int i = 0; i < size * size; ++i) cells.push_back(&board.emplace_back(GridCell{i / size, i % size}));
        const CellList before = cells;
        SortInRings(cells, before[before.size() / 2]);
        EXPECT_EQ(cells.front(), before[before.size() / 2]);
        // Sorting back by row and column shows that no cell was lost or doubled, without fixing
        // the order within the rings.
        std::sort(cells.begin(), cells.end(), [](auto* a, auto* b) { return BoardCell::CompareByRowCol(a, b) < 0; });
        EXPECT_EQ(cells, before);
    }
}

}  // namespace
}  // namespace match3
