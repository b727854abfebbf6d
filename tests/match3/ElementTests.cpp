/*
 * Plays small drawn boards to check what special cells and tiles do: layers that take hits,
 * elements that bend the way tiles move, things that grow or walk, and tiles with goals or timers
 * of their own. A test hands TestRound a drawing and level blocks as JSON, lets time pass, acts
 * through Strike, EndTurn or an input action, and then reads the board, the goals or the mech that
 * FindMech returns. Some tests call a mech's reactions directly, which keeps the rest of the round
 * out of the result. The last group reads block data of several versions and expects bad levels to
 * throw while TestRound is constructed.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include "match3/TestRound.h"
#include "match3/core/LevelImporter.h"
#include "match3/core/MechId.h"
#include "match3/mechs/bubble/BubbleMech.h"
#include "match3/mechs/finish/FinishMech.h"
#include "match3/mechs/footing/FootingMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/mouse/MouseMech.h"
#include "match3/mechs/mummy/MummyMech.h"
#include "match3/mechs/owl/OwlMech.h"
#include "match3/mechs/rotator/RotatorMech.h"
#include "match3/mechs/sand/SandMech.h"
#include "match3/mechs/sand/SlotSet.h"
#include "match3/mechs/snitch/SnitchMech.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"

namespace match3 {
namespace {

// The doubled braces are fmt's way to write plain ones, so GoalOf(7, 3) gives one entry with smi
// 7, c 3 and si 0. For owls the subId is a colour, and 0 leaves the colour open.
std::string GoalOf(int mechId, int count, int subId = 0) {
    return fmt::format(R"([{{"dmi":20,"smi":{},"c":{},"si":{}}}])", mechId, count, subId);
}

// Hits the cell as a booster does, and waits for what comes of it.
void Strike(TestRound& test, GridCell pos) {
    test.round.TryTriggerInputAction(std::make_shared<CellAction>(InputActionId::DbgHit, pos));
    test.PassUntilRest();
}

// Spends a turn without a swap, so that what follows comes from the turn itself and not from a
// match.
void EndTurn(TestRound& test) {
    test.round.TryTriggerInputAction(InputActionId::DbgEmptyTurn);
    test.PassUntilRest();
}

// ---- Layers over and under tiles. "Hits" is how many strong ones the element in the middle takes.

struct LayerCase {
    const char* name;
    int version;
    const char* data;  // an element on cell 1 of a row of three, with the spare board beside them
    int hits;
    // False where the cell must be empty once the layer is gone, as it is for the shell.
    bool tileSurvives;
};

class Layers : public testing::TestWithParam<LayerCase> {};

// Strikes the cell exactly as often as the layer should bear. The layer must answer before each
// strike and be gone after the last. For dirt of level 3 that means three strikes, and the tile
// beneath is still there.
TEST_P(Layers, TakeTheirHitsBeforeTheTile) {
    const LayerCase& layer = GetParam();
    TestRound test("123", {.blocks = {LevelBlock(layer.name, layer.version, layer.data)}});
    ASSERT_EQ(test.loadingResult, 0);
    test.PassUntilRest();
    auto element =
        dynamic_cast<IStateRecoverableMech*>(test.round.FindMech<BaseMech>(M3::FindMechByName(layer.name)->Id));
    auto* reactor = dynamic_cast<ICellHitReactMech*>(element);
    // Asks the element whether a strong hit would change it. The question must not use up a level
    // itself, or dirt of level 3 would be gone before the third strike and the check in the loop
    // would fail.
    auto isStanding = [&] {
        bool stopped = false, changes = false;
        reactor->ReactOnCellHit(test.Cell(0, 1), &StrongHit, true, stopped, changes);
        return changes;
    };
    for (int hit = 0; hit < layer.hits; ++hit) {
        EXPECT_TRUE(isStanding()) << "after " << hit << " hits";
        Strike(test, {0, 1});
    }
    EXPECT_FALSE(isStanding());
    EXPECT_EQ(test.Cell(0, 1)->fixedTile != nullptr, layer.tileSurvives);
}

// GoogleTest takes only unique names of letters, digits and underscores from the lambda. A block
// such as timer-bomb, with its dash, could not lend its name to a case as it stands.
INSTANTIATE_TEST_SUITE_P(Elements, Layers,
                         testing::Values(LayerCase{"chain", 1, R"({"elems":[1]})", 1, true},
                                         LayerCase{"dirt", 1, R"({"elements":[{"p":1,"l":3}]})", 3, true},
                                         LayerCase{"shell", 6, R"({"shells":[{"p":1,"l":2}]})", 2, false}),
                         [](auto& info) { return std::string(info.param.name); });

// The chest has two levels: the first strike opens one and leaves the goal unmet, the second
// finishes it.
TEST(Chest, OpensLevelByLevelAndCountsForItsGoal) {
    TestRound test("1.3", {.goals = GoalOf(MechId::CHEST, 1),
                           .blocks = {LevelBlock("chest", 6, R"({"chests":[{"p":1,"l":2}]})")}});
    test.PassUntilRest();
    Strike(test, {0, 1});
    EXPECT_FALSE(test.api->GoalMech->TestAllRoundGoalsCompleted());
    // Sent without Strike, which would wait until rest. The goal has to count at once, while the
    // cell is still closed.
    test.round.TryTriggerInputAction(std::make_shared<CellAction>(InputActionId::DbgHit, GridCell(0, 1)));
    EXPECT_TRUE(test.api->GoalMech->TestAllRoundGoalsCompleted());
    // The opened chest keeps its cell shut to tiles for 900 units of time. Looking at 899 and
    // again one unit later pins the moment down from both sides.
    test.Pass(899);
    EXPECT_FALSE(test.api->AllowsFixTilesInCell(test.Cell(0, 1)));
    test.Pass(1);
    EXPECT_TRUE(test.api->AllowsFixTilesInCell(test.Cell(0, 1)));
}

// Both shells get the same hit of colour 1. The one in column 0 has that colour and would change,
// the one in column 1 has colour 2 and must report no change.
TEST(Shell, TakesOnlyItsColourFromMatches) {
    TestRound test("111",
                   {.blocks = {LevelBlock("shell", 6, R"({"shells":[{"p":0,"l":1,"c":1},{"p":1,"l":1,"c":2}]})")}});
    auto* shells = dynamic_cast<ICellHitReactMech*>(test.round.FindMech<BaseMech>(MechId::SHELL));
    const Hit red{Hit::Type::Strong, 1, false};
    for (int col : {0, 1}) {
        bool stopped = false, changes = false;
        shells->ReactOnCellHit(test.Cell(0, col), &red, true, stopped, changes);
        EXPECT_EQ(changes, col == 0);
    }
}

// Cell numbers in the data run row by row, and three columns beside the drawing count too. A
// drawing of one column thus has rows of four, and 4 is the cell (1, 0). Nothing gets past the
// tablet there to (2, 0) until the strike breaks it.
TEST(Tablet, ShutsItsCellUntilItBreaks) {
    TestRound test("v\n1\n.\n.", {.blocks = {LevelBlock("tablet", 1, R"({"tablets":[{"p":4,"l":1}]})")}});
    test.PassUntilRest();
    EXPECT_EQ(test.Cell(2, 0)->fixedTile, nullptr);
    Strike(test, {1, 0});
    EXPECT_NE(test.Cell(2, 0)->fixedTile, nullptr);
}

TEST(Bubble, ProtectsItsTileAndTravelsWithIt) {
    TestRound test("1\n.\n2", {.blocks = {LevelBlock("bubble", 6, R"({"lvl":1,"bubbles":[0]})")}});
    auto* bubbles = test.round.FindMech<BubbleMech>();
    test.PassUntilRest();
    // The map is keyed by tile and not by cell, so the bubble has to be found under the tile that
    // now stands one row lower.
    Tile* tile = test.Cell(1, 0)->fixedTile;  // it fell
    ASSERT_TRUE(bubbles->BubbleLevelsByTile().contains(tile));
    Strike(test, {1, 0});
    // The same pointer in the cell shows that the hit stopped at the bubble: a tile that had died
    // would have left the cell.
    EXPECT_EQ(test.Cell(1, 0)->fixedTile, tile);
    EXPECT_TRUE(bubbles->BubbleLevelsByTile().empty());
}

// ---- What changes how tiles move

TEST(Portal, LetsTilesFallOutOfOneCellIntoAnother) {
    // With two drawn columns a row has five cells, so 5 is (1, 0) and 11 is (2, 1). The tile drops
    // to (1, 0), leaves it through the portal, comes out at (2, 1) and falls on to (3, 1).
    TestRound test("1#\n.#\n#.\n#.", {.blocks = {LevelBlock("portal", 2, R"({"portals":[{"in":5,"out":11}]})")}});
    test.PassUntilRest();
    EXPECT_EQ(test.Board(), ".#\n.#\n#.\n#1");
}

TEST(Footing, HoldsTilesAboveIt) {
    // Cell 8 is (2, 0), and the footing lies on its upper edge, so the tile falls one row and
    // stops above it. The cell is listed twice but must make only one edge.
    TestRound test("1\n.\n.", {.blocks = {LevelBlock("footing", 1, R"({"elements":[8,8]})")}});
    test.PassUntilRest();
    EXPECT_EQ(test.Board(), ".\n1\n.");
    EXPECT_EQ(test.round.FindMech<FootingMech>()->footingEdges().size(), 1u);
}

// Cell 7 is the centre (1, 1) of the drawing. Its counter starts at the delay of 2, goes to 1 on
// the first turn, and on the second sets off the rotation and starts again at the period of 5. The
// ring moves on by one cell: 1 goes from the corner to the middle of the top row, and 4 goes up
// into the corner. The centre stays empty.
TEST(Rotator, TurnsTheRingClockwiseWhenItsTurnComes) {
    TestRound test("123\n4.5\n678", {.blocks = {LevelBlock("rotator", 1, R"({"cells":[7],"delay":2,"period":5})")}});
    ASSERT_EQ(test.loadingResult, 0);
    auto* rotator = test.round.FindMech<RotatorMech>();
    test.Pass(2);
    // A turn only counts down here; the reaction to stability has to follow it, as it does in a
    // played round.
    rotator->ReactOnTurn();
    rotator->ReactOnStability();
    EXPECT_EQ(rotator->rotatorCountersByCell().at(test.Cell(1, 1)), 1);
    rotator->ReactOnTurn();
    rotator->ReactOnStability();
    test.Pass(RotatorMech::ROTATION_TIME);
    EXPECT_EQ(test.Board(), "412\n6.3\n785");
    EXPECT_EQ(rotator->rotatorCountersByCell().at(test.Cell(1, 1)), 5);
}

// The mummy covers three columns and four rows. The tile that falls through it comes to rest in
// (3, 1), the free cell at its foot, while (1, 1) belongs to the body and stays empty. Eight
// strikes, down both outer columns, finish it, and then a tile can stand in (2, 1).
TEST(Mummy, TilesFallThroughItAndItsBodyOpensAtTheEnd) {
    TestRound test("1v1\n121\n3.4\n3.4\n5.6",
                   {.goals = GoalOf(MechId::MUMMY, 2), .blocks = {LevelBlock("mummy", 6, R"({"mummies":[0]})")}});
    test.PassUntilRest();
    const auto whole = test.api->SaveState();
    for (const char* when : {"at first", "after an undo"}) {
        SCOPED_TRACE(when);
        // The first load puts back the state just saved, the second a board on which the mummy has
        // gone. Both passes must then run alike.
        test.api->LoadState(*whole);
        EXPECT_NE(test.Cell(3, 1)->fixedTile, nullptr);
        EXPECT_EQ(test.Cell(1, 1)->fixedTile, nullptr);
        for (int row = 0; row < 4; ++row)
            for (int col : {0, 2}) Strike(test, {row, col});
        EXPECT_TRUE(test.round.FindMech<MummyMech>()->mummies().empty());
        // The goal asks for two and there is one mummy. Were the goal's progress not undone with
        // the board, the second pass would not end at 1 again.
        EXPECT_EQ(test.api->GoalMech->RoundGoals()[0].Progress.CurrentCount(), 1);
        EXPECT_NE(test.Cell(2, 1)->fixedTile, nullptr);
    }
}

// Rows have seven cells here, so 22 is (3, 1), the free cell at the foot of the mummy at 0. Its
// neighbour at 1 would be refused, as the last test of this group of files' blocks shows.
TEST(Mummy, ACornerMayStandInTheFreeCellOfAnother) {
    TestRound test("????\n????\n????\n????\n????\n????\n????",
                   {.blocks = {LevelBlock("mummy", 6, R"({"mummies":[0,22]})")}});
    EXPECT_EQ(test.round.FindMech<MummyMech>()->mummies().size(), 2u);
}

// ---- What grows and walks

TEST(SlotSet, FillsTheSlotThatWasFreedLast) {
    int items[5] = {};
    SlotSet<int*> set;
    for (int i : {0, 1, 2, 3}) set.insert(&items[i]);
    set.erase(&items[1]);
    set.erase(&items[2]);
    set.insert(&items[4]);
    EXPECT_EQ(set.Items(), (List<int*>{&items[0], &items[4], &items[3]}));
    set.insert(&items[1]);
    EXPECT_EQ(set.Items(), (List<int*>{&items[0], &items[1], &items[4], &items[3]}));
}

// One sand becomes two after a turn that cleared none. In the next turn one is cleared, so the
// count falls to one and growth doesn't make up for it. With growth disabled a further turn leaves
// it at one.
TEST(Sand, GrowsAfterTurnsInWhichNoneWasCleared) {
    TestRound test("12.34", {.blocks = {LevelBlock("sand", 1, R"({"sands":[2]})")}});
    auto* sand = test.round.FindMech<SandMech>();
    test.PassUntilRest();
    EndTurn(test);
    EXPECT_EQ(sand->sandCells().size(), 2u);
    // Tells the sand of a turn without waiting for rest, so that the strike falls within that turn
    // and the sand can see that some was cleared in it.
    sand->ReactOnTurn();
    Strike(test, {0, 2});
    EXPECT_EQ(sand->sandCells().size(), 1u);
    sand->DisableGrowth();
    EndTurn(test);
    EXPECT_EQ(sand->sandCells().size(), 1u);
}

// The rotator would turn a tile into the hole, and an undone turn read it there when it is dead.
TEST(Sand, DoesntStandWhereThereIsNoCell) {
    // Cell 1 is the hole in the top row. The sand and the generator named for it are dropped and
    // the level still loads, which leaves the sand at cell 0 alone.
    TestRound test("1#3\n4.5\n678", {.blocks = {LevelBlock("sand", 1, R"({"sands":[1,0],"generators":[1]})"),
                                                LevelBlock("rotator", 1, R"({"cells":[7],"delay":1,"period":1})")}});
    test.PassUntilRest();
    auto* sand = test.round.FindMech<SandMech>();
    EXPECT_EQ(sand->sandCells().size(), 1u);
    EXPECT_TRUE(sand->generatorCells().empty());
    // With a delay of 1 the rotator turns on this very turn, and the hole lies on its ring.
    EndTurn(test);
    EXPECT_EQ(test.Cell(0, 1)->fixedTile, nullptr);
}

// Each strike empties the cell next to the mouse, and it steps in: first to column 1, where the
// goal is still open, then to column 2, where the receiver takes it. Mouse and receiver both go.
TEST(Mouse, WalksThroughEmptiedCellsToItsReceiver) {
    TestRound test(".1234", {.goals = GoalOf(MechId::MOUSE, 1),
                             .blocks = {LevelBlock("mouse", 6, R"({"mice":[0],"receivers":[2]})")}});
    test.PassUntilRest();
    auto* mice = test.round.FindMech<MouseMech>();
    Strike(test, {0, 1});
    EXPECT_EQ(mice->mouses()[0]->stayCell, test.Cell(0, 1));
    EXPECT_EQ(test.api->GoalMech->TestAllRoundGoalsCompleted(), false);
    Strike(test, {0, 2});
    EXPECT_TRUE(mice->mouses().empty());
    EXPECT_TRUE(mice->receiverCells().empty());
    EXPECT_TRUE(test.api->GoalMech->TestAllRoundGoalsCompleted());
}

// ---- Tiles of their own kind

TEST(Rune, IsCollectedInItsReceiverOnceNothingHoldsIt) {
    // Cell 8 is (2, 0), where the receiver lies under a chained tile. The first strike lets the
    // rune fall to (1, 0), the second breaks the chain, and the third removes the tile that still
    // holds the rune up.
    TestRound test(".\n1\n2", {.goals = GoalOf(MechId::RUNE, 1),
                               .blocks = {LevelBlock("rune", 6, R"({"tiles":[0],"receivers":[8]})"),
                                          LevelBlock("chain", 1, R"({"elems":[8]})")}});
    test.PassUntilRest();
    EXPECT_FALSE(test.api->GoalMech->TestAllRoundGoalsCompleted());
    Strike(test, {1, 0});
    Strike(test, {2, 0});  // the chain
    Strike(test, {2, 0});
    EXPECT_TRUE(test.api->GoalMech->TestAllRoundGoalsCompleted());
}

// All three goal lists want three owls and one is on the board already, so the source may give two
// and must then switch itself off. They name the need by colour, for any colour, or in a second
// entry beside another goal.
TEST(Owl, GeneratorsGiveWhatTheGoalsStillNeed) {
    for (const std::string& goals :
         {GoalOf(MechId::OWL, 3, 2), GoalOf(MechId::OWL, 3),
          std::string(R"([{"dmi":20,"smi":40,"c":9,"si":1},{"dmi":21,"smi":66,"c":3}])")}) {  // a special one
        SCOPED_TRACE(goals);
        TestRound test(
            "vv\n..\n..",
            {.colors = {2}, .goals = goals, .blocks = {LevelBlock("owl", 6, R"({"owls":[{"p":0,"c":2}]})")}});
        auto* source = test.round.FindMech<OwlMech>()->GetTileGenerationSource(0);
        for (int owl = 0; owl < 2; ++owl) {
            ASSERT_TRUE(source->IsEnabled());
            EXPECT_EQ(source->GetTile()->ColorId, 2);
        }
        EXPECT_FALSE(source->IsEnabled());
    }
}

// A generator's fixed first tiles come whatever the goals say.
TEST(Elements, MoreTilesThanTheGoalNeedsHaveAColourToo) {
    // The goal needs one tile, but four are drawn without asking IsEnabled. Each must still have a
    // colour that M3 knows, also when the data names no colours.
    for (auto& [mech, block] : {std::pair(MechId::OWL, LevelBlock("owl", 6, "{}")),
                                {MechId::TIMER_BOMB, LevelBlock("timer-bomb", 7, R"({"gen":{"timer":6}})")}}) {
        TestRound test("vv\n..\n..", {.goals = GoalOf(mech, 1), .blocks = {block}});
        auto* source = test.round.FindMech<ITileGenerationSourceProvideMech>(mech)->GetTileGenerationSource(0);
        for (int tile = 0; tile < 4; ++tile) EXPECT_TRUE(M3::FindColorById(source->GetTile()->ColorId)) << mech;
    }
}

// The bomb has one turn left. An answer is refused before the question, taken once while it
// stands, and refused when given again. The bomb then goes on with the generator's timer of 6, not
// with its own 1.
TEST(TimerBomb, AsksThePlayerAndTakesOneAnswer) {
    TestRound test(".23",
                   {.blocks = {LevelBlock("timer-bomb", 7, R"({"bombs":[{"p":0,"c":1,"t":1}],"gen":{"timer":6}})")}});
    struct View : ITimerBombMechListener {
        int asked = 0;
        void OnBombTimersChanged() override {}
        void OnTimerBombFailAnswerStarted() override { ++asked; }
        void OnTimerBombFailAnswerFinished() override {}
    } view;
    auto* bombs = test.round.FindMech<TimerBombMech>();
    bombs->listener = &view;
    // Returns whether the round accepted the answer, which is what the checks below compare.
    auto answer = [&] {
        return test.round.TryTriggerInputAction(
            std::make_shared<AnswerFailAction>(InputActionId::AnswerTimerBombFail, true));
    };
    test.PassUntilRest();
    EXPECT_FALSE(answer());
    test.round.TryTriggerInputAction(InputActionId::DbgEmptyTurn);
    test.Pass(1000);
    EXPECT_EQ(view.asked, 1);
    EXPECT_TRUE(answer());
    EXPECT_FALSE(answer());
    test.PassUntilRest();
    EXPECT_EQ(bombs->Tiles()[0]->timer, 6);
}

// The swap turns the rows into 111 and 222. Both clear, and one of the tiles that refill the board
// is a bomb. The turn in which it came must leave its timer at 6; the next one takes it to 5.
TEST(TimerBomb, CountsFromTheTurnAfterThatInWhichItFell) {
    const char* everyTurn = R"({"ver":1,"gen":{"on":1,"timer":6,"maxTurns":1}})";
    TestRound test("vvv\n121\n212", {.blocks = {LevelBlock("timer-bomb", 7, everyTurn)}});
    test.PassUntilRest();
    ASSERT_TRUE(test.Swap({0, 1}, {1, 1}));
    test.PassUntilRest();
    const auto& bombs = test.round.FindMech<TimerBombMech>()->Tiles();
    ASSERT_EQ(bombs.size(), 1u);
    EXPECT_EQ(bombs[0]->timer, 6);
    EndTurn(test);
    EXPECT_EQ(bombs[0]->timer, 5);
}

// The snitch starts in (2, 0) and changes places with the tile above it on each turn: 1 2 3
// becomes 1 3 2, then 3 1 2. These are the two lifts of the estimate. The turn after them, from
// the top row, loses the round.
TEST(Snitch, ClimbsAndEscapesAtTheTop) {
    TestRound test("1\n2\n.", {.blocks = {LevelBlock("snitch", 6, R"({"snitches":[{"p":8,"c":3}]})")}});
    struct End : IFinishMechListener {
        // Empty until the round ends, so the comparison below also fails if no finish was
        // reported.
        std::optional<FinishMechFinishReason> reason;
        void OnLevelRoundFinished(FinishMechFinishReason finishReason) override { reason = finishReason; }
    } end;
    test.api->FinishMech->listener = &end;
    test.PassUntilRest();
    auto* snitches = test.round.FindMech<SnitchMech>();
    EXPECT_EQ(snitches->GetEstimatedLiftCountTillFatalLifting(snitches->Snitches()[0]), 2);
    EndTurn(test);
    EndTurn(test);
    EXPECT_EQ(test.Board(), "3\n1\n2");
    test.round.TryTriggerInputAction(InputActionId::DbgEmptyTurn);
    test.Pass(3000);
    EXPECT_EQ(end.reason, FinishMechFinishReason::PlayerLostRoundBySnitch);
}

// A developer may put a tile in the place of any other.
TEST(Elements, TilesThatWereReplacedCountNoMore) {
    TestRound test("..3\n..4", {.blocks = {LevelBlock("timer-bomb", 7, R"({"bombs":[{"p":0,"c":1,"t":1}]})"),
                                           LevelBlock("snitch", 6, R"({"snitches":[{"p":1,"c":2}]})")}});
    test.PassUntilRest();
    // The bomb and the snitch have fallen by now, so the whole block of four cells is replaced and
    // not just those where they started.
    for (int row : {0, 1})
        for (int col : {0, 1})
            test.round.TryTriggerInputAction(
                std::make_shared<DbgReplaceTileAction>(GridCell(row, col), MechId::SIMPLE_TILE, 5));
    EXPECT_TRUE(test.round.FindMech<TimerBombMech>()->Tiles().empty());
    EXPECT_TRUE(test.round.FindMech<SnitchMech>()->Snitches().empty());
    // The bomb's timer stood at 1. This turn must come to rest without a question about a bomb
    // that is no longer there.
    EndTurn(test);
}

// ---- Old level files

std::unique_ptr<BlockImporter> ReadBlock(const char* name, int version, const std::string& data) {
    auto importer = M3::FindMechByName(name)->CreateDataBlockImporter(version);
    importer->LoadSourceJsonText(data);
    return importer;
}

// A goal takes all when its count equals the number of such elements in the block. Two chests with
// type 1 give 2 and all, one of two shells is not all, and three bubbles with only one listed
// aren't either. An owl goal compares within its colour: one owl of colour 2 is all of them, one
// of any colour is not. A goal that is absent or off gives an empty text.
TEST(OldBlocks, BringTheirGoals) {
    struct Case {
        const char* name;
        const char* data;
        const char* goals;  // how many of what; "all" if that takes every one of them
    };
    for (const Case& old : {
             Case{"chest", R"({"chests":[{"p":0},{"p":1}],"goal":{"type":1}})", "2 of 0 all "},
             {"shell", R"({"shells":[{"p":0},{"p":1}],"goal":{"type":2,"cnt":1}})", "1 of 0 "},
             {"mouse", R"({"mice":[0,1],"goal":{"type":2,"cnt":2}})", "2 of 0 all "},
             {"mouse", R"({"mice":[0,1]})", ""},
             {"mummy", R"({"mummies":[0,9],"goal":{"on":1,"cnt":1}})", "1 of 0 "},
             {"snitch", R"({"snitches":[{"p":0}],"goal":{"on":1,"cnt":1}})", "1 of 0 all "},
             {"timer-bomb", R"({"bombs":[{"p":0}],"goal":{"on":0,"cnt":1}})", ""},
             {"bubble", R"({"bubbles":[0],"goalCount":3})", "3 of 0 "},
             {"rune", R"({"tiles":[0],"goalCount":1})", "1 of 0 all "},
             {"owl", R"({"owls":[{"c":2},{"c":1}],"goals":[{"cnt":1,"clr":2},{"cnt":1}]})", "1 of 2 all 1 of 0 "},
         }) {
        std::string goals;
        for (const LegacyGoal& goal : ReadBlock(old.name, 1, old.data)->EnumerateLegacyGoals())
            goals += fmt::format("{} of {} {}", goal.count, goal.subId, goal.allMode ? "all " : "");
        EXPECT_EQ(goals, old.goals) << old.name;
    }
}

// Up to version 6 the on flag counts only if the data's own ver is 1; with ver 0 bombs come even
// when it is 0. From version 7 the flag decides by itself, so the same data with ver 0 and on 0
// gives bombs in version 6 and none in version 7.
TEST(OldBlocks, TimerBombsAlwaysCameUnlessTheLevelWasClassic) {
    for (auto& [version, isClassic, on, comes] : std::initializer_list<std::tuple<int, int, int, bool>>{
             {1, 0, 0, true}, {6, 0, 0, true}, {6, 1, 0, false}, {6, 1, 1, true}, {7, 0, 0, false}, {7, 0, 1, true}}) {
        TimerBombLevelMech bombs;
        ReadBlock("timer-bomb", version, fmt::format(R"({{"ver":{},"gen":{{"on":{}}}}})", isClassic, on))
            ->Import(bombs);
        EXPECT_EQ(bombs.GenerationIsEnabled, comes) << version << isClassic << on;
    }
}

// The checks run while the level loads, so the exception leaves the constructor of TestRound and
// no round is ever played. This is stricter than for sand on a hole, which is dropped without an
// error.
TEST(Elements, CellsAndColorsThatDontExistRefuseTheLevel) {
    for (auto& [name, version, data] : std::initializer_list<std::tuple<const char*, int, const char*>>{
             {"chain", 1, R"({"elems":[99]})"},
             {"dirt", 1, R"({"elements":[{"p":0,"l":6}]})"},
             {"mummy", 6, R"({"mummies":[18]})"},  // needs rows below
             {"mummy", 6, R"({"mummies":[0,1]})"},
             {"bubble", 6, R"({"lvl":1,"bubbles":[3]})"},  // where no tile can be
             {"portal", 2, R"({"portals":[{"in":0,"out":-1}]})"},
             {"snitch", 6, R"({"gen":{"cells":[99]}})"},
             {"bomb", 6, R"({"tiles":[{"p":0,"c":9}]})"}})
        EXPECT_THROW(TestRound("123", {.blocks = {LevelBlock(name, version, data)}}), M3Exception) << name;
    // A goal is checked like a block: the owl data is empty and valid, and only the goal's colour
    // 9 is refused.
    EXPECT_THROW(TestRound("123", {.goals = GoalOf(MechId::OWL, 1, 9), .blocks = {LevelBlock("owl", 6, "{}")}}),
                 M3Exception);
}

}  // namespace
}  // namespace match3
