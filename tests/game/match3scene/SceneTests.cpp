/*
 * Plays whole levels on a stage that stays hidden and compares what the views show with what the
 * round's model says. A test puts tiles or picks a move, sets it off through the input mech or by
 * touch, lets frames pass until the board rests or for a set time, and then looks at tiles,
 * windows or the log. Waiting for rest checks the outcome, a fixed time catches the scene in the
 * middle of an animation. The scene and its layers are reached through singletons that live as
 * long as the game of the fixture or of the local TestGame.
 */
#include "Places.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/LevelOnScreen.h"
#include "game/match3scene/mechs/input/InputMechView.h"
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"
#include "game/player/Player.h"
#include "match3/TestLevel.h"
#include "match3/core/MechId.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/framework/WindowManager.h"

namespace {

using namespace game::match3scene;
using match3::MechId;

TEST_F(LevelOnScreen, ShowsEachTileWhereItIs) {
    // Also checked before the first move, so that a board that starts out wrong isn't blamed on
    // the moves.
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
    // Without a change there would be nothing to undo, and the comparison at the end would hold
    // for any undo.
    EXPECT_NE(Board(), before);
    ASSERT_TRUE(Round().TryTriggerInputAction(match3::InputActionId::RevertTurnBoost));
    Rest();
    EXPECT_EQ(Board(), before);
    ExpectTilesInTheirCells();
}

// At any moment: while tiles fall, and while the player is asked for more turns.
TEST_F(LevelOnScreen, BeginsAnewForDevelopers) {
    const std::string before = Board();
    // Taken before the move, as the restart has to bring back the full number of turns, not what
    // the move has left.
    const int seed = Round().RandomSeed(), turns = Api().TurnMech->TurnsCountBalance().LeftCount();
    PlayBestMove();
    // Half a second and no Rest, so that the restart comes while the move is still being played.
    Pass(0.5f);
    Match3Scene::Instance()->RestartLevelForDebug();
    Pass(1);
    EXPECT_EQ(Board(), before);
    ExpectTilesInTheirCells();
    EXPECT_EQ(Api().TurnMech->TurnsCountBalance().LeftCount(), turns);

    hand.WaitUntil(
        [this] {
            // Tried again each time the condition is asked, whether or not the round takes it,
            // until the turns are used up and a window opens. The wait gives up after 60.
            Round().TryTriggerInputAction(match3::InputActionId::DbgEmptyTurn);
            return ui::WindowManager::Instance()->HasOpenedWindows();
        },
        60);
    // Another seed has to give another board, while the call without a seed above repeated the old
    // one. The open window must go with the old round.
    Match3Scene::Instance()->RestartLevelForDebug(seed + 1);
    Pass(2);
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
    EXPECT_NE(Board(), before);
    PlayBestMove();
    Rest();
    ExpectTilesInTheirCells();
}

TEST_F(LevelOnScreen, BeginsAnewWithoutTheLightOfAColorBombThatWasStriking) {
    // SIMPLE_TILE stands for the tile that lies there anyway, so nothing is put; with LINE the
    // bomb is swapped with a boost tile. Each pass ends with a restart, so the second one begins
    // on a new board.
    for (int other : {MechId::SIMPLE_TILE, MechId::LINE}) {
        const GridCell from(3, 2), to(3, 3);
        Put(from, MechId::COLOR_BOMB);
        if (other == MechId::LINE) Put(to, other);
        Rest();
        ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(from, to));
        // The restart must come while the explosion exists. Two seconds later the layer has to be
        // empty, so what the old round put there can't have stayed.
        hand.WaitUntil([] { return engine::Hand::Find("ColorBomb_Explosion") != nullptr; }, 2);
        Match3Scene::Instance()->RestartLevelForDebug();
        Pass(2);
        EXPECT_THAT(Match3Scene::Instance()->boardLayers.explosion->Children(), testing::IsEmpty()) << other;
    }
}

