/*
 * Plays the game as a person would, from the map into levels and back, and checks where the player
 * ends up, what is open and what has been saved. Road walks one long way with different kinds of
 * haste. Places starts on the map, mostly with progress that an earlier run left in the same
 * device folder, and then wins, loses, drags or leaves. Taps and raw input take effect as frames
 * run, so nearly every action is followed by a wait for an element, a scene or some time. For
 * content that is missing or different, Ship builds a folder of links with one file changed.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "Places.h"
#include "app/session/Visit.h"
#include "base/File.h"
#include "base/Text.h"
#include "core/log/DebugLogger.h"
#include "engine/device/Gzip.h"
#include "engine/device/OnlineStatus.h"
#include "engine/draw/Renderer.h"
#include "game/library/ControlLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/LevelController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/turn/TurnMech.h"
#include "ui/framework/WindowManager.h"

namespace {

using engine::Hand;
using Kind = engine::InputEvent::Kind;
using game::map::MapScene;
using game::match3scene::Match3Scene;

// From the start to the map, into a level and back, by somebody who is impatient or turns the device all the time.
enum class Hurry { Calm, TapsTwice, Turns };

// The parameter changes how each step is done and not which steps there are, so all three walks
// have to reach the same end.
struct Road : testing::TestWithParam<Hurry>, Phone {
    Road() : Phone(app::FirstLevel()) {}

    // The turn comes before the wait, so the layout can settle before the tap looks for its
    // target. The first tap may fail the test. The second may find the element gone, which is why
    // it alone stands in the try block.
    void Tap(const std::string& name) {
        stage.RunUntil([&] { return Hand::Find(name) != nullptr; });
        Turn();
        hand.Wait(1);
        hand.Tap(name);
        if (GetParam() != Hurry::TapsTwice) return;
        try {
            hand.Tap(name);
        } catch (const std::exception&) {  // it has gone, as it should
        }
    }
    // Does nothing unless the parameter is Turns. The first call lays the window on its side, 480
    // by 270, and the next sets it up again.
    void Turn() {
        if (GetParam() != Hurry::Turns) return;
        isUpright = !isUpright;
        stage.window.SetSize(isUpright ? 270 : 480, isUpright ? 480 : 270);
    }
    void TapNode(int level) {
        MapScene& map = *MapScene::Instance();
        // Worked out once for both taps: the second hits the same point of the screen, whatever
        // the first has opened there.
        const auto place = map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(level)->Place());
        for (int i = 0; i < (GetParam() == Hurry::TapsTwice ? 2 : 1); ++i) {
            hand.PressAt(place);
            hand.Wait();
            hand.Release();
        }
    }
    void WaitForMap() {
        // Turned before the wait, so the size changes while the map is still on its way.
        Turn();
        stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        PutGiftsAside();
        hand.Wait(3);
    }

    // Makes a report and returns the scene noted in it. The newest report is the last in the list,
    // so earlier ones don't matter.
    static std::string SceneOfAReport() {
        core::DebugLogger::Instance()->CustomLog("a report", "test");
        return core::DebugLogger::Instance()->ErrorMessages().back().scene;
    }

    bool isUpright = true;
};

TEST_P(Road, LeadsToTheMapIntoALevelAndBack) {
    Tap("PlayBtn");
    for (int level = 1; level <= 2; ++level) {
        WaitForMap();
        EXPECT_EQ(SceneOfAReport(), "Map");
        TapNode(level);
        Tap("StartLevelWindow/Play");
        // Turns once while the level loads and, after the wait, once more when it is there.
        Turn();
        stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
        Turn();
        EXPECT_EQ(SceneOfAReport(), "Match3");
        Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
        Tap("LevelCompleteWindow/Close");
    }
    WaitForMap();
    game::player::Player& player = *game::player::Player::Instance();
    // Levels 1 and 2 are won, so 3 is next, also for those who tapped everything twice.
    EXPECT_EQ(player.Levels()->CurrentLevelOrder(), 3);
    // A lost level would leave 4 lives. Still having 5 shows that neither the wins nor the doubled
    // taps took one.
    EXPECT_EQ(player.Lives()->Count(), 5);
    EXPECT_FALSE(player.GetData().levels.isPlayingLevel);
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
    for (const std::string& line : log) EXPECT_FALSE(line.starts_with("E") || line.starts_with("X")) << line;
}

// The last argument names the walks in the test's output. The names are picked by the number of
// the parameter, so they have to stay in the order of Hurry: 0 gives SomebodyCalm, 2 gives
// SomebodyWhoTurnsTheDevice.
INSTANTIATE_TEST_SUITE_P(By, Road, testing::Values(Hurry::Calm, Hurry::TapsTwice, Hurry::Turns), [](auto& info) {
    return std::string(
        std::array{"SomebodyCalm", "SomebodyWhoTapsTwice", "SomebodyWhoTurnsTheDevice"}[size_t(info.param)]);
});

// The usual pattern is a run in HaveWon that leaves progress in the device folder, followed by
// another run that finds it there. The runs follow one another and don't overlap, since the game
// is reached through singletons.
struct Places : testing::Test {
    // A run of the game that begins on the map.
    struct OnTheMap : HiddenGame {
        // Waits for a game that plays, which may be the map or, with other content, a level.
        // Alerts about the network during the start are confirmed and counted, as the start can't
        // go on before.
        explicit OnTheMap(const TempFolder& device, const std::filesystem::path& content = BuildDir() + "/content")
            : HiddenGame(device.path, {}, {.width = 270, .height = 480, .content = content}) {
            stage.RunUntil([&] {
                if (Hand::Find("InternetAlertWindow/Ok")) {
                    Tap("InternetAlertWindow/Ok");
                    // Lets the window close, so that the next look doesn't find the same one and
                    // count it twice.
                    hand.Wait(1);
                    ++alerts;
                }
                return game.IsPlaying();
            });
            PutGiftsAside();
        }
        // The element may exist before it can take a tap, as when its window is still opening, so
        // some time passes between finding and tapping it.
        void Tap(const std::string& name) {
            hand.WaitUntil([&] { return Hand::Find(name) != nullptr; }, 60);
            hand.Wait(1);
            hand.Tap(name);
        }
        void WaitForLevel() {
            stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
        }
        // The answer is the element tapped after the win, by its full name, so a test decides
        // whether the player closes the window or plays on.
        void Win(const char* answer) {
            WaitForLevel();
            Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
            Tap(answer);
        }
        // Needs a player whose next level is the last of a place, such as 10 after HaveWon(9).
        // After another level the reward overlay wouldn't come, and the tap on it would wait in
        // vain.
        void WinLastOfAPlace() {  // until the map is there, and the stars land
            Tap("GamePanelVertical/Play");
            Tap("StartLevelWindow/Play");
            Win("LevelCompleteWindow/Close");
            Tap("ZoneRewardOverlay/Take");
            stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        }
        void WaitForMap() {
            // The map that is about to be left may still count as being played, so a moment passes
            // before the first look.
            hand.Wait(0.1f);
            stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
            hand.Wait(2);
        }
        // Events are queued and not run. Several calls before one wait therefore fall into the
        // same frame, which is what the tests of quick fingers rely on.
        void Feed(Kind kind, engine::Vec2 position) {  // of the mouse, for the next frame
            stage.frame.input.Feed({.kind = kind, .position = position});
        }
        static int Place() { return MapScene::Instance()->CurrentZone().order; }

        int alerts = 0;
    };
    static constexpr int Last = 0;  // levels are counted back from the last one, too
    // Counts back from the last level for zero and below: if that were 40, Last would mean 40 and
    // Last - 1 would mean 39. The library is asked after the run has begun, as it belongs to the
    // game. The run ends with this function, and the progress stays in the device folder.
    void HaveWon(int level, int stars = 3) {
        OnTheMap before(device);
        if (level <= Last) level += game::library::ControlLibrary::Instance()->Client()->lastLevel;
        game::player::Player::Instance()->SetLevel(level, stars);
        before.hand.Wait();
    }
    // All that ships, but one file is another one, or missing if nothing is left of it.
    template <class F>
    static void Ship(const TempFolder& content, const std::string& changed, F change) {
        // The other files are linked and not copied. The changed one must not be linked, since
        // writing to it would go through the link into the built content.
        for (const auto& file : std::filesystem::directory_iterator(BuildDir() + "/content"))
            if (file.path().filename() != changed)
                std::filesystem::create_symlink(file, content.path / file.path().filename());
        // The change gets the whole file as bytes and returns the new bytes. An empty result means
        // that no file is written, so the game finds none by that name.
        const std::string now = change(ReadFile(BuildDir() + "/content/" + changed));
        if (!now.empty()) std::ofstream(content.path / changed, std::ios::binary) << now;
    }
    // A member, so it outlives the games, which are local to the tests, and can serve several runs
    // in a row.
    TempFolder device;
};

TEST_F(Places, TheLastLevelOfOneOpensTheNext) {
    HaveWon(9);
    OnTheMap now(device);
    ASSERT_EQ(now.Place(), 1);
    now.Tap("GamePanelVertical/Play");
    now.Tap("StartLevelWindow/Play");
    // The player chooses to play on and not to close, and still has to be led to the new place
    // after its reward.
    now.Win("LevelCompleteWindow/Play");
    now.Tap("ZoneRewardOverlay/Take");
    now.hand.WaitUntil([&] { return now.Place() == 2; }, 30);
    now.WaitForMap();
    // Level 11 is the first of the second place, so finding its pillow shows that the map itself
    // has changed and not just its number.
    EXPECT_TRUE(MapScene::Instance()->GetUsualLevelPillow(11));
}

TEST_F(Places, ThePlayerComesBackToWhereTheLevelIsOrToThePlaceThatItOpens) {
    HaveWon(18);
    OnTheMap now(device);
    // The first round wins level 19 in the middle of the second place, the next one level 20, its
    // last, which opens the third. Both start from the first place, where neither level is.
    for (int place : {2, 3}) {
        while (now.Place() > 1) {
            MapScene::Instance()->PrevMap(MapScene::EChangeZoneType::Manual);
            now.WaitForMap();
        }
        now.Tap("GamePanelVertical/Play");
        now.Tap("StartLevelWindow/Play");
        now.Win("LevelCompleteWindow/Close");
        if (place == 3) now.Tap("ZoneRewardOverlay/Take");
        now.hand.WaitUntil([&] { return now.Place() == place; }, 30);
        if (place == 3) {
            now.hand.WaitUntil([] { return Hand::Find("ComicsOverlay") != nullptr; }, 60);
            EXPECT_TRUE(Hand::Find("ComicsOverlay/Title")) << "its slides came as a curtain, too";
        }
        now.WaitForMap();
        EXPECT_EQ(now.Place(), place);
        EXPECT_TRUE(MapScene::Instance()->GetUsualLevelPillow(place == 2 ? 19 : 21));
        // The comic belongs to the newly opened place, so coming back to the second one must not
        // show it.
        EXPECT_EQ(Hand::Find("ComicsOverlay") != nullptr, place == 3);
    }
}

TEST_F(Places, TheCameraGoesWithTheCatToTheNextLevelHoweverTheScreenIsHeld) {
    HaveWon(11);
    OnTheMap now(device);
    now.stage.window.SetSize(480, 270);
    now.Tap("GamePanelHorizontal/Play");
    now.Tap("StartLevelWindow/Play");
    now.Win("LevelCompleteWindow/Close");
    now.WaitForMap();
    now.hand.Wait(2);
    const MapScene& map = *MapScene::Instance();
    // Asks for the position anew each time, since both the camera and the size of the window
    // change between the two checks.
    const auto height = [&] { return map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(13)->Middle()).y; };
    // Level 12 has just been won, so the cat stands at 13. Half of the screen's height of 270 is
    // 135, so the camera has that level in the middle.
    EXPECT_NEAR(height(), 135, 1);
    now.stage.window.SetSize(270, 480);
    now.hand.Wait();
    now.stage.window.SetSize(480, 270);
    now.hand.Wait();
    EXPECT_NEAR(height(), 135, 1);
}

// With few frames a second a flick is over before it is seen.
TEST_F(Places, FollowAFingerThatHasGoneInTheSameFrame) {
    OnTheMap now(device);
    const MapScene& map = *MapScene::Instance();
    const auto node = [&] { return map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(3)->Place()); };
    // A drag that begins on a node has to move the map as one that begins 60 pixels beside it
    // does.
    for (const float beside : {0.f, 60.f}) {
        map.CameraController().MoveCameraToPoint({0, 12}, true);
        now.hand.Wait();
        const engine::Vec2 before = node(), start = before + engine::Vec2{beside, 0};
        now.Feed(Kind::Down, start);
        now.Feed(Kind::Move, start - engine::Vec2{0, 100});
        now.Feed(Kind::Up, start - engine::Vec2{0, 100});
        now.Feed(Kind::Move, start - engine::Vec2{0, 200});  // the mouse goes on
        now.hand.Wait(1);
        // Only the 100 pixels between down and up count. The last move would make it 200, but the
        // finger had gone by then.
        EXPECT_NEAR(node().y, before.y - 100, 1) << beside;
    }
}

TEST_F(Places, OpenNoLevelAsTwoFingersZoomOnTheirNodes) {
    HaveWon(9);
    OnTheMap now(device);
    const MapScene& map = *MapScene::Instance();
    const auto touch = [&](Kind kind, int finger, float moved = 0) {
        // Fingers 1 and 2 stand on levels 5 and 6. The position is taken again for each event, as
        // the zoom moves the nodes under the fingers.
        const auto node = map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(finger + 4)->Place());
        now.stage.frame.input.Feed({.kind = kind, .pointer = finger, .position = node + engine::Vec2{moved, 0}});
        now.hand.Wait();
    };
    for (const float second : {8.f, 0.f}) {  // the thumb may rest
        for (const int finger : {1, 2}) touch(Kind::Down, finger);
        touch(Kind::Move, 1, 8);
        touch(Kind::Move, 2, second);
        for (const int finger : {1, 2}) touch(Kind::Up, finger);
        now.hand.Wait(1);
        EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows()) << second;
    }
    // With few frames a second a tap begins in the frame in which a flick ends.
    const engine::Vec2 node = map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(5)->Place());
    now.Feed(Kind::Down, node);
    now.Feed(Kind::Move, node + engine::Vec2{30, 0});
    now.Feed(Kind::Up, node + engine::Vec2{30, 0});
    // The three events above are still queued, so this finger goes down in the very frame in which
    // the flick ends. The flick from level 5 must not swallow the tap on level 6.
    touch(Kind::Down, 2);
    touch(Kind::Up, 2);
    EXPECT_TRUE(ui::WindowManager::Instance()->HasOpenedWindows());
}

TEST_F(Places, StayWhereAFingerHasStoppedThem) {
    OnTheMap now(device);
    MapScene& map = *MapScene::Instance();
    const auto node = [&] { return map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(3)->Place()).y; };
    const engine::Vec2 beside = {10, 200};
    // Moves the finger by one pixel and lifts it in the same frame. If the map still had any speed
    // it would glide on, and the node would end up farther than that pixel from where it was.
    const auto liftByAPixel = [&] {
        const float before = node();
        map.CameraController().ResetCameraData();  // as the window changes its size
        now.Feed(Kind::Move, beside - engine::Vec2{0, 1});
        now.Feed(Kind::Up, beside - engine::Vec2{0, 1});
        now.hand.Wait(1);
        EXPECT_NEAR(node(), before - 1, 0.1f);
    };
    // The first case: the camera is flying to a point, and a finger put down on the way stops it.
    map.CameraController().MoveCameraToPoint({0, 30}, false);
    now.hand.Wait(0.1f);
    now.Feed(Kind::Down, beside);
    now.hand.Wait();
    liftByAPixel();

    // The second: a drag of 50 pixels, after which the finger rests. The speed of the drag must be
    // forgotten by the time it lifts.
    now.Feed(Kind::Down, beside + engine::Vec2{0, 50});
    now.hand.Wait();
    now.Feed(Kind::Move, beside);
    now.hand.Wait(0.2f);
    liftByAPixel();

    // The third: the same drag, but lifted at once, so that the map glides until a finger catches
    // it.
    now.Feed(Kind::Down, beside + engine::Vec2{0, 50});
    now.hand.Wait();
    now.Feed(Kind::Move, beside);
    now.hand.Wait();
    now.Feed(Kind::Up, beside);
    now.hand.Wait(0.1f);
    now.Feed(Kind::Down, beside);  // it was gliding
    now.hand.Wait();
    liftByAPixel();

    now.Feed(Kind::Down, beside);
    now.hand.Wait();
    map.MoveCameraToPoint({0, 12}, false);
    now.hand.Wait();
    // A move asked for while a finger is down must not leave the map busy. A flight without a
    // finger does, as the next test shows.
    EXPECT_TRUE(map.IsReadyForInteraction());
    liftByAPixel();
}

TEST_F(Places, AreReachedAlsoUnderTheWheelOrIfTheScreenIsTurnedOnTheWay) {
    OnTheMap now(device);
    MapScene& map = *MapScene::Instance();
    const auto wheel = [&] { now.stage.frame.input.Feed({.kind = Kind::Wheel, .position = {10, 200}, .wheel = 1}); };
    const auto turn = [&] { now.stage.window.SetSize(480, 270); };
    // Upright, the edge would keep the camera farther away from the second.
    for (const auto& [height, disturb] : {std::pair<float, core::Action>{20, wheel}, {5, turn}}) {
        // A different height for each round, so that the second can't pass just because the camera
        // is already there.
        map.MoveCameraToPoint({0, height}, false);
        now.hand.Wait(0.2f);
        disturb();
        now.hand.Wait();
        // Makes sure that the disturbance came during the flight and not after it, or the test
        // would prove nothing.
        EXPECT_FALSE(map.IsReadyForInteraction());
        now.hand.Wait(2);
        EXPECT_NEAR(map.MainCamera().object.transform.Position().y, height, 0.1f);
    }
}

TEST_F(Places, AreReachedAlsoIfALevelIsTappedOnTheWay) {
    OnTheMap now(device);
    MapScene& map = *MapScene::Instance();
    const auto node = [&] { return map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(1)->Place()); };
    // The first call puts the camera at 10 at once, and the second lets it fly from there to 13.
    map.MoveCameraToPoint({0, 10}, true);
    map.MoveCameraToPoint({0, 13}, false);
    now.hand.Wait(0.1f);
    // The node slides away under the finger while it is held. That has to count as a tap on the
    // level all the same, and the flight still has to end at 13.
    now.hand.PressAt(node());
    now.hand.Wait(0.2f);
    now.hand.Release();
    now.hand.Wait(2);
    EXPECT_TRUE(Hand::Find("StartLevelWindow"));
    EXPECT_NEAR(map.MainCamera().object.transform.Position().y, 13, 0.1f);
}

TEST_F(Places, ThoseThatCameWhileThePlayerWaitedBeginWithTheirComicOnce) {
    HaveWon(10);
    {
        OnTheMap before(device);
        // Level 10 is won, yet the last enabled level is 10 as well, so what comes after it is new
        // to the next run.
        game::player::Player::Instance()->SetLastEnabledPlayerLevel(10);
        before.hand.Wait();
    }
    // The first run shows the comic and the second doesn't, which takes a note of it in the device
    // folder.
    for (bool isNew : {true, false}) {
        OnTheMap now(device);
        now.hand.Wait(1);
        EXPECT_EQ(Hand::Find("ComicsOverlay") != nullptr, isNew);
    }
}

// People stop for the night where a level is won.
TEST_F(Places, TheComicOfANewOneComesAtTheNextStartIfTheGameEndedBefore) {
    enum class End { AtTheWin, InTheComic, AtTheNextWin };
    for (const End end : {End::AtTheWin, End::InTheComic, End::AtTheNextWin}) {
        // Sets the player back to the last level of the first place, since all three rounds use
        // the same device folder.
        HaveWon(9);
        {
            OnTheMap before(device);
            before.Tap("GamePanelVertical/Play");
            before.Tap("StartLevelWindow/Play");
            before.Win("LevelCompleteWindow/Play");
            // For AtTheWin the run ends with the reward still untaken. The others take it and get
            // farther.
            if (end != End::AtTheWin) before.Tap("ZoneRewardOverlay/Take");
            if (end == End::InTheComic)
                before.hand.WaitUntil([] { return Hand::Find("ComicsOverlay/Continue") != nullptr; }, 60);
            if (end == End::AtTheNextWin) {
                before.stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
                before.Tap("GamePanelVertical/Play");
                before.Tap("StartLevelWindow/Play");
                before.Win("LevelCompleteWindow/Play");
            }
        }
        // Two starts for each ending: the first shows the comic unless it was already on the
        // screen before, the second shows none in any case.
        for (const bool isNew : {end != End::InTheComic, false}) {
            HiddenGame now(device.path, {},
                           {.width = 270, .height = 480, .first = {.playsAtOnce = true, .hasTutorial = true}});
            now.ReachMap();
            EXPECT_EQ(Hand::Find("ComicsOverlay") != nullptr, isNew) << static_cast<int>(end);
        }
    }
}

// Who goes from level to level would be asked after the next loss. It leads there once, also where it has to wait.
TEST_F(Places, TheWinThatBringsTheQuestionForARatingLeadsToTheMap) {
    HaveWon(11);
    OnTheMap now(device);
    game::player::Player::Instance()->GetData().sessionId = 1000;
    // In the first round the network goes before the map is there, so the question can't be asked.
    // In the second it is there again.
    for (const bool isMapOnline : {false, true}) {
        engine::OnlineStatus::Instance()->Force(true);
        now.Tap("GamePanelVertical/Play");
        now.Tap("StartLevelWindow/Play");
        now.Win("LevelCompleteWindow/Play");
        // The first win has already led to the map once. This time playing on opens the next
        // level's window, which has to be closed to get to the map.
        if (isMapOnline) now.Tap("StartLevelWindow/Close");
        // The network may change only after the level has gone, so that the win itself still
        // happens online.
        now.hand.WaitUntil([] { return !Match3Scene::Instance()->LevelRoundIsLoaded(); });
        engine::OnlineStatus::Instance()->Force(isMapOnline);
        now.WaitForMap();
        EXPECT_EQ(Hand::Find("RateUsWithoutStarsWindow") != nullptr, isMapOnline);
    }
}

TEST_F(Places, AfterTheLastOneThePlayerIsToldOnceToWait) {
    // One level is left to win, and it is the last.
    HaveWon(Last - 1);
    OnTheMap now(device);
    now.Tap("GamePanelVertical/Play");
    now.Tap("StartLevelWindow/Play");
    now.WaitForLevel();
    // Leaves the level and gives up the restart, which counts as a loss. The notice to wait must
    // not come for that.
    for (const char* button : {"Settings", "Exit", "LevelQuitWindow/Quit", "RestartLevelWindow/Close"}) now.Tap(button);
    now.WaitForMap();
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows()) << "behind a loss";
    now.Tap("GamePanelVertical/Play");
    now.Tap("StartLevelWindow/Play");
    now.Win("LevelCompleteWindow/Close");
    now.Tap("ZoneRewardOverlay/Take");
    now.Tap("AlertWindow/Ok");
    // Goes away from the last place and returns, as coming back there must not bring the notice
    // again.
    MapScene::Instance()->PrevMap(MapScene::EChangeZoneType::Manual);
    now.WaitForMap();
    MapScene::Instance()->NextMap(MapScene::EChangeZoneType::Manual);
    now.WaitForMap();
    EXPECT_EQ(now.Place(), game::library::ZoneLibrary::Instance()->LastZone()->order);
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
}

TEST_F(Places, ThatOfTheEndlessLevelsOffersTheNextOneOnlyWithANetwork) {
    HaveWon(Last);
    OnTheMap now(device);
    const auto isThere = [] { return Hand::Find("AutoEventPanelVertical/Back") != nullptr; };
    engine::OnlineStatus::Instance()->Force(true);
    now.hand.WaitUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); }, 60);
    game::map::IMapGame::Instance()->TryShowAutoEvent();
    now.hand.WaitUntil(isThere, 60);
    now.Tap("GamePanelVertical/Play");
    now.Tap("StartLevelWindow/Play");
    now.WaitForLevel();
    // The network goes during the level, so the offer of the next one fails after the win. The
    // player gets an alert and is led back to the place of the endless levels.
    engine::OnlineStatus::Instance()->Force(false);
    now.Win("LevelCompleteWindow/Play");
    now.Tap("InternetAlertWindow/Ok");
    now.hand.WaitUntil(isThere, 60);
}

TEST_F(Places, ANewPlayerMaySeeALevelFirstAndTheMapOnTheWayBack) {
    const TempFolder content;
    // The library is packed, so it is unpacked, gets one more field in front of an existing one,
    // and is packed again.
    Ship(content, "Library_en.bin", [](const std::string& tables) {
        const std::string field = "\"zonesInBuild\":";
        return engine::Gzip(text::Replace(engine::Gunzip(tables), field, "\"firstStartFromLevel\":true," + field));
    });
    // With that field the run begins in a level, so the win comes without a tap on the map's
    // button.
    OnTheMap now(device, content.path);
    now.Win("LevelCompleteWindow/Close");
    now.WaitForMap();
    EXPECT_TRUE(Hand::Find("GamePanelVertical/Play"));
    EXPECT_FALSE(Hand::Find("WelcomeScreen"));
}

TEST_F(Places, TheFirstPictureWaitsForNothingElse) {
    const TempFolder content;
    // An empty result leaves the bundle out. The welcome screen has to show its percentage without
    // it.
    Ship(content, "bundles_ui_main_ui", [](const std::string&) { return std::string(); });
    HiddenGame begun(device.path, {}, {.width = 270, .height = 480, .first = {}, .content = content.path});
    begun.stage.RunUntil([] { return Hand::Find("WelcomeScreen/Percent") != nullptr; });
}

TEST_F(Places, NobodyTravelsToOneThatCantBeHad) {
    const TempFolder content;
    // The list now names the second place's bundle under another path, so the game doesn't find it
    // where it looks.
    Ship(content, "BundlesCacheInfo.txt",
         [](const std::string& list) { return text::Replace(list, "map/2-", "elsewhere/2-"); });
    OnTheMap now(device, content.path);
    engine::OnlineStatus::Instance()->Force(false);
    MapScene::Instance()->NextMap(MapScene::EChangeZoneType::Manual);
    now.Tap("InternetAlertWindow/Ok");
    now.hand.Wait(1);
    EXPECT_TRUE(game::map::IMapGame::Instance()->IsMapBeingPlayed());
    // The failed journey leaves the player on a map that can still be played, with nothing open
    // once the alert is confirmed.
    EXPECT_EQ(now.Place(), 1);
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
}

// Takes a bundle's bytes and returns those of one that lacks the named asset. If there is no such
// asset, the entries are written as they were.
std::string Without(std::string_view asset, const std::string& bundle) {
    const engine::Archive archive(bundle);
    auto entries = archive.Entries();
    std::erase_if(entries, [asset](const auto& entry) { return entry.name == asset; });
    return engine::Archive::Write(entries);
}
// Without some words in one of its templates.
std::string Rewritten(std::string_view name, const std::string& words, const std::string& bundle) {
    const engine::Archive archive(bundle);
    auto entries = archive.Entries();
    // The entry has to exist, as what is found is used directly. The new text is kept in a local
    // until the archive has been written.
    auto& entry = *std::ranges::find(entries, name, &engine::ArchiveEntry::name);
    const std::string now = text::Replace(std::string(entry.bytes), words, "");
    entry.bytes = now;
    return engine::Archive::Write(entries);
}
// Has the plain signature that the table of changes below needs, with the name of the asset filled
// in.
std::string WithoutTheMap(const std::string& bundle) { return Without("location", bundle); }

TEST_F(Places, OneThatCantBeLoadedIsToldOfAndAnotherIsShown) {
    using Change = std::string (*)(const std::string&);
    // The place fails in two ways: its bundle is missing, or it is there but has no map inside.
    for (const Change change : {Change([](const std::string&) { return std::string(); }), Change(WithoutTheMap)}) {
        HaveWon(12);
        const TempFolder content;
        Ship(content, "bundles_map_2", change);
        OnTheMap now(device, content.path);
        // Level 13 lies in the second place, which can't be shown. The start tells so once and
        // falls back to the first.
        EXPECT_EQ(now.alerts, 1);
        EXPECT_EQ(now.Place(), 1);
        now.Tap("GamePanelVertical/Play");
        now.Tap("StartLevelWindow/Play");
        now.Win("LevelCompleteWindow/Close");
        now.Tap("InternetAlertWindow/Ok");  // it stands above the comic
        now.WaitForMap();
        EXPECT_EQ(now.Place(), 1);
        // Level 13 can be played and won from the first place too, so the progress goes on
        // although its own map is missing.
        EXPECT_EQ(game::player::Player::Instance()->Levels()->CurrentLevelOrder(), 14);
    }
}

// The server may still have the templates of an earlier version, or already those of a later one.
TEST_F(Places, AreReachedFromALevelWhateverTheServersTemplatesLack) {
    // Spends empty turns until the balance of turns is complete, which loses the level without a
    // real move.
    const auto lose = [](OnTheMap& now) {
        now.WaitForLevel();
        auto& turns = *Match3Scene::Instance()->LevelRound()->MechApi()->TurnMech;
        now.hand.WaitUntil([&] {
            Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgEmptyTurn);
            return turns.TurnsCountBalance().IsComplete();
        });
    };
    const auto start = [](int level) {
        game::match3scene::ILevelGame::Instance()->TryStartLevel(
            {.level = game::library::LevelLibrary::Instance()->LevelsByOrder().at(static_cast<size_t>(level))});
    };
    HaveWon(9);
    {
        const TempFolder content;
        Ship(content, "bundles_ui_main_ui", [](std::string bundle) {
            // Each step takes the bundle that the one before has written, so in the end all five
            // templates are missing at once.
            for (const char* lost : {"OutOfTurnsWindow", "RestartLevelWindow", "LevelCompleteWindow",
                                     "ZoneRewardOverlay", "ComicsOverlay"})
                bundle = Without(lost, bundle);
            return bundle;
        });
        OnTheMap now(device, content.path);
        start(10);
        lose(now);
        now.WaitForMap();
        // The loss costs one of the five lives, although the windows that would tell of it are
        // missing.
        EXPECT_EQ(game::player::Player::Instance()->Lives()->Count(), 4);
        start(10);
        now.WaitForLevel();
        Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
        now.hand.WaitUntil([&] { return now.Place() == 2; }, 60);
        now.WaitForMap();
        const auto& money = *game::player::Player::Instance()->Money();
        // The reward has no overlay to be taken from, yet both counts of money have to agree in
        // the end.
        EXPECT_EQ(money.GetFakeHardCount(), money.GetHardCount());
    }
    const TempFolder content;
    Ship(content, "bundles_ui_main_ui", [](const std::string& bundle) {
        // Two changes in one: the window before a level is gone, and the life panel's template has
        // lost one of its attributes.
        return Rewritten("LifePanel", " endless=\"Infinite/Endless\"", Without("StartLevelWindow", bundle));
    });
    OnTheMap now(device, content.path);
    start(11);
    now.WaitForLevel();
    // Without the window before a level, the restart has to lead straight into the level again.
    for (const char* button : {"Settings", "Exit", "LevelQuitWindow/Quit", "RestartLevelWindow/Play"}) now.Tap(button);
    now.hand.Wait(1);
    now.Win("LevelCompleteWindow/Play");
    now.WaitForMap();
}

TEST_F(Places, ThatOfTheEndlessLevelsIsntOfferedWithoutItsPicture) {
    HaveWon(Last);
    const TempFolder content;
    Ship(content, "bundles_event_endless", [](const std::string& bundle) { return Without("endless", bundle); });
    OnTheMap now(device, content.path);
    // The event has to be there before the button is tapped, or the alert might come just because
    // it hasn't started yet.
    now.hand.WaitUntil([] { return game::meta::EventsController::Instance()->AutoEvent().Factory() != nullptr; }, 60);
    now.Tap("GamePanelVertical/Play");
    now.Tap("AlertWindow/Ok");
}

// Somebody taps "Play" while the stars land that open the next place.
TEST_F(Places, TheComicOfANewOneWaitsForWhoeverPlaysOn) {
    // The open window holds the comic back. The player either closes it, and the comic comes, or
    // plays the level, and the comic comes after it.
    for (const char* answer : {"StartLevelWindow/Close", "StartLevelWindow/Play"}) {
        HaveWon(9);
        OnTheMap now(device);
        now.WinLastOfAPlace();
        now.Tap("GamePanelVertical/Play");
        // Enough time for the stars to land, after which the comic would come if no window were
        // open.
        now.hand.Wait(4);
        EXPECT_FALSE(Hand::Find("ComicsOverlay"));
        now.Tap(answer);
        if (answer == std::string("StartLevelWindow/Play")) {
            now.Win("LevelCompleteWindow/Close");
            now.WaitForMap();
        }
        now.hand.WaitUntil([] { return Hand::Find("ComicsOverlay/Continue") != nullptr; }, 60);
        now.WaitForMap();  // it may stand for the curtain
        now.hand.Wait(2);
        now.hand.TapOnceReady("ComicsOverlay/Continue");
        now.WaitForMap();
        EXPECT_EQ(now.Place(), 2) << answer;
    }
}

TEST_F(Places, TheComicOfANewOneDoesntComeAgainForMoreStars) {
    // Level 10 is won with a single star, so the second place is already open and winning again
    // can only add stars.
    HaveWon(10, 1);
    OnTheMap now(device);
    MapScene::Instance()->PrevMap(MapScene::EChangeZoneType::Manual);
    now.WaitForMap();
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[10]});
    now.hand.Wait();
    now.Win("LevelCompleteWindow/Close");
    now.WaitForMap();
    now.hand.Wait(4);
    EXPECT_FALSE(Hand::Find("ComicsOverlay/Title"));
    EXPECT_EQ(now.Place(), 1);
    EXPECT_FALSE(game::player::Player::Instance()->Chests()->ComicsShowed) << "chests can't be touched";
}

// Somebody looks elsewhere while those stars land, or plays on until a further place is won.
TEST_F(Places, TheComicOfANewOneComesWhereItBelongs) {
    // One player looks at earlier maps, the other wins on up to level 30. The first has to see the
    // comic of the third place, the second that of the fourth.
    for (const bool playsOn : {false, true}) {
        HaveWon(19);
        OnTheMap now(device);
        now.WinLastOfAPlace();
        now.hand.WaitUntil([] { return MapScene::Instance()->Comics().IsExpected(); });
        if (playsOn) {
            // Skips the levels between, so that the one played next is the last of the third
            // place.
            game::player::Player::Instance()->SetLevel(29, 3);
            game::match3scene::ILevelGame::Instance()->TryStartLevel(
                {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[30]});
            now.hand.Wait();
            now.Win("LevelCompleteWindow/Close");
            now.Tap("ZoneRewardOverlay/Take");
        } else {
            MapScene::Instance()->PrevMap(MapScene::EChangeZoneType::Manual);
            now.WaitForMap();
            EXPECT_EQ(now.Place(), 1);
            EXPECT_FALSE(Hand::Find("ComicsOverlay"));
            // Two steps lead from the first place through the second to the third, which is where
            // the comic waits.
            for (int step = 0; step < 2; ++step) {
                MapScene::Instance()->NextMap(MapScene::EChangeZoneType::Manual);
                now.WaitForMap();
            }
        }
        now.hand.WaitUntil([] { return Hand::Find("ComicsOverlay/Title") != nullptr; }, 60);
        EXPECT_EQ(now.hand.Read("ComicsOverlay/Title"),
                  playsOn ? "Next stop: Shell Grotto!" : "Next stop: Forgotten Treasury!");
        now.WaitForMap();
        EXPECT_EQ(now.Place(), playsOn ? 4 : 3);
    }
}

TEST_F(Places, OnesBesideAreLeftOnceForAllAndWithWhatWasDragged) {
    HaveWon(30);
    OnTheMap now(device);
    ASSERT_EQ(now.Place(), 4);
    const MapScene& map = *MapScene::Instance();
    auto placeOf = [&](int level) { return map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(level)->Place()); };
    auto* node = &*map.GetUsualLevelPillow(31);
    // Held weakly, so the test doesn't keep the picture in memory itself. It expires when the
    // place that was left lets go of it.
    const std::weak_ptr land =
        node->object.Parent()->Parent()->Parent()->GetInChildren<engine::SpriteRenderer>()->Sprite();
    // The finger stays down on a node and drags it while the place is left, and lifts only when
    // the next one is there.
    now.hand.PressAt(placeOf(31));
    now.hand.MoveTo(placeOf(31) + engine::Vec2{0, 60}, 0.2f);
    // Two requests in a row leave one place and not two: the player ends up on the third and not
    // the second.
    for (int taps = 0; taps < 2; ++taps) MapScene::Instance()->PrevMap(MapScene::EChangeZoneType::Manual);
    now.WaitForMap();
    now.hand.Release();
    EXPECT_EQ(now.Place(), 3);
    EXPECT_TRUE(land.expired()) << "parts that nobody sees take no memory";
    EXPECT_TRUE(placeOf(30).y > 0 && placeOf(30).y < 480) << "who comes from above begins at the upper end";
    // A tap still works here, so the finger that was down during the change has left nothing held.
    now.hand.PressAt(placeOf(30));
    now.hand.Release();
    now.hand.Wait(1);
    EXPECT_TRUE(Hand::Find("StartLevelWindow"));
}

TEST_F(Places, ABonusLevelLeadsBackToItsStatueAndFromALossToThePlayer) {
    HaveWon(14);
    OnTheMap now(device);
    // Leads from the second place, where the player's level 15 is, to the first, where the statue
    // stands, and starts its level from there.
    auto playBonusLevel = [&] {
        MapScene::Instance()->PrevMap(MapScene::EChangeZoneType::Manual);
        now.WaitForMap();
        game::map::IMapGame::Instance()->OpenStatue(*game::library::StatueLibrary::Instance()->GetItem(1), true);
        now.Tap("StatueDescriptionWindow/Uncharm");
        now.hand.Wait(1);
        EXPECT_EQ(now.hand.Read("StartLevelWindow/Title"), "The Harbour Cat");
        now.Tap("StartLevelWindow/Play");
    };
    playBonusLevel();
    now.WaitForLevel();
    now.Tap("Settings");
    now.Tap("Exit");
    now.Tap("LevelQuitWindow/Quit");
    now.Tap("RestartLevelWindow/Close");
    now.WaitForMap();
    // After a loss the map goes to the place of the player's own level and not to that of the
    // statue.
    EXPECT_EQ(now.Place(), 2);

    playBonusLevel();
    now.Win("LevelCompleteWindow/Close");
    now.WaitForMap();
    // After a win it goes to the statue's place, although the player's own level is in the second
    // one.
    EXPECT_EQ(now.Place(), 1);
    now.Tap("StatueDescriptionWindow/Get");  // it opens by itself, once
    now.hand.Wait(3);
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
}

}  // namespace
