#include "match3/TestRound.h"

using namespace match3;

TEST(Gravity, TilesGainSpeedAndKeepItFromCellToCell) {
    struct Case {
        const char* board;
        GridCell dest;
        int time;
    };
    for (const Case& fall :
         {Case{"1\n.", {1, 0}, 150}, {"1\n.\n.", {2, 0}, 230}, {"1\n.\n.\n.", {3, 0}, 310}, {"1.\n2.", {1, 1}, 180}}) {
        TestRound test(fall.board);
        ASSERT_EQ(test.loadingResult, 0);
        test.Pass(fall.time - 1);
        EXPECT_EQ(test.api->GetBoardCell(fall.dest)->fixedTile, nullptr) << fall.board;
        test.Pass(1);
        EXPECT_NE(test.api->GetBoardCell(fall.dest)->fixedTile, nullptr) << fall.board;
    }
}