TEST_F(LevelOnScreen, TheLightsOfAColorBombGoOutTogether) {
    // Counts by name among the direct children of the explosion layer, where other effects may lie
    // as well.
    const auto countLights = [] {
        return std::ranges::count(Match3Scene::Instance()->boardLayers.explosion->Children(), "ColorBomb_FlyEffect",
                                  &engine::Object::name);
    };
    Put({3, 2}, MechId::COLOR_BOMB);
    Rest();
    ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction({3, 2}, {3, 3}));
    hand.WaitUntil([&] { return countLights() > 0; }, 2);
    // Taken in the first frame that shows a light. Lights that came later would change the number
    // and fail the loop below, so they have to appear together too.
    const auto all = countLights();
    EXPECT_GT(all, 3);
    // Ends when no light is left. Until then each look, 0.02 s apart, must find the full number:
    // with 8 lights the counts may run 8, 8, 0 but not 8, 5, 0.
    while (const auto left = countLights()) {
        ASSERT_EQ(left, all);
        Pass(0.02f);
    }
}

// All boost tiles, each with each.
struct Combos : LevelOnScreen, testing::WithParamInterface<std::pair<int, int>> {
    // Runs when the tests are registered, before there is a game, so it may use nothing but
    // constants. The ids from LINE to CAT_BOMB have to follow each other without other mechs
    // between them.
    static std::vector<std::pair<int, int>> All() {
        std::vector<std::pair<int, int>> pairs;
        // The second id starts at the first, so a pair comes once and not again the other way
        // round: ids 1, 2, 3 would give 1-1, 1-2, 1-3, 2-2, 2-3, 3-3.
        for (int first = MechId::LINE; first <= MechId::CAT_BOMB; ++first)
            for (int second = first; second <= MechId::CAT_BOMB; ++second) pairs.emplace_back(first, second);
        return pairs;
    }
};

TEST_P(Combos, AreShownToTheirEnd) {
    // The two cells are neighbours, which the swap below needs.
    const GridCell from(3, 2), to(3, 3);
    Put(from, GetParam().first);
    Put(to, GetParam().second);
    Rest();
    ExpectTilesInTheirCells();
    ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(from, to));
    // Rest fails by itself if the board doesn't come to a stop, so a combo that hangs is noticed
    // here and not at the tiles.
    Rest();
    ExpectTilesInTheirCells();
}
INSTANTIATE_TEST_SUITE_P(AllPairs, Combos, testing::ValuesIn(Combos::All()));

TEST_F(LevelOnScreen, CanBePutAwayWhileTilesFall) {
    PlayBestMove();
    Pass(0.5f);
    Match3Scene::Instance()->Deactivate();
    // Time goes on without the scene, so that whatever the move had still planned gets its chance
    // to run. None of it may leave a line starting with X in the log.
    Pass(3);
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
}

TEST_F(LevelOnScreen, CanBePutAwayInTheMiddleOfACombo) {
    const GridCell from(3, 2), to(3, 3);
    Put(from, MechId::COLOR_BOMB);
    Put(to, MechId::LINE);
    Rest();
    ASSERT_TRUE(Api().InputMech->TryTriggerNearbyPosAction(from, to));
    // Long enough for the bomb and the line to be at work, too short for the board to rest.
    Pass(0.9f);
    Match3Scene::Instance()->Deactivate();
    Pass(3);
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
}

TEST_F(LevelOnScreen, TheClockOfTheViewsLosesNothingOfAFrameHoweverLateItIs) {
    match3::LevelRound round;
    M3EngineUpdater updater(round);
    updater.Start();
    // In milliseconds, 10,800,000. A float has steps of a whole millisecond there, so a frame of
    // 6.94 ms would count as 7, an error of 0.056 where 0.01 is allowed. Only a double keeps the
    // fraction.
    constexpr double ThreeHours = 3 * 3600 * 1000;
    updater.passedTime = ThreeHours;
    stage.Run(1 / 144.f);
    EXPECT_NEAR(updater.passedTime - ThreeHours, 1000 / 144., 0.01);
}

