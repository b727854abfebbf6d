/*
 * Adds small mechs to a round, each playing one or more roles, and checks that the rest of the
 * game asks them and heeds the answer. One holds a cell, one brings tiles with colours of their
 * own, and one notes which cells become free. The tests look up the added mech in the round to
 * open it or to read what it heard, and otherwise judge by the board.
 */
#include <gtest/gtest.h>

#include "match3/TestRound.h"
#include "match3/core/M3Pool.h"
#include "match3/core/Roles.h"
#include "match3/mechs/match/MatchMech.h"
#include "match3/mechs/shuffle/ShuffleMech.h"

// What the mechanics leave to board elements, seen with small ones of our own. Gravity's are in GravityTests.
namespace match3 {
namespace {

// Holds the tile in cell (1, 0) against everything, as chains and dirt do.
class Shackle : public BaseMech,
                public ITileMovingAffectMech,
                public INearbyPosActionAffectMech,
                public IMatchAffectMech,
                public IShuffleAffectMech {
public:
    bool isOpen = false;
    void Open() {
        isOpen = true;
        // The flag alone tells nobody. This call reports that the tile may leave now, and the test
        // then expects it to fall.
        api->OnMovingFromCellAffected(api->GetBoardCell({1, 0}));
    }

    bool AllowsTileMoving(Tile*, BoardCell* fromCell, BoardCell* toCell) override {
        // Both ends are asked, so nothing gets out of the held cell or into it.
        return Allows(fromCell) && Allows(toCell);
    }
    bool TestCellIsGoodForTileMovingOut(Tile*, BoardCell* fromCell) override { return Allows(fromCell); }
    bool TestAllowsNearbyPosAction(BoardCell* fromCell, BoardCell* toCell) override {
        return Allows(fromCell) && Allows(toCell);
    }
    bool TestCellIsGoodForNearbyPosAction(BoardCell* fromCell) override { return Allows(fromCell); }
    bool AllowsMatchAtCell(const BoardCell* cell) override { return Allows(cell); }
    bool AllowsShuffleWithCell(BoardCell* cell) override { return Allows(cell); }

private:
    bool Allows(const BoardCell* cell) const { return isOpen || cell->Pos() != GridCell(1, 0); }
};

TEST(Roles, AHeldTileNeitherFallsNorMovesNorMatches) {
    TestRound test("21\n13\n.1\n.4", {.extraMechs = {Extra<Shackle>()}});
    test.PassUntilRest();
    EXPECT_EQ(test.Board(), "21\n13\n.1\n.4");
    EXPECT_FALSE(test.Swap({0, 0}, {1, 0}));
    EXPECT_FALSE(test.Swap({1, 0}, {1, 1}));
    test.round.FindMech<Shackle>()->Open();
    test.PassUntilRest();
    // The 2 and the 1 of the left column fall two cells. The 1 from (0,1) then ends up in (1,0),
    // beside the 3 that stayed.
    EXPECT_EQ(test.Board(), "..\n13\n21\n14");
}

TEST(Roles, AHeldTileCountsForNoMoveAndStaysWhenTheOthersAreShuffled) {
    TestRound test("2142\n1311\n4243\n3424", {.extraMechs = {Extra<Shackle>()}});
    test.PassUntilRest();
    for (const MatchMove& move : test.api->MatchMech->GetBestAvailableMoves())
        for (const BoardCell* cell : move.EnumerateColorMatchCells()) EXPECT_NE(cell->Pos(), GridCell(1, 0));
    // Without the shackle this would be a row of four, since 1311 becomes 1111. The held 1 is left
    // out and is still there when the others blow.
    EXPECT_TRUE(test.Swap({0, 1}, {1, 1}));  // three beside it
    test.Pass(300);
    EXPECT_EQ(test.Cell(1, 0)->fixedTile->ColorId, 1);
    test.PassUntilRest();

    // The tile itself is remembered and not its colour, because another tile of the same colour
    // could have taken its place.
    const Tile* tile = test.Cell(1, 0)->fixedTile;
    for (int i = 0; i < 5; ++i) {
        test.api->ShuffleMech->MakeShuffleForDebug();
        EXPECT_EQ(test.Cell(1, 0)->fixedTile, tile);
        test.PassUntilRest();
    }
}

// Makes tiles of its own that may only be of some colours.
class Owls : public BaseMech, public IPainterAffectMech {
public:
    void Load(BaseLevel*) override {
        // Static, so that the pool outlives the ten rounds which take tiles from it.
        static M3Pool<Tile> pool(0);
        for (int col = 0; col < 3; ++col)
            api->LoadTileInCell(api->CreateTile<Tile>(this, &pool, true, false, 0), {0, col});
    }
    std::vector<int> GetPainterAllowedColorIds() override { return {4, 5}; }
};

TEST(Roles, TheirTilesArePaintedInTheirOwnColors) {
    for (int seed = 1; seed <= 10; ++seed) {
        TestRound test("...\n???", {.seed = seed * 123456789, .colors = {1, 2, 3}, .extraMechs = {Extra<Owls>()}});
        ASSERT_EQ(test.loadingResult, 0);
        const std::string board = test.Board();
        // The text holds three owls, a line break at index 3 and three common tiles from index 4.
        // The first character that is neither 4 nor 5 must therefore be the line break, though the
        // level's own colours are 1 to 3.
        EXPECT_EQ(board.find_first_not_of("45"), 3u) << board;
        EXPECT_EQ(board.find_first_not_of("123", 4), board.npos) << board;
    }
}

// Hears where it could step, and asks whether it may.
class Mouse : public BaseMech, public IMouseMech {
public:
    std::string heard;
    void CheckCell(BoardCell* targetCell) override { heard += "free" + targetCell->ToString() + MayEnter(targetCell); }
    void OnMouseMovingAffected(BoardCell* toCell) override { heard += "match" + toCell->ToString() + MayEnter(toCell); }

private:
    const char* MayEnter(BoardCell* cell) const {
        // One refusal is enough. The expected texts have no exclamation mark, so a cell must
        // already be open to mice when they hear of it.
        for (auto* mech : api->GetMechsOfType<IMouseMoveAffectMech>())
            if (!mech->AllowsMouseMoving(cell)) return "! ";
        return " ";
    }
};

TEST(Roles, MiceHearOfEachCellThatATileHasLeft) {
    TestRound test("1\n.\n.", {.extraMechs = {Extra<Mouse>()}});
    test.PassUntilRest();
    // The tile falls from (0,0) to (2,0): the two cells it left are told, the one where it stays
    // is not.
    EXPECT_EQ(test.round.FindMech<Mouse>()->heard, "free(0,0) free(1,0) ");

    TestRound match("212\n131", {.extraMechs = {Extra<Mouse>()}});
    match.PassUntilRest();
    match.Swap({0, 1}, {1, 1});
    match.Pass(300);
    // The cells come in the order of the match. The swap that led to it frees no cell and so isn't
    // heard.
    EXPECT_EQ(match.round.FindMech<Mouse>()->heard, "match(1,0) match(1,2) match(1,1) ");
}

}  // namespace
}  // namespace match3
