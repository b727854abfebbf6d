#include <gmock/gmock.h>

#include "LogLines.h"
#include "TempFolder.h"
#include "app/level/LevelGame.h"
#include "engine/Hand.h"
#include "engine/Random.h"
#include "engine/Stage.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/input/InputMechView.h"
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"
#include "match3/TestLevel.h"
#include "match3/core/MechId.h"
#include "match3/core/Replay.h"
#include "match3/mechs/board/BoardMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/input/InputMech.h"
#include "match3/mechs/match/MatchMech.h"

namespace {

using namespace game::match3scene;
using match3::GridCell;
using match3::MechId;

struct Game {
    explicit Game(const app::FirstLevel& first = {.number = 3},
                  const std::filesystem::path& content = BUILD_DIR "/content")
        : game({.content = content, .user = user.path, .silent = true}, first) {
        engine::random::Seed(5);
    }
    void RunUntil(const std::function<bool()>& happened) { stage.RunUntil(happened); }
    void Pass(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 60.f) stage.Run(1 / 60.f);
    }

    LogLines log;
    TempFolder user;
    engine::Stage stage{{.width = 270, .height = 480, .hidden = true}};
    engine::Hand hand{stage, 1 / 60.f};
    app::LevelGame game;
};

// With a level on its screen.
struct LevelOnScreen : testing::Test, Game {
    explicit LevelOnScreen(const std::string& text = {}, float seconds = 1) : Game({.number = 3, .text = text}) {
        RunUntil([this] { return game.IsPlaying(); });
        Pass(seconds);
    }
    match3::LevelRound& Round() { return *Match3Scene::Instance()->LevelRound(); }
    match3::MechApi& Api() { return *Round().MechApi(); }
    void Rest() {
        for (int frame = 0; frame < 3000 && !Api().SystemIsStable(); ++frame) stage.Run(1 / 60.f);
        ASSERT_TRUE(Api().SystemIsStable());
    }
    void PlayBestMove() {
        const auto moves = Api().MatchMech->GetBestAvailableMoves();
        ASSERT_FALSE(moves.empty());
        ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(moves[0].leadCell->Pos(), moves[0].destCell->Pos()));
    }
    void Put(const GridCell& pos, int mechId) {
        match3::BoardCell* cell = Api().GetBoardCell(pos);
        Api().AddCellLockWithInstability(cell);
        Api().KillTile(cell->fixedTile, true, true);
        match3::Tile* tile = Round().FindMech<match3::IMagicTimeBlowTileMech>(mechId)->CreateTileForMagicTime();
        Api().AddTileOnBoard(tile);
        Api().FixTileInCell(tile, cell, true);
        Api().RemoveCellLockWithInstability(cell);
    }
    // Each tile is seen in its cell, in its natural size.
    void ExpectTilesInTheirCells() {
        for (const match3::Tile* tile : Api().BoardTiles()) {
            TileView* view = TilesView::Instance()->GetTileViewByModel(tile);
            ASSERT_TRUE(view) << tile->ToString();
            const engine::Vec2 place = view->Display().transform.WorldPosition().xy();
            const engine::Vec2 offset = place - BoardView::GetCenterPosition(tile->Pos).xy();
            EXPECT_LT(offset.Length(), 0.001f) << tile->ToString();
            EXPECT_EQ(view->Display().transform.Scale().x, 1) << tile->ToString();
        }
        EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
    }
    std::string Board() {
        std::string tiles;
        for (const match3::Tile* tile : Api().BoardTiles())
            tiles += tile->Pos.ToString() + std::to_string(tile->ColorId) + " ";
        return tiles;
    }
};

TEST_F(LevelOnScreen, ShowsEachTileWhereItIs) {
    ExpectTilesInTheirCells();
    for (int move = 0; move < 4; ++move) {
        PlayBestMove();
        Rest();
        ExpectTilesInTheirCells();
    }
}

TEST_F(LevelOnScreen, AnUndoBringsTheOldBoardBack) {
    const std::string before = Board();
    PlayBestMove();
    Rest();
    EXPECT_NE(Board(), before);
    ASSERT_TRUE(
        Round().TryTriggerInputAction(std::make_shared<match3::PlainAction>(match3::InputActionId::RevertTurnBoost)));
    Rest();
    EXPECT_EQ(Board(), before);
    ExpectTilesInTheirCells();
}

