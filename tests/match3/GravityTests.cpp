/*
 * Checks how tiles fall: how long it takes them, which way they choose, and how other mechs block,
 * redirect or disturb them. Boards are drawn as text, played for an exact time or until rest, and
 * drawn again for comparison. Small test mechs join the round through extraMechs. They take their
 * settings from static members, which have to be set before TestRound is constructed, since the
 * constructor loads the level.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "bot/TrialPortals.h"
#include "match3/TestRound.h"
#include "match3/core/MechApiStateData.h"
#include "match3/core/Roles.h"
#include "match3/mechs/gravity/GravityCell.h"
#include "match3/mechs/gravity/GravityMech.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"
#include "match3/mechs/spawn/SpawnMech.h"

namespace match3 {
namespace {

// The first cell down takes 150 and each further one 80, as the tile keeps its speed: 150, 230,
// 310. A diagonal step from rest takes 180. Each case looks one unit before the end and at the
// end, so arriving early fails as well as arriving late.
TEST(Gravity, TilesGainSpeedAndKeepItFromCellToCell) {
    struct Case {
        const char* board;
        GridCell dest;
        int time;
    };
    for (const Case& fall :
         {Case{"1\n.", {1, 0}, 150}, {"1\n.\n.", {2, 0}, 230}, {"1\n.\n.\n.", {3, 0}, 310}, {"1.\n2.", {1, 1}, 180}}) {
        TestRound test(fall.board);
        test.Pass(fall.time - 1);
        EXPECT_EQ(test.api->GetBoardCell(fall.dest)->fixedTile, nullptr) << fall.board;
        test.Pass(1);
        EXPECT_NE(test.api->GetBoardCell(fall.dest)->fixedTile, nullptr) << fall.board;
    }
}

TEST(Gravity, TilesFindTheirWay) {
    struct Case {
        const char *before, *after;
    };
    // The row with v and those above it are not part of the board. The digits over a v come out
    // there from the bottom up. In the third case 1 drops to the lower row, 2 finds it taken and
    // slides to the right, and 3 stays on top, with both ways filled.
    for (const Case& board : {
             Case{"1\n#\n#\n.", ".\n#\n#\n1"},      // across a hole
             {"1.\n..", "..\n1."},                  // straight on while that is open
             {"3-\n2-\n1-\nv-\n..\n..", "3.\n12"},  // slides when it isn't, but never up or sideways
             {"3-\n2-\n1-\nv-\n.#\n..", "3#\n12"},  // into a cell with nothing above it
             {"--4-\n--3-\n--2-\n--1-\n--v-\n....\n....", "..4.\n.312"},  // to both sides, as drawn by lot
         }) {
        TestRound test(board.before);
        test.PassUntilRest();
        EXPECT_EQ(test.Board(), board.after) << board.before;
    }
}

// The tile 1 has a full row beneath it, yet one more number is drawn for it. If the draw depended
// on an open way, all later draws would shift with it.
TEST(Gravity, TheLotIsDrawnBeforeAnybodyKnowsWhetherAWayIsOpen) {
    TestRound test(".1.\n324");  // nothing can move
    EXPECT_EQ(test.api->Random().DrawCount(), 1);
    test.PassUntilRest();
    EXPECT_EQ(test.api->Random().DrawCount(), 2);
}

// The round is cleared with falls under way, and nothing of them may reach the next one. The
// random state is compared along with the board, because a draw too many may not show on the board
// yet.
TEST(Gravity, ARestartedRoundPlaysLikeAFreshOne) {
    const char* board = "vvvvvv\n??????\n?#??#?\n??????\n??????\n??????";
    auto play = [](TestRound& test) {
        test.Pass(15);
        const auto moves = test.api->MatchMech->GetBestAvailableMoves();
        test.Swap(moves[0].leadCell->Pos(), moves[0].destCell->Pos());
        test.Pass(700);
        return fmt::format("{}\n{}", test.Board(), test.api->Random().State());
    };
    TestRound test(board, {.hasSpareMove = false});
    const std::string first = play(test);
    test.round.Clear();  // while tiles fall
    ASSERT_EQ(test.round.Load(&test.level), 0);
    EXPECT_EQ(play(test), first);
}

// The cell is taken by 1 while 5 waits for it. The round stays unstable all that time. Once 1
// dies, 5 stands there at once, with no time passed, so 3 above gets no chance to fall in.
TEST(Gravity, NothingFallsIntoACellThatAwaitsANewTile) {
    TestRound test("3\n1\n2");
    test.PassUntilRest();
    Tile* tile = test.api->SimpleTileMech->CreateTile(true, 5);
    test.api->SpawnMech->StartSpawnProcess(tile, test.Cell(1, 0));
    test.Pass(1000);
    EXPECT_FALSE(test.api->SystemIsStable());
    EXPECT_EQ(test.Board(), "3\n1\n2");
    test.api->KillTile(test.Cell(1, 0)->fixedTile, true);
    EXPECT_EQ(test.Board(), "3\n5\n2");
    test.PassUntilRest();
}

// ---- What elements do to it

// From under the first cell to above the second.
IPortalMech::Portal MakePortal(GridCell from, GridCell to) { return {from.BottomEdge(), to.TopEdge()}; }

// The tile changes place halfway through its step: it sinks half a cell below row 0, then appears
// half a cell above row 2 in column 2. At 90 it is still on the near side, at 100 on the far one.
// The 2 below it is no obstacle, as the portal replaces the way down.
TEST(Gravity, TilesSinkIntoAPortalAndComeOutOfIt) {
    TrialPortals::portals = {MakePortal({0, 0}, {2, 2})};
    TestRound test("1#.\n2#.\n3#.", {.extraMechs = {Extra<TrialPortals>()}});
    const Tile* tile = test.api->BoardTiles().front();
    test.Pass(90);
    EXPECT_EQ(tile->Pos.col, 0);
    EXPECT_LT(tile->Pos.row, 0.5f);
    test.Pass(10);
    EXPECT_EQ(tile->Pos.col, 2);
    EXPECT_GE(tile->Pos.row, 1.5f);
    test.PassUntilRest();
    EXPECT_EQ(test.Board(), ".#.\n2#.\n3#1");
}

// The lower edge of the cell leads to its own upper edge, so it would be its own next cell on the
// way down. Loading must throw.
TEST(Gravity, APortalThatLeadsIntoItselfIsRefused) {
    TrialPortals::portals = {MakePortal({0, 0}, {0, 0})};
    EXPECT_THROW(TestRound("12", {.extraMechs = {Extra<TrialPortals>()}}), std::runtime_error);
}

// Closes cells to tiles that fall, or has them pass behind it.
class Gate : public BaseMech, public IGravityRouteAffectMech {
public:
    // Static, because the round makes the mech itself and Load already reads the value.
    static inline bool isPassThrough;
    bool isClosed = true;
    BoardCell* cell = nullptr;

    void Load(BaseLevel*) override {
        cell = api->GetBoardCell({1, 0});
        if (isPassThrough) api->GravityMech->AddCellPassThroughAbility(cell);
    }
    // Refuses a route if either end is the gate's cell. In the pass-through case it lets all
    // routes be, since gravity was told in Load to lead past the cell.
    bool TestAllowsGravityRoute(BoardCell* fromCell, BoardCell* toCell) override {
        return isPassThrough || !isClosed || (fromCell != cell && toCell != cell);
    }
    Event<BoardCell*>& CellGravityRouteAllowedEvent() override { return _changed; }
    // The flag has to change before the event is raised, so that whoever asks again on hearing it
    // gets the new answer.
    void Open() {
        isClosed = false;
        _changed(cell);
    }

private:
    Event<BoardCell*> _changed;
};

TEST(Gravity, AClosedWayOpensWhenItsElementSaysSo) {
    Gate::isPassThrough = false;
    TestRound test("1\n.\n.", {.extraMechs = {Extra<Gate>()}});
    test.PassUntilRest();
    EXPECT_EQ(test.Board(), "1\n.\n.");
    test.round.FindMech<Gate>()->Open();
    test.PassUntilRest();
    EXPECT_EQ(test.Board(), ".\n.\n1");
}

// While tiles pass behind (1, 0), the way down from the top cell leads straight to (2, 0), and the
// tile lands there. Removing the ability links (1, 0) in again. Loading the earlier state must
// bring the bypass back, and in such a way that it can be removed a second time.
TEST(Gravity, ACellThatTilesPassBehindRejoinsItsColumnAlsoAfterAnUndo) {
    Gate::isPassThrough = true;
    TestRound test("1\n.\n.\n#\n2", {.extraMechs = {Extra<Gate>()}});
    test.PassUntilRest();
    EXPECT_EQ(test.Board(), ".\n.\n1\n#\n2");

    auto before = test.api->SaveState();
    // Kept across LoadState, which must therefore restore the links within the same cell objects.
    const GravityCell* top = test.Cell(0, 0)->gravityCell;
    auto remove = [&] { test.api->GravityMech->RemoveCellPassThroughAbility(test.Cell(1, 0)); };
    EXPECT_EQ(top->downPassage, test.Cell(2, 0)->gravityCell);
    remove();
    EXPECT_EQ(top->downPassage, test.Cell(1, 0)->gravityCell);
    test.api->LoadState(*before);
    EXPECT_EQ(top->downPassage, test.Cell(2, 0)->gravityCell);
    remove();
    EXPECT_EQ(top->downPassage, test.Cell(1, 0)->gravityCell);
}

// Kills a tile as soon as another one settles.
class Hunter : public BaseMech, public ITileFixStateReactMech {
public:
    static inline int victimColorId;
    void OnTileFixedInCell(Tile*, BoardCell*) override {
        // The loop ends with the kill, as the kill takes the tile off the list being walked. The
        // victim may also be the tile that has just settled.
        for (Tile* tile : api->BoardTiles())
            if (tile->ColorId == victimColorId) return api->KillTile(tile, false);
    }
    void OnTileUnfixedFromCell(Tile*, BoardCell*) override {}
};

TEST(Gravity, AFallingTileMayDieWhileAnotherSettles) {
    struct Case {
        int victimColorId;
        const char* after;
    };
    // The middle tile falls one cell and settles first, with 1 and 3 still on their way down. The
    // victim is thus a tile falling on either side of it, or the one settling. No move of a dead
    // tile may be left over.
    for (const Case& hunt : {Case{1, ".#.#.\n.#2#.\n.###3"}, {2, ".#.#.\n.#.#.\n1###3"}, {3, ".#.#.\n.#2#.\n1###."}}) {
        Hunter::victimColorId = hunt.victimColorId;
        TestRound test("1#2#3\n.#.#.\n.###.", {.extraMechs = {Extra<Hunter>()}});
        test.PassUntilRest();
        EXPECT_EQ(test.Board(), hunt.after) << hunt.victimColorId;
        EXPECT_TRUE(test.api->GravityMech->moveProcesses().empty());
    }
}

}  // namespace
}  // namespace match3
