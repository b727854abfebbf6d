/*
 * Uses boosters on a level that is on screen, as a player would. A test tells the hub which
 * booster is wanted, taps cells and lets time go by with Pass or Rest, then compares the board
 * with what was heard. The usual order of events is "started", "works" once a cell is accepted,
 * and "used" or "aborted" at the end. Most tests finish with ExpectAllIsWell, so their levels must
 * still have a move left.
 */
#include "Places.h"
#include "game/match3scene/LevelOnScreen.h"
#include "game/match3scene/mechs/boost/BoostMechView.h"
#include "game/match3scene/mechs/boost/PawBoostController.h"
#include "level/LevelFile.h"
#include "match3/TestLevel.h"
#include "match3/core/MechId.h"
#include "match3/mechs/boost/BoostId.h"
#include "match3/mechs/sand/SandMech.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace {

using namespace game::match3scene;
using match3::BoostId;
using testing::ElementsAre;

// Records the three events of the hub as texts with the booster's number, so that their order can
// be compared too.
struct Boosters : LevelOnScreen {
    explicit Boosters(const std::string& level = {}) : LevelOnScreen(level) {
        BoostMechView& hub = Hub();
        _events += hub.BoostUsageStartedEvent.Add([this](int id) { heard.push_back("started " + std::to_string(id)); });
        _events += hub.OnApplayBoost.Add([this] { heard.push_back("works"); });
        _events += hub.BoostUsageStoppedEvent.Add(
            [this](int id, bool aborted) { heard.push_back((aborted ? "aborted " : "used ") + std::to_string(id)); });
    }
    static BoostMechView& Hub() { return *BoostMechView::CurrentInstance(); }
    // Null while no tile is settled in the cell, as may be the case right after a strike.
    const match3::Tile* TileAt(const GridCell& cell) { return Api().GetBoardCell(cell)->fixedTile; }
    // After a booster: everything that showed it is gone, the board is as the model has it and takes moves again.
    void ExpectAllIsWell() {
        Rest();
        Pass(1.5f);
        ExpectTilesInTheirCells();
        EXPECT_THAT(Match3Scene::Instance()->boardLayers.explosion->Children(), testing::IsEmpty());
        // Throws if no move is left, which fails the test.
        const auto move = Api().MatchMech->GetBestAvailableMoves().at(0);
        TapCell(move.leadCell->Pos());
        TapCell(move.destCell->Pos());
        // A board in motion proves that both taps were taken as a move.
        EXPECT_FALSE(Api().SystemIsStable());
        Rest();
    }

    std::vector<std::string> heard;  // by the boosters' buttons
    // Declared after heard and so destroyed before it, while what the handlers write to still
    // exists.
    Subscriptions _events;
};

TEST_F(Boosters, TheWhipStrikesTheTouchedCell) {
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::WHIP);
    const GridCell cell(2, 2);
    const int id = TileAt(cell)->Id;
    // A tap that hits no cell must not use up the booster.
    TapCell({-1, 2});  // beside the board
    EXPECT_THAT(heard, ElementsAre("started 1"));
    // A second finger stays down beside the board and must not keep the first from choosing a
    // cell.
    stage.frame.input.Feed({.kind = engine::InputEvent::Kind::Down, .pointer = 2, .position = PlaceOf({-1, 2})});
    TapCell(cell);
    EXPECT_THAT(heard, ElementsAre("started 1", "works", "used 1"));
    // "used" is heard at the tap, but the tile goes later, between 0.6 and 0.8 seconds.
    Pass(0.6f);
    EXPECT_EQ(TileAt(cell)->Id, id);
    Pass(0.2f);
    // Another tile may have moved into the cell by now, so the id is compared as well.
    EXPECT_TRUE(!TileAt(cell) || TileAt(cell)->Id != id);
    ExpectAllIsWell();
}

TEST_F(Boosters, TheMaulStrikesRowAndColumn) {
    const size_t area = Api().BoardTiles().size();
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::MAUL);
    TapCell({2, 2});
    EXPECT_THAT(heard, ElementsAre("started 17", "works", "used 17"));
    Pass(0.8f);
    EXPECT_LT(Api().BoardTiles().size(), area);
    ExpectAllIsWell();
}

