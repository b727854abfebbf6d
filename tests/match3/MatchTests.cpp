/*
 * Checks which matches are found, when they blow and what they do to the cells around them. Small
 * boards are written as text, brought to a match by a swap, a fall or a change of colours, and the
 * listener's text is compared with cells and times. Where a swap is tested the board must rest
 * first; where a fall is tested the log is hooked in before time passes, so that it hears the
 * match.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "match3/TestRound.h"
#include "match3/core/MechId.h"
#include "match3/core/Roles.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/match/MatchMech.h"

namespace match3 {
namespace {

// Keeps the order of the cells, which the tests compare too: after a swap, the cell the player
// moved to stands last.
std::string ToText(const auto& cells) {
    std::string text;
    for (const BoardCell* cell : cells) text += cell->ToString();
    return text;
}

// Writes down each match with the time since it began to listen.
class MatchLog : public IMatchMechListener {
public:
    explicit MatchLog(TestRound& test) : _test(test), _startTime(test.round.PassedTime()) {
        test.api->MatchMech->listener = this;
    }
    std::string text;

private:
    void OnMatchStart(const MatchDetectionData& data) override {
        text += fmt::format("{} {} {}\n", _test.round.PassedTime() - _startTime, data.bestDetectedType->name,
                            ToText(data.involvedCells));
    }
    void OnMatchEnd() override {}
    TestRound& _test;
    int _startTime;
};

TEST(Match, ASwapMakesTheShapeThatHasItsMiddleThere) {
    struct Case {
        const char* board;
        GridCell from, to;
        const char* match;
    };
    // The last board makes a row of five and a column of three through (1,2). It counts as one
    // row5 that takes in all seven cells.
    for (const Case& swap : {
             Case{"212\n131", {0, 1}, {1, 1}, "row3 (1,0)(1,2)(1,1)"},
             {"2132\n1411", {0, 1}, {1, 1}, "row4 (1,0)(1,2)(1,3)(1,1)"},
             {"2132\n3411\n2123\n3132", {0, 1}, {1, 1}, "shape-L (1,2)(1,3)(2,1)(3,1)(1,1)"},
             {"213\n141\n312\n213", {0, 1}, {1, 1}, "shape-T (2,1)(3,1)(1,0)(1,2)(1,1)"},
             {"23132\n11411\n23123\n32132", {0, 2}, {1, 2}, "row5 (1,1)(1,3)(1,0)(1,4)(2,2)(3,2)(1,2)"},
         }) {
        TestRound test(swap.board);
        test.PassUntilRest();
        MatchLog log(test);
        EXPECT_TRUE(test.Swap(swap.from, swap.to));
        test.Pass(300);
        EXPECT_EQ(log.text, fmt::format("300 {}\n", swap.match)) << swap.board;
    }
}

TEST(Match, WhereTilesSettleASmallOneWaitsForMore) {
    struct Case {
        const char *board, *match;
    };
    // In the first and last board a tile falls one cell. The five blows at 150, but the three is
    // held until 250. In the second board that wait lets a fourth tile, two rows up, join: one
    // row4 at 330 instead of a row3.
    for (const Case& fall : {
             Case{"..1\n11.", "250 row3 (1,1)(1,0)(1,2)\n"},
             {"...1\n..1.\n11..", "330 row4 (2,0)(2,1)(2,2)(2,3)\n"},
             {"..1..\n11.11", "150 row5 (1,0)(1,1)(1,3)(1,4)(1,2)\n"},
         }) {
        TestRound test(fall.board);
        MatchLog log(test);
        test.PassUntilRest();
        EXPECT_EQ(log.text, fall.match) << fall.board;
    }
}

TEST(Match, ABonusTileComesWhereThePlayerMovedAndIsSafeForAMoment) {
    TestRound test("2132\n1411");
    test.PassUntilRest();
    test.Swap({0, 1}, {1, 1});
    test.Pass(300);
    Tile* bonus = test.Cell(1, 1)->fixedTile;
    ASSERT_NE(bonus, nullptr);
    EXPECT_EQ(bonus->ParentMech->Id(), MechId::LINE);
    EXPECT_EQ(test.api->MatchMech->byUserGeneratedBoostCount, 1);
    // The bonus tile is there at 300 and can't be hit for 100 more, so 99 is the last moment of
    // its shelter.
    test.Pass(99);
    EXPECT_FALSE(test.api->MatchMech->CanHitTile(bonus));
    test.Pass(1);
    EXPECT_TRUE(test.api->MatchMech->CanHitTile(bonus));
}

// Feels the weak hits beside matches.
class Sensor : public BaseMech, public IWeakHitSenseMech, public ICellHitReactMech, public IBlockerMech {
public:
    std::string hits;
    int CellHitReactPriority() override { return 0; }
    void ReactOnCellHit(BoardCell* cell, const Hit* hit, bool, bool& hitStopped, bool& hitCausedChanges) override {
        // The sensor is one of the layers a hit passes through, so it must report that it neither
        // stopped the hit nor changed anything.
        hitStopped = hitCausedChanges = false;
        if (hit->type == Hit::Type::Weak) hits += fmt::format("{}{}", hit->colorId, cell->ToString());
    }
    bool IsCellBlocked(const BoardCell* cell) override { return cell->Pos() == GridCell(1, 0); }
};

TEST(Match, NeighboursAreStruckUnlessTheMatchIsBlockedThere) {
    TestRound test("212\n131\n454", {.extraMechs = {Extra<Sensor>()}});
    test.PassUntilRest();
    test.Swap({0, 1}, {1, 1});
    test.Pass(300);
    // Cell (1,0) belongs to the match but is blocked, so (0,0) and (2,0) are missing here. The
    // other two cells strike their neighbours outside the match, even (1,3) beside the written
    // columns.
    EXPECT_EQ(test.round.FindMech<Sensor>()->hits, "1(1,3)1(0,2)1(2,2)1(0,1)1(2,1)");
}

TEST(Match, MatchesThatOthersMadeBlowOneARestTheBestFirst) {
    TestRound test("123456\n654321");
    MatchLog log(test);
    // The three 7s are painted before the four 8s but blow 250 after them, so the kind of match
    // decides and not the order of painting.
    for (int col : {3, 4, 5}) test.Cell(1, col)->fixedTile->ChangeColor(7);
    for (int col : {0, 1, 2, 3}) test.Cell(0, col)->fixedTile->ChangeColor(8);
    test.api->MatchMech->ScheduleToCheckAndDestroyAnyMatchesOnBoard();
    test.api->ScheduleActionWithInstability(1, [] {});
    test.PassUntilRest();
    EXPECT_EQ(log.text, "1 row4 (0,0)(0,2)(0,3)(0,1)\n251 row3 (1,4)(1,5)(1,3)\n");
}

TEST(Match, NothingIsLookedAtWhileSomebodyTurnsTheBoard) {
    TestRound test("..1\n11.");
    MatchLog log(test);
    test.api->MatchMech->AddDetectionLock();
    test.PassUntilRest();
    EXPECT_EQ(log.text, "");
    test.api->MatchMech->RemoveDetectionLock();
    // The tile has landed during the lock and no time passes after it, so the test asks for the
    // check itself. The lock is gone by then, and taking it off once more throws.
    test.api->MatchMech->CheckAndDestroyAnyMatchesOnBoard();
    EXPECT_NE(log.text, "");
    EXPECT_THROW(test.api->MatchMech->RemoveDetectionLock(), std::logic_error);
}

}  // namespace
}  // namespace match3