// All boost tiles, each with each.
struct Combos : LevelOnScreen, testing::WithParamInterface<std::pair<int, int>> {
    static std::vector<std::pair<int, int>> All() {
        std::vector<std::pair<int, int>> pairs;
        for (int first = MechId::LINE; first <= MechId::CAT_BOMB; ++first)
            for (int second = first; second <= MechId::CAT_BOMB; ++second) pairs.emplace_back(first, second);
        return pairs;
    }
};

TEST_P(Combos, AreShownToTheirEnd) {
    const GridCell from(3, 2), to(3, 3);
    Put(from, GetParam().first);
    Put(to, GetParam().second);
    Rest();
    ExpectTilesInTheirCells();
    ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(from, to));
    Rest();
    ExpectTilesInTheirCells();
}
INSTANTIATE_TEST_SUITE_P(AllPairs, Combos, testing::ValuesIn(Combos::All()));

TEST_F(LevelOnScreen, CanBePutAwayWhileTilesFall) {
    PlayBestMove();
    Pass(0.5f);
    Match3Scene::Instance()->Deactivate();
    Pass(3);
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
}

TEST_F(LevelOnScreen, CanBePutAwayInTheMiddleOfACombo) {
    const GridCell from(3, 2), to(3, 3);
    Put(from, MechId::COLOR_BOMB);
    Put(to, MechId::LINE);
    Rest();
    ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(from, to));
    Pass(0.9f);
    Match3Scene::Instance()->Deactivate();
    Pass(3);
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
}

TEST_F(LevelOnScreen, ADragMakesAMoveHoweverFewFramesItTakes) {
    const auto move = Api().MatchMech->GetBestAvailableMoves().at(0);
    auto touch = [&](engine::InputEvent::Kind kind, const match3::BoardCell* cell) {
        const engine::Vec2 place = BoardView::GetCenterPosition(cell->Pos()).xy();
        stage.frame.input.Feed(
            {.kind = kind, .pointer = 1, .position = Match3Scene::Instance()->boardCamera->WorldToScreen(place)});
    };
    touch(engine::InputEvent::Kind::Down, move.leadCell);
    touch(engine::InputEvent::Kind::Move, move.destCell);
    touch(engine::InputEvent::Kind::Up, move.destCell);
    stage.Run(1 / 60.f);
    EXPECT_FALSE(Api().SystemIsStable());
}

TEST_F(LevelOnScreen, DevelopersTurnTilesIntoBoostTilesByTouch) {
    using Mode = InputMechView::DbgTransformMode;
    InputMechView::EnableDebugTileTransform(Mode::lineVer);
    const GridCell place(2, 2);
    const int color = Api().GetBoardCell(place)->fixedTile->ColorId;
    hand.PressAt(Match3Scene::Instance()->boardCamera->WorldToScreen(BoardView::GetCenterPosition(place).xy()));
    hand.Release();
    InputMechView::DisableDebugTileTransform();
    Rest();
    const match3::Tile* tile = Api().GetBoardCell(place)->fixedTile;
    EXPECT_EQ(tile->ParentMech->Id(), MechId::LINE);
    EXPECT_EQ(tile->ColorId, color);
    ExpectTilesInTheirCells();
}

struct GoalTiles : LevelOnScreen {
    GoalTiles() : LevelOnScreen(TestLevel("112\n221")) {}
};

TEST_F(GoalTiles, CountAsTheyLandAndAtOnceIfTheScreenTurns) {
    const auto& onTheirWay = ILevelHud::Instance()->LowerUiLayer().Children();
    PlayBestMove();
    Pass(1);
    EXPECT_EQ(onTheirWay.size(), 3);
    EXPECT_EQ(hand.Read("Goal1"), "1000");
    stage.window.SetSize(480, 270);
    Pass(0.1f);
    EXPECT_EQ(onTheirWay.size(), 0);
    EXPECT_EQ(hand.Read("Goal1"), "997");
}

// Two steps that any touch ends. The game skips them when it begins, since nobody explains them.
struct TutorialOnScreen : LevelOnScreen {
    TutorialOnScreen()
        : LevelOnScreen(TestLevel("vvvv\n1212\n2121\n1231", {LevelBlock("tutorial", 3, R"({"steps":[{},{}]})")}),
                        0.1f) {}
};