TEST_F(LevelOnScreen, ADragMakesAMoveHoweverFastItIs) {
    // Feeds the events straight into the input of the frame, without letting time pass, which the
    // hand would do between its steps.
    auto touch = [&](engine::InputEvent::Kind kind, engine::Vec2 place) {
        stage.frame.input.Feed(
            {.kind = kind, .pointer = 1, .position = Match3Scene::Instance()->boardCamera->WorldToScreen(place)});
    };
    // One cell ends on the neighbour's centre, 2.4 cells shoot past it. The direction counts, not
    // the tile that lies under the finger at the end.
    for (const float cells : {1.f, 2.4f}) {
        const auto move = Api().MatchMech->GetBestAvailableMoves().at(0);
        const engine::Vec2 from = BoardView::GetCenterPosition(move.leadCell->Pos()).xy();
        const engine::Vec2 way = BoardView::GetCenterPosition(move.destCell->Pos()).xy() - from;
        // Down, Move and Up all wait in the same frame, which runs afterwards. A board that looked
        // just at the last state of the finger would see no touch at all.
        touch(engine::InputEvent::Kind::Down, from);
        touch(engine::InputEvent::Kind::Move, from + way * cells);
        touch(engine::InputEvent::Kind::Up, from + way * cells);
        stage.Run(1 / 60.f);
        // A move that was taken makes the board unstable at once, so this tells a played move from
        // an ignored one.
        EXPECT_FALSE(Api().SystemIsStable()) << cells;
        Rest();
    }
}

// As one holds a tablet: with a thumb beside the board.
TEST_F(LevelOnScreen, IsPlayedByTheFingerOnTheBoardWhileAnotherRestsBesideIt) {
    const auto thumb = [this](engine::InputEvent::Kind kind) {
        // Column -1 lies beside the board, so this finger never touches a tile.
        stage.frame.input.Feed({.kind = kind, .pointer = 2, .position = PlaceOf({-1, 2})});
        hand.Wait();
    };
    thumb(engine::InputEvent::Kind::Down);
    // First the thumb stays down for the whole drag, then it is lifted and put down again between
    // the press and the movement of the other finger.
    for (const bool isLifted : {false, true}) {
        const auto move = Api().MatchMech->GetBestAvailableMoves().at(0);
        hand.PressAt(PlaceOf(move.leadCell->Pos()));
        if (isLifted) {
            thumb(engine::InputEvent::Kind::Up);
            thumb(engine::InputEvent::Kind::Down);
        }
        hand.MoveTo(PlaceOf(move.destCell->Pos()), 0.1f);
        EXPECT_FALSE(Api().SystemIsStable()) << isLifted;
        hand.Release();
        Rest();
    }
}

// Also a finger that stays on its tile, or that the system has lost, doesn't keep the others from playing.
TEST_F(LevelOnScreen, ATapCountsIfTheNextOneComesBeforeItsEndOrInTheSameFrame) {
    const auto touch = [this](engine::InputEvent::Kind kind, int finger, GridCell cell) {
        stage.frame.input.Feed({.kind = kind, .pointer = finger, .position = PlaceOf(cell)});
    };
    // With 2, another finger taps while the first is still down; with 1, the same finger goes up
    // and down again within one frame. The order matters: finger 1 isn't lifted in the first pass,
    // so the second begins with a Down for a finger that already counts as pressed.
    for (const int next : {2, 1}) {
        const auto move = Api().MatchMech->GetBestAvailableMoves().at(0);
        const GridCell from = move.leadCell->Pos(), to = move.destCell->Pos();
        touch(engine::InputEvent::Kind::Down, 1, from);
        hand.Wait();
        if (next == 1) touch(engine::InputEvent::Kind::Up, 1, from);
        touch(engine::InputEvent::Kind::Down, next, to);
        hand.Wait();
        touch(engine::InputEvent::Kind::Up, next, to);
        hand.Wait();
        EXPECT_FALSE(Api().SystemIsStable()) << next;
        Rest();
    }
}

