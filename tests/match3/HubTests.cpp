/*
 * Checks the order in which the hub and the round pass on their news, and what survives undo,
 * errors and restarts. Small mechs and listeners add a word to a string for each call they get,
 * and the tests compare the whole string, so a missing, doubled or misplaced call shows alike. The
 * tests then drive the api directly with locks, kills, scheduled actions and replays.
 */
#include <gtest/gtest.h>

#include <functional>

#include "LogLines.h"
#include "match3/TestRound.h"
#include "match3/core/MechApiStateData.h"
#include "match3/core/Replay.h"
#include "match3/core/Roles.h"
#include "match3/mechs/generator/Generator.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/simpletile/SimpleTileMech.h"

// The round, its hub and its time line, seen by mechs that write down what reaches them.
namespace match3 {
namespace {

constexpr const char* AnyBoard = "12\n21";

// ---- Rest

template <int Priority>
class Resting : public BaseMech, public IStabilityReactMech {
public:
    int StabilityReactPriority() override { return Priority; }
    void ReactOnStability() override { react(); }
    std::function<void()> react = [] {};
};
using First = Resting<100000>;
using Last = Resting<-100000>;

struct RestListener : IMechApiListener {
    explicit RestListener(std::string& text) : text(text) {}
    void OnSystemBecomeStable() override { text += "stable. "; }
    void OnSystemBecomeUnstable() override { text += "unstable "; }
    std::string& text;
};

// Both pieces of work end at 10, and then the first queued action runs. It starts work, so the
// second waits for that to end. First is asked next and starts work too, so Last isn't asked yet.
// In the following round of questions neither holds up the rest, and stable is told once, at the
// very end. Work from a queued action is announced as unstable again, work begun by First is not.
TEST(Rest, ComesWhenNobodyWhoIsAskedStartsAnything) {
    TestRound test(AnyBoard, {.extraMechs = {Extra<First>(), Extra<Last>()}});
    test.PassUntilRest();
    std::string text;
    RestListener listener(text);
    test.api->listener = &listener;
    // The name is captured by value, as the action runs long after this call has returned.
    auto work = [&](const char* name) { test.api->ScheduleActionWithInstability(10, [&text, name] { text += name; }); };
    int restsWithWork = 1;
    test.round.FindMech<First>()->react = [&] {
        text += "first ";
        // True for the first question only, so First starts work once and lets the next rest come.
        if (restsWithWork-- > 0) work("(its work) ");
    };
    test.round.FindMech<Last>()->react = [&] {
        text += "last ";
        // An action without delay still runs before stable is told, but doesn't cause the mechs to
        // be asked again.
        test.api->ScheduleActionWithInstability(0, [&] { text += "(at once) "; });  // doesn't count as work
    };
    test.api->SheduleUntilStabilisedAction([&] {
        text += "queued ";
        work("(its work) ");
    });
    test.api->SheduleUntilStabilisedAction([&] { text += "next "; });
    work("work ");
    work("work ");
    test.Pass(100);
    EXPECT_EQ(text,
              "unstable work work queued unstable (its work) next first (its work) "
              "first last (at once) stable. ");
}

// The exception breaks off the questions halfway and leaves through Pass. After Clear and Load the
// new round must ask again, and just once, since nothing disturbs its rest.
TEST(Rest, AnErrorDoesntSilenceTheNextRound) {
    TestRound test(AnyBoard, {.extraMechs = {Extra<First>()}});
    test.round.FindMech<First>()->react = [] { throw std::runtime_error("broken"); };
    EXPECT_THROW(test.Pass(1000), std::runtime_error);
    test.round.Clear();
    ASSERT_EQ(test.round.Load(&test.level), 0);
    int questions = 0;
    test.round.FindMech<First>()->react = [&] { ++questions; };
    test.Pass(1000);
    EXPECT_EQ(questions, 1);
    EXPECT_TRUE(test.api->SystemIsStable());
}

// ---- Locks and tiles

class Doorkeeper : public BaseMech,
                   public IFixTilesInCellPossibilityReactMech,
                   public ITileMovingPossibilityReactMech,
                   public ITileFixStateReactMech,
                   public ITileKillListenMech,
                   public IBoardTileListListenMech {
public:
    std::string heard;
    int ReactOnFixTilesInCellAffectedPriority() override { return 0; }
    void ReactOnFixTilesInCellAffected(BoardCell*) override { heard += "fix "; }
    void ReactOnTileMovingAffected(Tile*) override {}
    void ReactOnMovingFromCellAffected(BoardCell*) override { heard += "from "; }
    void ReactOnMovingToCellAffected(BoardCell*) override { heard += "to "; }
    void OnTileFixedInCell(Tile*, BoardCell*) override { heard += "fixed "; }
    void OnTileUnfixedFromCell(Tile*, BoardCell*) override { heard += "unfixed "; }
    void OnBeforeTileKill(Tile*, bool isSilent) override { heard += isSilent ? "dies-silently " : "dies "; }
    void OnBoardTileAdded(Tile*) override { heard += "added "; }
    // A tile has to be off its cell before it leaves the board; the other word gives away the
    // wrong order.
    void OnBoardTileRemoved(Tile* tile) override { heard += tile->fixedCell ? "removed-too-early " : "removed "; }
};

// Two locks lie on the cell, one of them for 250 units. Taking the first away opens nothing and
// isn't reported. At 249 the round is still unstable, and at 250 the last lock goes and the news
// comes once, in the order shown.
TEST(Hub, ACellOpensWithItsLastLock) {
    TestRound test(AnyBoard, {.extraMechs = {Extra<Doorkeeper>()}});
    test.PassUntilRest();
    std::string& heard = test.round.FindMech<Doorkeeper>()->heard;
    EXPECT_EQ(heard, "") << "what the level file puts on the board is no news";
    BoardCell* cell = test.Cell(0, 0);
    test.api->AddCellLockWithInstability(cell);
    test.api->AddTemporaryCellLockWithInstability(cell, 250);
    EXPECT_FALSE(test.api->AllowsFixTilesInCell(cell, false, true));
    // With the second argument true the locks are left out of account, so the same cell allows a
    // tile.
    EXPECT_TRUE(test.api->AllowsFixTilesInCell(cell, true, true));
    test.api->RemoveCellLockWithInstability(cell);
    test.Pass(249);
    EXPECT_EQ(heard, "");
    EXPECT_FALSE(test.api->SystemIsStable());
    test.Pass(1);
    EXPECT_EQ(heard, "fix to from ");
}

// A killed tile first leaves its cell, then dies, then leaves the board. Reading through
// std::exchange empties the string, so each comparison sees only the last step.
TEST(Hub, EverybodyHearsOfATilesLifeInOrder) {
    TestRound test(AnyBoard, {.extraMechs = {Extra<Doorkeeper>()}});
    test.PassUntilRest();
    std::string& heard = test.round.FindMech<Doorkeeper>()->heard;
    BoardCell* cell = test.Cell(1, 1);
    test.api->AddCellLockWithInstability(cell);  // or the tile above would fall in
    test.api->KillTile(cell->fixedTile, false);
    EXPECT_EQ(std::exchange(heard, ""), "fix unfixed dies removed ");
    Tile* tile = test.api->SimpleTileMech->CreateTile(true, 3);
    test.api->AddTileOnBoard(tile);
    test.api->FixTileInCell(tile, cell);
    EXPECT_EQ(std::exchange(heard, ""), "added fixed ");
    // With the third argument true the mechs don't hear that the tile was unfixed, although it has
    // left its cell by the time it is removed.
    test.api->KillTile(tile, true, true);
    EXPECT_EQ(heard, "dies-silently removed ");
    EXPECT_THROW(tile->Release(), M3Exception) << "it has gone already";
}

// ---- Time

class Clockwork : public BaseMech, public IUpdatableMech, public IInputListenMech {
public:
    std::string heard;
    void Start() override {
        api->ScheduleAction(30, [this] { Note("task"); });
    }
    void Update(int) override {
        // Noted at one moment only, the one at which the task and the first recorded actions fall
        // due as well.
        if (api->LevelRoundPassedTime() == 30) Note("step");
    }
    void OnInputActionExecuted(const BaseInputAction& action) override { Note(action.ToString()); }

private:
    void Note(const std::string& what) { heard += std::to_string(api->LevelRoundPassedTime()) + " " + what + "; "; }
};

// At 30 all three kinds meet: the task from Start, then Update, then the two recorded actions in
// their order. Playback takes its seed from the replay, so 8 replaces the 7 given above, and ends
// by itself after the last action.
TEST(LevelRound, AtOneTimeTasksComeFirstThenStepsThenRecordedActions) {
    TestRound test(AnyBoard, {.seed = 7, .extraMechs = {Extra<Clockwork>()}});
    const std::string text = "RZRL01000000080004001EB0000B04B4B0001D02000039";  // at 30, 30, 1234 and 1235
    auto replay = std::make_shared<Replay>();
    ASSERT_EQ(DecodeReplay(text, *replay), ReplayDecodeError::None);
    test.round.Clear();
    test.level.levelId = replay->levelId;
    test.level.ReplayForPlayback = replay;
    ASSERT_EQ(test.round.Load(&test.level), 0);
    EXPECT_EQ(test.round.RandomSeed(), 8);
    test.Pass(2000);
    EXPECT_EQ(test.round.FindMech<Clockwork>()->heard, "30 task; 30 step; 30 any-key; 30 any-key; 1234 any-key; ");
    EXPECT_FALSE(test.round.IsReplayPlaybackMode());

    // The skip at 1235 had nothing to skip: what is refused isn't recorded. The player's own actions are.
    test.round.TryTriggerInputAction(InputActionId::AnyKey);
    EXPECT_EQ(test.round.GetEncodedReplay(), "RZRL01000000080004001EB0000B04B4B02FEB02000039");
}

// ---- Undo

TEST(Undo, TheSameBoardCanBeRestoredAgainAndAgainWithNewTiles) {
    TestRound test("2121\n1212\n2133\n1212");
    test.PassUntilRest();
    const std::string board = test.Board();
    auto state = test.api->SaveState();
    int lastId = 0;
    for (int i = 0; i < 3; ++i) {
        test.api->KillTile(test.Cell(3, i)->fixedTile, false);
        test.PassUntilRest();
        EXPECT_NE(test.Board(), board);
        // Keeps the round unstable while its tiles are being replaced.
        test.api->AddInstability();
        test.api->LoadState(*state);
        test.api->RemoveInstability();
        EXPECT_EQ(test.Board(), board);
        EXPECT_EQ(test.api->EnumerateExistentTiles().size(), test.api->BoardTiles().size());
        for (Tile* tile : test.api->BoardTiles()) EXPECT_GT(tile->Id, lastId);
        lastId = test.api->BoardTiles().back()->Id;
    }
}

// ---- Errors

TEST(M3Exception, OnlyTheFirstTellsAllItKnows) {
    TestRound test(AnyBoard);
    M3Exception::currentLevelInfo = "id57";
    M3Exception::currentLevelRound = &test.round;
    LogLines log;
    EXPECT_STREQ(M3Exception("api", "broken", 3, "more").what(), "M3 Error! [api] broken");
    EXPECT_EQ(log, (std::vector<std::string>{"I: !LEVEL: id57", "I: !DETAILS: more",
                                             "I: !REPLAY: " + test.round.GetEncodedReplay()}));
    // The exception is merely made here, not thrown by the test, yet a runtime_error must come
    // out. The log stays at three lines.
    EXPECT_THROW(M3Exception("api", "broken again"), std::runtime_error);
    EXPECT_EQ(log.size(), 3u);
    // This state is shared by all tests, and the pointer would outlive the round. Forgetting the
    // first lets a later exception report in full again.
    M3Exception::currentLevelInfo.clear();
    M3Exception::currentLevelRound = nullptr;
    M3Exception::ForgetFirst();
}

// ---- Generators

TEST(Generator, RoundingOfWeightsLosesNoTile) {
    TestRound test(AnyBoard);
    Generator generator(test.api->GeneratorMech);
    generator.AddVariant(test.api->SimpleTileMech->GetTileGenerationSource(1), 0.9f);
    generator.AddVariant(test.api->SimpleTileMech->GetTileGenerationSource(2), 3);
    // Set right before the draw, since any draw in between would use up the number that this seed
    // is here for.
    test.api->Random().SetSeed(102985174);  // the draw is so near to 1 that both weights together fall short of it
    EXPECT_EQ(generator.GenerateTile()->ColorId, 2);
}

}  // namespace
}  // namespace match3