TEST_F(Boosters, TheLineTransformerTakesOnlyPlainTiles) {
    const GridCell bomb(2, 2), plain(2, 1);
    Put(bomb, match3::MechId::BOMB);
    Rest();
    const int color = TileAt(plain)->ColorId;
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::LINE_TRANSFORMER);
    // Ignored, since a bomb is no plain tile; the booster stays aimed and takes the next tap.
    TapCell(bomb);
    TapCell(plain);
    EXPECT_THAT(heard, ElementsAre("started 2", "works", "used 2"));
    EXPECT_EQ(TileAt(plain)->ParentMech->Id(), match3::MechId::LINE);
    EXPECT_EQ(TileAt(plain)->ColorId, color);
    ExpectAllIsWell();
}

TEST_F(Boosters, ARevertWaitsUntilThereIsATurnToTakeBack) {
    const std::string before = Board();
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::REVERT_TURN);
    TapCell({2, 2});
    // With no turn made yet the tap has no effect, and the booster has to be put back by hand.
    EXPECT_THAT(heard, ElementsAre("started 4"));
    Hub().OnPlayerWantsToStopBoostUsage();
    PlayBestMove();
    Rest();
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::REVERT_TURN);
    TapCell({2, 2});
    EXPECT_THAT(heard, ElementsAre("started 4", "aborted 4", "started 4", "works", "used 4"));
    EXPECT_EQ(Board(), before);
    ExpectAllIsWell();
}

TEST_F(Boosters, OneTakesTheOthersPlaceAndCanBePutBack) {
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::PAW);
    TapCell({2, 2});
    // The paw is already holding a tile; it is aborted before the whip starts.
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::WHIP);
    EXPECT_EQ(Hub().CurrentBoostID(), BoostId::WHIP);
    Hub().OnPlayerWantsToStopBoostUsage();
    EXPECT_THAT(heard, ElementsAre("started 3", "aborted 3", "started 1", "aborted 1"));
    ExpectAllIsWell();
}

struct OneMove : Boosters {
    OneMove() : Boosters(TestLevel("12\n34")) {}
};

// 3.2 seconds are enough for a hint on an undisturbed board, as the color bomb test below shows.
// Neither wait here may produce one, so the move made afterwards isn't counted as hinted.
TEST_F(OneMove, IsNoHintWhileABoosterIsAimedOrAWindowIsOpen) {
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::WHIP);
    Pass(3.2f);
    Hub().OnPlayerWantsToStopBoostUsage();
    ui::OpenAlertWindow("Wait", "", "Fine");
    Pass(3.2f);
    ui::WindowManager::Instance()->CloseAllWindows(true);
    PlayBestMove();
    Rest();
    EXPECT_EQ(LevelRoundView::Instance()->Hints().CountTipMatches(), 0);
}

struct OnlyAColorBomb : Boosters {
    OnlyAColorBomb() : Boosters(LevelDrawing{.drawing = "*1\n23", .goals = EndlessGoal}.LevelText()) {}
};

TEST_F(OnlyAColorBomb, IsHintedAtWhereNothingMatches) {
    Pass(3.2f);
    // Stops the test if the swap is refused, as the count would then mean nothing.
    ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction({0, 0}, {0, 1}));
    Rest();
    EXPECT_EQ(LevelRoundView::Instance()->Hints().CountTipMatches(), 1);
}

// Leaves the paw holding the tile at from, so the next tap on another cell throws.
struct Paw : Boosters {
    static constexpr GridCell from{0, 0}, to{3, 4};
    Paw() {
        Hub().OnPlayerWantsToStartBoostUsage(BoostId::PAW);
        TapCell(from);
    }
};

TEST_F(Paw, SwapsTilesHoweverFarApart) {
    TapCell(from);  // it lets go
    EXPECT_THAT(Match3Scene::Instance()->boardLayers.explosion->Children(), testing::IsEmpty());
    TapCell(from);
    const int first = TileAt(from)->Id, second = TileAt(to)->Id;
    TapCell(to);
    EXPECT_THAT(heard, ElementsAre("started 3", "works"));
    // The swap reaches the model after about a second: at 0.9 the tiles are still in place, at 1.1
    // they have changed.
    Pass(0.9f);
    EXPECT_EQ(TileAt(from)->Id, first);
    Pass(0.2f);
    EXPECT_THAT(heard, ElementsAre("started 3", "works", "used 3"));
    EXPECT_TRUE(TileAt(from)->Id == second || TileAt(to)->Id == first);  // a match may have taken one
    ExpectAllIsWell();
}