TEST_F(LevelOnScreen, ADragMayBeginInTheFrameInWhichTheLastTouchEnds) {
    const auto touch = [this](engine::InputEvent::Kind kind, GridCell cell) {
        stage.frame.input.Feed({.kind = kind, .pointer = 1, .position = PlaceOf(cell)});
    };
    const auto move = Api().MatchMech->GetBestAvailableMoves().at(0);
    // The first touch is beside the board and ends in the frame in which the second begins on a
    // tile. If the end of the one wiped out the start of the other, the movement would have no
    // tile to drag.
    touch(engine::InputEvent::Kind::Down, {-1, 2});
    hand.Wait();
    touch(engine::InputEvent::Kind::Up, {-1, 2});
    touch(engine::InputEvent::Kind::Down, move.leadCell->Pos());
    hand.Wait();
    touch(engine::InputEvent::Kind::Move, move.destCell->Pos());
    hand.Wait();
    EXPECT_FALSE(Api().SystemIsStable());
}

TEST_F(LevelOnScreen, DevelopersTurnTilesIntoBoostTilesByTouch) {
    using Mode = InputMechView::DbgTransformMode;
    InputMechView::CurrentInstance()->EnableDebugTileTransform(Mode::lineVer);
    const GridCell place(2, 2);
    // Copied before the tap, because the tap puts another tile into the cell. That is why the tile
    // is fetched again below.
    const int color = Api().GetBoardCell(place)->fixedTile->ColorId;
    TapCell(place);
    Rest();
    const match3::Tile* tile = Api().GetBoardCell(place)->fixedTile;
    EXPECT_EQ(tile->ParentMech->Id(), MechId::LINE);
    EXPECT_EQ(tile->ColorId, color);
    ExpectTilesInTheirCells();
    Match3Scene::Instance()->RestartLevelForDebug(1);
    EXPECT_EQ(InputMechView::CurrentInstance()->DebugTileTransform(), Mode::disable) << "it was for that round";
}

struct GoalTiles : LevelOnScreen {
    GoalTiles() : LevelOnScreen(TestLevel("112\n221")) {}
};

TEST_F(GoalTiles, CountAsTheyLandAndAtOnceIfTheScreenTurns) {
    // A reference to the living list, so the sizes below are those of the moment.
    const auto& onTheirWay = ILevelHud::Instance()->LowerUiLayer().Children();
    PlayBestMove();
    Pass(1);
    // Three tiles are in flight and the number still stands at 1000: it goes down as they land,
    // not when they are matched.
    EXPECT_EQ(onTheirWay.size(), 3);
    EXPECT_EQ(hand.Read("LevelConditionItem"), "1000");
    // From upright to lying. The places the tiles fly to have moved, so the flights are dropped
    // and their three tiles counted at once, 1000 - 3 = 997.
    stage.window.SetSize(480, 270);
    Pass(0.1f);
    EXPECT_EQ(onTheirWay.size(), 0);
    EXPECT_EQ(hand.Read("LevelConditionItem"), "997");
}

// Shells, mice and bubbles are counted at once.
TEST_F(GoalTiles, ArePulledInByWhatDoesntFly) {
    ILevelHud& hud = *ILevelHud::Instance();
    const match3::Goal& goal = Api().GoalMech->RoundGoals()[0];
    const auto size = [] { return engine::Hand::Find("LevelConditionItem/Icon")->transform.Scale().x; };
    // The extra one is there while the progress is reported and the animation starts, and is taken
    // back right after, so the balance ends where it began.
    hud.IncrementFakeGoal(goal, 1);
    hud.OnGoalProgressChanged(goal);
    hud.AnimateCondition(goal);
    hud.IncrementFakeGoal(goal, -1);
    // No frame has passed yet, so the icon still has its full size. It shrinks to half at about
    // 0.3 s and is back before 0.7 s.
    EXPECT_EQ(size(), 1);
    Pass(0.3f);
    EXPECT_NEAR(size(), 0.5f, 0.05f);
    Pass(0.4f);
    EXPECT_EQ(size(), 1);
}

struct LastTiles : LevelOnScreen {
    // The goal asks for three tiles, which one best move on this drawing collects, so the count
    // goes straight down to zero.
    LastTiles()
        : LevelOnScreen(
              LevelDrawing{.drawing = WithSpareMove("112\n221"), .goals = R"([{"dmi":20,"smi":40,"c":3,"si":1}])"}
                  .LevelText()) {}
};