TEST_F(TutorialOnScreen, AnyTouchEndsAStepOnceTheBoardMayBeTouched) {
    auto* view = Match3Scene::Instance()->RoundView().GetMechView<TutorialMechView>();
    ASSERT_TRUE(view && view->Mech()->AnyKeyTrackingInProgress());
    int finished = 0;
    auto steps = view->StepFinishedEvent.Add([&] { ++finished; });
    hand.PressAt({100, 100});
    hand.Release();
    EXPECT_EQ(finished, 0);
    Match3Scene::Instance()->RoundView().ActivateInteractions();
    hand.PressAt({100, 100});
    hand.Release();
    EXPECT_EQ(finished, 1);
    Pass(1);
    EXPECT_TRUE(Match3Scene::Instance()->LevelRoundIsLoaded());
    EXPECT_FALSE(view->Mech()->StepIsPlaying());
}

TEST_F(LevelOnScreen, AWinLeadsToTheNextLevelOnTheSameScene) {
    Match3Scene& scene = *Match3Scene::Instance();
    scene.winStarCountForHack = 2;
    ASSERT_TRUE(Round().TryTriggerInputAction(std::make_shared<match3::PlainAction>(match3::InputActionId::DbgWin)));
    RunUntil([] { return engine::Hand::Find("Dialog") != nullptr; });
    EXPECT_EQ(scene.RoundView().Score.CurrentStarCount(), 2);
    Pass(1);
    hand.Tap("Dialog/Apply");
    RunUntil([&] { return scene.TargetLevelLibItem().pointId == 4 && scene.LevelRoundIsLoaded(); });
    EXPECT_EQ(&scene, Match3Scene::Instance());
    ExpectTilesInTheirCells();
}

TEST(Background, IsThatOfThePlayersOwnZoneIfTheLevelsMapIsMissing) {
    TempFolder content;
    for (const auto& file : std::filesystem::directory_iterator(BUILD_DIR "/content"))
        if (file.path().filename() != "bundles_map_2")
            std::filesystem::create_symlink(file, content.path / file.path().filename());
    Game game({.number = 11}, content.path);
    game.RunUntil([&] { return game.game.IsPlaying(); });
    auto* picture = engine::World::Find("ScreenBg")->Get<engine::SpriteRenderer>();
    EXPECT_TRUE(picture->Sprite());
    EXPECT_THAT(game.log, testing::Contains(testing::HasSubstr("map/2")));
}

TEST(StartBoosts, AreOnTheBoardWhenTheLevelBegins) {
    using game::library::BoostLibrary;
    Game game({.number = 3, .startBoosts = {BoostLibrary::ID_COLOR_BOMB, BoostLibrary::ID_CAT_BOMB}});
    game.RunUntil([&] { return game.game.IsPlaying(); });
    std::vector<int> mechs;
    for (const match3::Tile* tile : Match3Scene::Instance()->LevelRound()->MechApi()->BoardTiles())
        mechs.push_back(tile->ParentMech->Id());
    EXPECT_THAT(mechs, testing::IsSupersetOf({int{MechId::COLOR_BOMB}, int{MechId::CAT_BOMB}}));
}

// The player may go on with the level that was reached, and nothing of the other one is left.
void ExpectItGivesWay(const std::string& text) {
    Game game({.number = 3, .text = text});
    game.RunUntil([] { return engine::Hand::Find("Dialog") != nullptr; });
    EXPECT_FALSE(game.game.IsPlaying());
    game.Pass(1);
    game.hand.Tap("Dialog/Apply");
    game.RunUntil([&] { return game.game.IsPlaying(); });
    EXPECT_EQ(Match3Scene::Instance()->TargetLevelLibItem().pointId, 1);
    EXPECT_EQ(Match3Scene::Instance()->boardLayers.tile->Children().size(),
              Match3Scene::Instance()->LevelRound()->MechApi()->BoardTiles().size());
}

TEST(BadLevels, OneWithoutABoard) { ExpectItGivesWay("{}"); }

TEST(BadLevels, OneWithAnElementThatHasNoView) {
    ExpectItGivesWay(TestLevel("121", {LevelBlock("mouse", 6, R"({"mice":[2]})")}));
}

}  // namespace
