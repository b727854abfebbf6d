/*
 * Plays a tiny level in which one swap meets the goal, then checks what happens up to the end of
 * the round, event by event. A log makes itself the listener of two mechs and turns what they tell
 * it into lines of text, so order and time are compared in one go. It is created once the board
 * rests and just before the swap, so its times count from the swap.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "match3/TestRound.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/line/LineMech.h"
#include "match3/mechs/magictime/MagicTimeMech.h"

namespace match3 {
namespace {

class MagicTimeLog : public IMagicTimeMechListener, public IFinishMechListener {
public:
    explicit MagicTimeLog(TestRound& test) : _test(test), _startTime(test.round.PassedTime()) {
        test.api->MagicTimeMech->listener = this;
        test.api->FinishMech->listener = this;
    }
    std::string text;

private:
    void Add(const std::string& event) { text += fmt::format("{} {}\n", _test.round.PassedTime() - _startTime, event); }
    void OnMagicTimePhase1Started() override { Add("phase 1"); }
    void OnMagicTimePhase2Started() override { Add("phase 2"); }
    void OnMagicTimePhase3Started() override { Add("phase 3"); }
    void OnSpawnTileGenerated(BoardCell* cell) override { Add("chosen " + cell->ToString()); }
    void OnTileSpawnedInCell(Tile* tile, BoardCell* cell) override {
        Add(fmt::format("{} {}", tile->ParentMech->Name(), cell->ToString()));
    }
    void OnBoostTileTrigger(Tile* tile, IMagicTimeBlowTileMech*) override {
        Add(fmt::format("blows {} {}", tile->ParentMech->Name(), tile->NearestGridCell().ToString()));
    }
    void OnMagicTimePhase3Ended() override { Add("over"); }
    int GetTurnsCostForBoostTileMech(IMagicTimeBlowTileMech* mech) override {
        // The cast finds out at run time whether the asking mech is the line one, and gives null
        // for another. Of 5 turns the swap spends one, and the 4 left pay for a cat-bomb at 3 and
        // a line at 1.
        return dynamic_cast<LineMech*>(mech) ? 1 : 3;
    }
    void OnEndCalled() override { Add("end"); }
    void OnLevelRoundFinished(FinishMechFinishReason reason) override { Add(IsVictory(reason) ? "won" : "lost"); }

    TestRound& _test;
    int _startTime;
};

// A line, and a move that completes the goal.
constexpr const char* OneMove = "vvvvv\n-2125\n31314\n45452";
const TestRound::Settings ThreeTiles{.turns = 5, .goals = R"([{"dmi":20,"smi":40,"c":3,"si":1}])"};

TEST(MagicTime, BlowsTheBoostTilesThatAreThereAndThoseThatTheTurnsLeftBuy) {
    TestRound test(OneMove, ThreeTiles);
    test.PassUntilRest();
    MagicTimeLog log(test);
    // Rows count from the one below the v's. The 1 of row 0 drops between two others, so 31314
    // becomes 31114 and the three 1s meet the goal.
    EXPECT_TRUE(test.Swap({0, 2}, {1, 2}));
    test.Pass(60000);
    // The line that was already there blows first. A bought tile arrives 1000 after its cell is
    // chosen: 6899 gives 7899, and 7049 gives 8049.
    EXPECT_EQ(log.text,
              "300 phase 1\n"
              "3300 phase 2\n"
              "5550 phase 3\n"
              "5849 blows line (0,0)\n"
              "6899 chosen (2,4)\n"
              "7049 chosen (1,2)\n"
              "7899 cat-bomb (2,4)\n"
              "8049 line (1,2)\n"
              "8059 blows line (1,2)\n"
              "8359 blows cat-bomb (2,4)\n"
              "9559 end\n"
              "9559 won\n"
              "9559 over\n");
}

TEST(MagicTime, CanBeSkippedOnceItHasBegunAndOnlyOnce) {
    auto skip = std::make_shared<PlainAction>(InputActionId::Skip);
    // A skip in phase 1 ends the round at 1000, yet phase 2 is still told at 3300; phase 3 is not.
    for (auto [skipTime, log] : {std::pair(1000, "300 phase 1\n1000 end\n1000 won\n1000 over\n3300 phase 2\n"),
                                 {4000, "300 phase 1\n3300 phase 2\n4000 end\n4000 won\n4000 over\n"},
                                 {6000,
                                  "300 phase 1\n3300 phase 2\n5550 phase 3\n5849 blows line (0,0)\n"
                                  "6000 end\n6000 won\n6000 over\n"}}) {
        TestRound test(OneMove, ThreeTiles);
        test.PassUntilRest();
        MagicTimeLog heard(test);
        // Before the goal is met there is nothing to skip, so the action is refused.
        EXPECT_FALSE(test.round.TryTriggerInputAction(skip));
        test.Swap({0, 2}, {1, 2});
        test.Pass(skipTime);
        EXPECT_TRUE(test.round.TryTriggerInputAction(skip));
        EXPECT_FALSE(test.round.TryTriggerInputAction(skip));
        test.Pass(60000);
        EXPECT_EQ(heard.text, log);
    }
}

}  // namespace
}  // namespace match3