TEST_F(Paw, CantBeStoppedOnceItThrows) {
    TapCell(to);
    // Both calls come after the throw has begun and are ignored, so the whip is never heard of.
    Hub().OnPlayerWantsToStopBoostUsage();
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::WHIP);
    EXPECT_EQ(Hub().CurrentBoostID(), BoostId::PAW);
    Pass(1.2f);
    EXPECT_THAT(heard, ElementsAre("started 3", "works", "used 3"));
    ExpectAllIsWell();
}

TEST_F(Paw, PutsBothTilesBackIfTheBoardRefuses) {
    TapCell(to);
    // Locked during the throw, so the refusal comes when the tiles land. The booster then ends
    // with "aborted" although "works" was heard before.
    Api().InputMech->boostActionLocked = true;
    const std::string before = Board();
    Pass(1.2f);
    EXPECT_EQ(Board(), before);
    EXPECT_THAT(heard, ElementsAre("started 3", "works", "aborted 3"));
    ExpectAllIsWell();
}

TEST_F(Paw, MayBeHeldToOneCellByTheTutorial) {
    PawBoostController::CurrentInstance()->SetOnlyAllowedPosForSelection(to);
    // This cell would normally let the tile go; with one cell allowed the tap does nothing.
    TapCell(from);
    TapCell({1, 1});
    EXPECT_THAT(heard, ElementsAre("started 3"));
    TapCell(to);
    EXPECT_THAT(heard, ElementsAre("started 3", "works"));
    // The controller is given up as soon as the throw begins, not when it ends.
    EXPECT_EQ(PawBoostController::CurrentInstance(), nullptr);
}

TEST_F(Paw, IsCutOffWhenTheLevelIsLeft) {
    TapCell(to);
    Pass(0.5f);
    Match3Scene::Instance()->Deactivate();
    // Longer than the rest of the throw would take, to show that nothing comes after the level is
    // left.
    Pass(2);
    EXPECT_THAT(heard, ElementsAre("started 3", "works", "aborted 3"));
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
}

// Sand that could grow but isn't there yet, so the broom has nothing to sweep and just stops the
// growth.
struct GrowthAlone : Boosters {
    GrowthAlone() : Boosters(TestLevel("123\n4.5", {LevelBlock("sand", 1, R"({"sands":[],"generators":[7]})")})) {}
};

TEST_F(GrowthAlone, IsStoppedByABroomThatIsSeen) {
    Hub().OnPlayerWantsToStartBoostUsage(BoostId::BROOM);
    TapCell({0, 0});
    Pass(0.3f);
    EXPECT_TRUE(Round().FindMech<match3::SandMech>()->growthDisabled());
    EXPECT_THAT(heard, ElementsAre("started 8", "works", "used 8"));
    // The use is over for the button, while the broom is still shown; ExpectAllIsWell then waits
    // for it to go.
    EXPECT_THAT(Match3Scene::Instance()->boardLayers.explosion->Children(), testing::SizeIs(1));
    ExpectAllIsWell();
}

struct Broom : Boosters {
    Broom() : Boosters(ReadLevelFile(SourceDir() + "/content/samples/sand.level")) {
        Hub().OnPlayerWantsToStartBoostUsage(BoostId::BROOM);
        TapCell({1, 1});
    }
};

TEST_F(Broom, SweepsUntilAllSandIsGone) {
    Pass(0.5f);
    // Ignored while the broom sweeps: no "aborted" follows.
    Hub().OnPlayerWantsToStopBoostUsage();
    EXPECT_THAT(heard, ElementsAre("started 8", "works"));
    Rest();
    EXPECT_THAT(Round().FindMech<match3::SandMech>()->sandCells(), testing::IsEmpty());
    // The end is reported after the last sand is gone, hence the short extra wait.
    Pass(0.1f);
    EXPECT_THAT(heard, ElementsAre("started 8", "works", "used 8"));
    ExpectAllIsWell();
}

TEST_F(Broom, IsCutOffWhenTheLevelIsLeft) {
    Pass(0.5f);
    Match3Scene::Instance()->Deactivate();
    Pass(3);
    EXPECT_THAT(heard, ElementsAre("started 8", "works", "aborted 8"));
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
}

}  // namespace
