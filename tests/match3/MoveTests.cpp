/*
 * Checks the player's swaps, the way a hit travels through the layers of a cell, and the list of
 * moves the board offers. Swaps are followed through a listener and the board's text. Hits are
 * followed through small mechs that write to one shared string and answer with static flags, which
 * a test sets before it strikes. The moves are compared with known boards and then, on random
 * ones, with the quicker checks that must agree with them.
 */
#include <gtest/gtest.h>

#include "match3/TestRound.h"
#include "match3/core/Roles.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/swap/SwapMech.h"
#include "match3/mechs/turn/TurnMech.h"

namespace match3 {
namespace {

// ---- Swaps

class SwapLog : public ISwapMechListener {
public:
    explicit SwapLog(TestRound& test) { test.api->SwapMech->listener = this; }
    std::string text;

private:
    void OnSwapProcessStarted(const SwapProcess&, bool isBackSwap) override { text += isBackSwap ? "back " : "start "; }
    void OnSwapProcessFinished(const SwapProcess& proc) override {  // the tiles aren't fixed yet
        // A tile that has a fixed cell by now would give "late", so the expected text also pins
        // down that the call comes before the tiles are fixed.
        text += proc.fromTile->fixedCell ? "late " : "end ";
    }
};

TEST(Swap, StaysAndIsATurnOnlyIfItMatches) {
    TestRound test("212\n131");
    test.PassUntilRest();
    SwapLog log(test);
    // The swap is accepted although it matches nothing. It takes 300 to go and 300 to come back,
    // so at 599 both tiles are still under way and show as dots.
    EXPECT_TRUE(test.Swap({0, 0}, {0, 1}));
    test.Pass(599);
    EXPECT_EQ(test.Board(), "..2\n131");
    test.Pass(1);
    EXPECT_EQ(test.Board(), "212\n131");
    EXPECT_EQ(log.text, "start end back end ");
    test.PassUntilRest();
    EXPECT_EQ(test.api->TurnMech->TurnsCountBalance().CurrentCount(), 0);

    EXPECT_TRUE(test.Swap({0, 1}, {1, 1}));
    test.PassUntilRest();
    // The three 1s are gone from the lower row, and 232 has fallen into their place.
    EXPECT_EQ(test.Board(), "...\n232");
    EXPECT_EQ(test.api->TurnMech->TurnsCountBalance().CurrentCount(), 1);
}

TEST(Swap, IsRefusedWhereNoTileCanGo) {
    TestRound test("1.2\n3#4");
    test.PassUntilRest();
    struct Case {
        GridCell from, to;
    };
    // In order: diagonal, two apart, onto itself, onto the #, onto an empty cell, from an empty
    // cell, and off the board at the top, left and bottom.
    for (auto& [from, to] : {Case{{0, 0}, {1, 1}},
                             {{0, 0}, {0, 2}},
                             {{0, 0}, {0, 0}},
                             {{1, 0}, {1, 1}},
                             {{0, 0}, {0, 1}},
                             {{0, 1}, {0, 0}},
                             {{0, 0}, {-1, 0}},
                             {{1, 0}, {1, -1}},
                             {{1, 0}, {2, 0}}})
        EXPECT_FALSE(test.Swap(from, to)) << from.ToString() << to.ToString();
    EXPECT_TRUE(test.Swap({0, 0}, {1, 0}));
    // These two are neighbours and both hold tiles, so the swap still running is all that stands
    // in the way.
    EXPECT_FALSE(test.Swap({0, 2}, {1, 2})) << "the board doesn't rest";
}

// ---- Hits

std::string hitLog;  // whom a hit reached; with a question mark if it was only a test

// Stands in for everything that can cover a tile, wrap it or lie under it.
template <int Priority>
class Layer : public BaseMech, public ICellHitReactMech {
public:
    // Cover and Back are separate instances of the template, so each has its own pair of flags.
    // Being static, they can be set without getting hold of the mech. Their values last from case
    // to case; Back::stops is never set and stays false.
    static inline bool stops, changes;
    int CellHitReactPriority() override { return Priority; }
    void ReactOnCellHit(BoardCell*, const Hit*, bool testMode, bool& hitStopped, bool& hitCausedChanges) override {
        hitLog += std::to_string(Priority) + (testMode ? "? " : " ");
        hitStopped = stops;
        hitCausedChanges = changes;
    }
};
using Cover = Layer<80>;
using Back = Layer<-40>;

class Bubble : public BaseMech, public IAnyTileHitReactMech {
public:
    // Stopping here saves the tile, but the hit still goes on to the layers below it.
    static inline bool stops;
    void ReactOnAnyTileHit(Tile*, const Hit*, bool testMode, bool& hitStopped, bool& hitCausedChanges) override {
        hitLog += testMode ? "tile? " : "tile ";
        hitStopped = stops;
        hitCausedChanges = false;
    }
};

TEST(Hits, GoFromTheTopLayerToTheLastUntilOneStopsThem) {
    struct Case {
        bool coverStops, coverChanges, bubbleStops, backChanges;
        const char* strike;
        bool tileDies;
        const char* test;
        bool wouldChange;
    };
    // A test run ends as soon as the answer is known: in the first case the tile would die, so -40
    // isn't asked, while the real strike reaches it. A cover that stops the hit ends both runs,
    // and whether it changes something decides the answer.
    for (const Case& hit : {
             Case{false, false, false, false, "80 tile -40 ", true, "80? tile? ", true},
             {true, false, false, true, "80 ", false, "80? ", false},
             {true, true, false, false, "80 ", false, "80? ", true},
             {false, false, true, false, "80 tile -40 ", false, "80? tile? -40? ", false},
             {false, false, true, true, "80 tile -40 ", false, "80? tile? -40? ", true},
         }) {
        // The mechs are added from the lowest to the highest, so the order in the log comes from
        // their priorities.
        TestRound test("1", {.extraMechs = {Extra<Back>(), Extra<Bubble>(), Extra<Cover>()}});
        Cover::stops = hit.coverStops, Cover::changes = hit.coverChanges;
        Bubble::stops = hit.bubbleStops, Back::changes = hit.backChanges;
        hitLog.clear();
        // The question comes before the strike and must leave the board as it was.
        EXPECT_EQ(test.api->HitMech->WillMakeChangesOnCellHit(test.Cell(0, 0), &StrongHit), hit.wouldChange);
        EXPECT_EQ(hitLog, hit.test);
        EXPECT_EQ(test.Board(), "1");
        hitLog.clear();
        test.api->HitMech->HitCell(test.Cell(0, 0), &StrongHit);
        EXPECT_EQ(hitLog, hit.strike);
        EXPECT_EQ(test.Board(), hit.tileDies ? "." : "1");
    }
}

// ---- What the board offers

std::string MovesOf(const TestRound& test) {
    std::string text;
    for (const MatchMove& move : test.api->MatchMech->GetBestAvailableMoves()) {
        // Each move gives its kind, the cell the tile leaves, the cell it goes to and then the
        // cells that stay put. It ends with a line break, so the text is empty only if there are
        // no moves.
        text += std::string(move.type->name) + " " + move.leadCell->ToString() + move.destCell->ToString();
        for (const BoardCell* cell : move.fixedCells) text += cell->ToString();
        text += "\n";
    }
    return text;
}

TEST(Moves, OnlyThoseOfTheBestKindAreOffered) {
    struct Case {
        const char *board, *moves;
    };
    // In the second board, swapping (1,0) and (1,1) would give 4111 and so a row of three, but it
    // isn't listed beside the row of four.
    for (const Case& board : {
             Case{"212\n131", "row3 (0,1)(1,1)(1,0)(1,2)\n"},
             {"2132\n1411\n2425", "row4 (0,1)(1,1)(1,0)(1,2)(1,3)\n"},
             {"123\n456", ""},
         }) {
        TestRound test(board.board, {.hasSpareMove = false});  // the last doesn't load, but it can be asked
        EXPECT_EQ(MovesOf(test), board.moves) << board.board;
    }
}

// Two ways to the same answer, on boards that nobody has picked.
TEST(Moves, EveryQuickTestAgreesWithTheListOfMoves) {
    int withMoves = 0;
    for (int seed = 1; seed <= 300; ++seed) {
        TestRound test("1234\n5678\n1234\n5#78", {.seed = seed});
        auto tiles = test.api->BoardTiles();
        // No time passes after the repainting, so matches that are already complete stay on the
        // board and the last check has something to find.
        for (Tile* tile : tiles) tile->ChangeColor(test.api->Random().GetInt(1, 6));
        const auto& checks = test.api->MatchMech->Checks();
        const bool hasMoves = !MovesOf(test).empty();
        EXPECT_EQ(checks.TestHasAnySwapMatchOnBoard(), hasMoves) << test.Board();
        EXPECT_EQ(HasTripleOfOneColor(checks.CollectSwapLines()), hasMoves) << test.Board();
        EXPECT_EQ(checks.TestHasAnyMatchOnBoard(), HasTripleOfOneColor(checks.CollectLines()));
        withMoves += hasMoves;
    }
    // Both answers must turn up often enough, or the checks could agree by always saying the same.
    EXPECT_GT(withMoves, 50);
    EXPECT_LT(withMoves, 300);
}

}  // namespace
}  // namespace match3