TEST_F(LastTiles, AreCountedDownToNothingBeforeTheTick) {
    PlayBestMove();
    RunUntil([this] { return hand.Read("LevelConditionItem") == "0"; });
    // The zero has to be seen first. The tick follows within 0.15 s and takes the place of the
    // number, whose text is then empty.
    EXPECT_FALSE(engine::Hand::Find("LevelConditionItem/Done"));
    Pass(0.15f);
    EXPECT_TRUE(engine::Hand::Find("LevelConditionItem/Done"));
    EXPECT_EQ(hand.Read("LevelConditionItem"), "");
}

TEST(Prizes, AreTheSameForWhoTapsAndForWhoWatches) {
    const std::string oneMove =
        LevelDrawing{.drawing = "vvvvv\n-2125\n31314\n45452", .goals = R"([{"dmi":20,"smi":40,"c":3,"si":1}])"}
            .LevelText();
    const auto isSeen = [](const engine::Object* object) {
        return Match3Scene::Instance()->boardCamera->Sees(engine::DrawingPlace(*object));
    };
    // Plays one winning swap in a game of its own with a fixed seed, with or without a tap during
    // the prizes, and returns the score and the replay. The game is gone when it returns, so the
    // two runs share nothing that the comparison could trip over.
    const auto win = [&](bool taps) {
        TestGame game({.text = oneMove, .seed = 16});
        game.RunUntil([&] { return game.game.IsPlaying() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
        // The layer belongs to the scene and outlasts the restart below, so the reference still
        // holds in the next round.
        const engine::Object& blasts = *Match3Scene::Instance()->boardLayers.explosion;
        EXPECT_TRUE(game.Api().InputMech->TryTriggerNearbyPosAction({0, 2}, {1, 2}));
        game.RunUntil([] { return engine::Hand::Find("MagicTimeOverlay") != nullptr; });
        if (taps) {
            game.hand.PressAt({135, 240});
            game.hand.Release();
            // The tap skips the show: the blasts may still exist but must lie out of the camera's
            // sight, and neither flying elements nor praise may be left.
            EXPECT_TRUE(std::ranges::none_of(blasts.Children(), isSeen)) << "they would lie over each other";
            EXPECT_FALSE(engine::Hand::Find("MagicTime_Element"));
            EXPECT_FALSE(engine::Hand::Find("LevelPopupText")) << "praise for what nobody has seen";
        }
        game.RunUntil([] { return engine::Hand::Find("LevelCompleteWindow") != nullptr; });
        const std::pair won(Match3Scene::Instance()->RoundView().Score.CurrentScore(), game.Round().GetEncodedReplay());
        Match3Scene::Instance()->RestartLevelForDebug();
        // What the tap has put out of sight must be back for the next round, or its explosions
        // would be invisible.
        EXPECT_TRUE(isSeen(&blasts)) << "in the next round";
        return won;
    };
    EXPECT_EQ(win(true), win(false));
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
    // The first touch comes before the board is open to the player and must not count. The same
    // touch after ActivateInteractions ends exactly one step.
    hand.PressAt({100, 100});
    hand.Release();
    EXPECT_EQ(finished, 0);
    Match3Scene::Instance()->RoundView().ActivateInteractions();
    hand.PressAt({100, 100});
    hand.Release();
    EXPECT_EQ(finished, 1);
    // The second step isn't touched by anyone. Once the level counts as loaded it must be over as
    // well.
    RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
    EXPECT_FALSE(view->Mech()->StepIsPlaying());
}

TEST(TutorialSteps, AreSkippedOnceTheStartBoostsAreOnTheBoard) {
    const std::string steps = LevelBlock("tutorial", 3, R"({"steps":[{"scm":[0,1],"h":1}]})");
    TestGame game({.number = 3,
                   .text = TestLevel("vvvv\n????\n????\n????", {steps}),
                   .startBoosts = {game::library::BoostLibrary::ID_COLOR_BOMB}});
    game.RunUntil([&] { return game.game.IsPlaying() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    auto* tutorial = game.Round().FindMech<match3::TutorialMech>();
    // The step is still there when the level has loaded and goes only after the board has come to
    // rest with the boost on it.
    EXPECT_TRUE(tutorial->StepIsPlaying());
    game.Rest();
    game.Pass(0.1f);
    EXPECT_FALSE(tutorial->StepIsPlaying());
}

// Not a developer's: the player has come that far.
struct FirstLevelOnScreen : LevelOnScreen {
    FirstLevelOnScreen() : LevelOnScreen({}, 2, 1) {}
};

TEST_F(FirstLevelOnScreen, AWinLeadsToTheMapAndFromThereToTheSameScene) {
    Match3Scene& scene = *Match3Scene::Instance();
    // Has to be set before the win is triggered, since the round then ends with this number of
    // stars.
    scene.winStarCountForHack = 2;
    ASSERT_TRUE(Round().TryTriggerInputAction(match3::InputActionId::DbgWin));
    RunUntil([] { return engine::Hand::Find("LevelCompleteWindow") != nullptr; });
    EXPECT_EQ(scene.RoundView().Score.CurrentStarCount(), 2);
    Pass(1);
    hand.Tap("LevelCompleteWindow/Close");
    auto& map = *game::map::IMapGame::Instance();
    RunUntil([&] { return map.IsMapBeingPlayed(); });
    EXPECT_EQ(map.CurrentLevelOrder(), 2);
    // The list is indexed by the order of the level, so [2] is the one that comes next and [1] the
    // one just won.
    const auto& level = game::library::LevelLibrary::Instance()->LevelsByOrder()[2];
    EXPECT_EQ(map.GetStars(*game::library::LevelLibrary::Instance()->LevelsByOrder()[1]), 2);
    game.TryPlayCertainLevel({.levelId = level->id});
    Pass(1);
    hand.Tap("StartLevelWindow/Play");
    // Asked of the reference from the start of the test, so the way over the map must keep the
    // scene object and load the next level into it.
    RunUntil([&] { return scene.TargetLevelLibItem().pointId == 2 && scene.LevelRoundIsLoaded(); });
    EXPECT_EQ(&scene, Match3Scene::Instance());
    ExpectTilesInTheirCells();
}

// Two steps, each with a swap for which the hand shows one way.
struct FirstLesson : LevelOnScreen {
    FirstLesson() : LevelOnScreen(::app::FirstLevel{.number = 1, .hasTutorial = true}) {}
};

TEST_F(FirstLesson, TakesItsSwapsTheOtherWayRoundToo) {
    const auto& lesson = *Round().FindMech<match3::TutorialMech>();
    // The lesson has two steps, one for each way: the first is solved by a drag, the second by two
    // taps. Both go from the second marked cell to the first.
    for (const bool isDragged : {true, false}) {
        RunUntil([&] { return lesson.IsReadyForInteraction(); });
        const auto swap = lesson.PlayingStep().SwapMarkPoses;
        hand.PressAt(PlaceOf(swap[1]));
        if (isDragged) hand.MoveTo(PlaceOf(swap[0]));
        hand.Release();
        if (!isDragged) TapCell(swap[0]);
        EXPECT_FALSE(Api().SystemIsStable()) << isDragged;
    }
}

TEST_F(LevelOnScreen, OutOfTurnsThePlayerBuysMoreOrGivesUpAndTriesAgain) {
    auto runOut = [this] {
        // An ASSERT leaves just the lambda, not the test, so the lines after a failed runOut still
        // run.
        ASSERT_TRUE(Round().TryTriggerInputAction(match3::InputActionId::DbgLose));
        RunUntil([] { return engine::Hand::Find("OutOfTurnsWindow") != nullptr; });
        Pass(1);
    };
    runOut();
    hand.Tap("OutOfTurnsWindow/Buy");
    Pass(1);
    // The debug loss has used up the turns, so what is left now is exactly what was bought.
    EXPECT_EQ(Api().TurnMech->TurnsCountBalance().LeftCount(), 5);
    runOut();
    hand.Tap("OutOfTurnsWindow/Close");
    Pass(1);
    hand.Tap("OutOfTurnsConfirmWindow/Confirm");
    RunUntil([] { return engine::Hand::Find("RestartLevelWindow") != nullptr; });
    Pass(1);
    hand.Tap("RestartLevelWindow/Play");
    Pass(1);
    RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
    // Trying again must stay on the same level, with the windows of the defeat closed.
    EXPECT_EQ(Match3Scene::Instance()->TargetLevelLibItem().pointId, 3);
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
}

TEST(Background, IsThatOfThePlayersOwnZoneOrOfTheFirstIfTheLevelsMapIsMissing) {
    TempFolder content;
    // Links to each entry of the real content but one, so that a single bundle is missing and
    // nothing has to be copied.
    for (const auto& file : std::filesystem::directory_iterator(BuildDir() + "/content"))
        if (file.path().filename() != "bundles_map_2")
            std::filesystem::create_symlink(file, content.path / file.path().filename());
    TestGame game({.number = 11}, content.path);
    game.RunUntil([&] { return game.game.IsPlaying(); });
    auto* picture = engine::World::Find("ScreenBg")->Get<engine::SpriteRenderer>();
    EXPECT_TRUE(picture->Sprite());
    // Shows that the missing bundle was really asked for; otherwise the picture would prove
    // nothing.
    EXPECT_THAT(game.log, testing::Contains(testing::HasSubstr("map/2")));

    game::player::Player::Instance()->SetLevel(12, 3);
    const auto& levels = game::library::LevelLibrary::Instance()->LevelsByOrder();
    ILevelGame::Instance()->TryStartLevel({.level = levels[12]});
    game.RunUntil([&] { return Match3Scene::Instance()->TargetLevelLibItem().pointId == 12 && game.game.IsPlaying(); });
    EXPECT_TRUE(picture->Sprite());
}

TEST(StartBoosts, AppearOneAfterTheOtherWhenTheLevelBegins) {
    using game::library::BoostLibrary;
    TestGame game({.number = 3, .startBoosts = {BoostLibrary::ID_COLOR_BOMB, BoostLibrary::ID_CAT_BOMB}});
    game.RunUntil([&] { return game.game.IsPlaying(); });
    // Counts a tile only while its view lies at depth 0. A boost tile that isn't in its place in
    // depth yet doesn't count as seen.
    auto seen = [] {
        std::vector<int> mechs;
        for (const match3::Tile* tile : Match3Scene::Instance()->LevelRound()->MechApi()->BoardTiles())
            if (TilesView::Instance()->GetTileViewByModel(tile)->Display().transform.Position().z == 0)
                mechs.push_back(tile->ParentMech->Id());
        return mechs;
    };
    const int colorBomb = MechId::COLOR_BOMB, catBomb = MechId::CAT_BOMB;
    EXPECT_THAT(seen(), testing::Not(testing::Contains(testing::AnyOf(colorBomb, catBomb))));
    game.Pass(0.9f);
    EXPECT_THAT(seen(), testing::Contains(colorBomb));
    EXPECT_THAT(seen(), testing::Not(testing::Contains(catBomb)));
    // The second boost comes between 0.9 and 1.1 s, so the two don't appear together.
    game.Pass(0.2f);
    EXPECT_THAT(seen(), testing::Contains(catBomb));
}

// The player may go on with the level that was reached, and nothing of the other one is left.
void ExpectItGivesWay(const std::string& text) {
    TestGame game({.number = 3, .text = text});
    game.RunUntil([] { return engine::Hand::Find("AlertWindow") != nullptr; });
    EXPECT_FALSE(game.game.IsPlaying());
    EXPECT_NE(game.game.WhyNoFirstLevel(), "");
    game.Pass(1);
    game.hand.Tap("AlertWindow/Ok");
    game.RunUntil([&] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
}

TEST(BadLevels, OneWithoutABoard) { ExpectItGivesWay("{}"); }

TEST(BadLevels, OneWithABubbleWhereNoTileCanBe) {
    ExpectItGivesWay(TestLevel("121", {LevelBlock("bubble", 6, R"({"lvl":1,"bubbles":[3]})")}));
}

}  // namespace
