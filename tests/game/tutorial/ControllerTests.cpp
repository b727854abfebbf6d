/*
 * Runs the tutorial controller inside a real game: a test loads a small table of steps from JSON,
 * fires a trigger, and lets a simulated hand touch the screen while time passes. It then asks
 * which step is playing, whether it is shown, and whether the player's record has it closed.
 * Playing and shown are different things, as a step that has started may still wait for its target
 * or for a window to go. Table, record and controller are singletons, so tests that go through
 * several cases abort the step and clear the record between them.
 */
#include <gmock/gmock.h>

#include "LogLines.h"
#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/map/MapInputManager.h"
#include "game/map/MapScene.h"
#include "game/match3scene/ILevelGame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/match3scene/mechs/tutorial/TutorialMechView.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/sync/GameRequestController.h"
#include "services/Outside.h"
#include "services/ads/TestAdNetwork.h"
#include "tutorial/Walker.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/gifts/AdminDropWindow.h"
#include "ui/windows/gifts/DailyWindow.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "ui/windows/profile/RateUsWindows.h"
#include "ui/windows/profile/SetUserNameWindow.h"
#include "ui/windows/profile/StatueDescriptionWindow.h"
#include "ui/windows/screen/ComicsOverlay.h"

namespace {

using engine::Hand;
using game::library::TutorialStepLibItem;
using game::library::TutorialStepLibrary;
using game::shared::TutorialTrigger;
using game::tutorial::TutorialController;

game::library::Row<game::library::StatueLibItem> Statue() {
    return game::library::StatueLibrary::Instance()->GetItem(1);
}

// On the map, with steps of its own.
struct Steps : testing::Test {
    Steps() {
        // Coming to the map may start a step of the game's own table. It is aborted here, so that
        // Begin() finds nothing playing.
        walker.GoToMap();
        teacher.ForceAbortTutorialPlaying();
        engine::Clock::Instance().TakeInHand();
    }
    // The clock is shared by the whole process, so tests that come later would otherwise still run
    // on one that is held in hand.
    ~Steps() override { engine::Clock::Instance().FollowReal(); }
    // Replaces the whole table for everybody. It has to come before the trigger, which looks for
    // its step there.
    void Teach(const std::string& rows) {
        TutorialStepLibrary::Instance()->Load(
            std::make_shared<std::vector<TutorialStepLibItem>>(FromJson<std::vector<TutorialStepLibItem>>(rows)));
    }
    // Fires the trigger that the rows call typeId 6, without opening the window it is named after.
    // So a step can be started at any moment on the map.
    void Begin() { teacher.ActivateTrigger(TutorialTrigger::SetUserNameWindowOpen); }
    // Zero means that nothing plays, so no row may have the id 0.
    int Playing() { return teacher.IsPlaying() ? teacher.PlayingStep()->id : 0; }
    bool IsClosed(int id) { return game::player::Player::Instance()->Tutorial()->IsStepClosed(id); }
    // Waits for the step to be on the screen and then a little more, so that a touch comes after
    // it and not together with it.
    void AwaitStep() {
        hand.WaitUntil([this] { return teacher.IsShown(); });
        hand.Wait();
    }
    // The point lies at the left edge, away from the targets, and is inside the window both at
    // 270x480 and when turned to 480x270. The waits let the game see press and release one after
    // the other.
    void TapAnywhere() {
        hand.PressAt({3, 240});
        hand.Wait();
        hand.Release();
        hand.Wait();
    }

    // The walker works in this folder, and the hand belongs to the walker, so the order of these
    // members matters.
    TempFolder user;
    tutorial::Walker walker{user.path, 270, 480};
    Hand& hand = walker.hand;
    TutorialController& teacher = *TutorialController::Instance();
};

// The end of a row, with its closing brace: a test writes id and trigger before it and the bracket
// of the list after it. Its target is the map's Play button, everything else is covered, and only
// the action itself counts as an answer.
constexpr const char* Play = R"("object": {"typeId": 25}, "actionMode": true, "hiderEnabled": true})";

TEST_F(Steps, LeaveOnlyTheirTargetToBeTouchedAndAreRememberedAtTheEndOfTheirChain) {
    // Step 2 follows step 1 through its trigger, which names 1 in its params. It stands first in
    // the table, so the order of the rows doesn't decide.
    Teach(R"([{"id": 2, "trigger": {"typeId": 1, "params": "1"}, "bubble": {"text": "Well"}, "hiderEnabled": true},
              {"id": 1, "trigger": {"typeId": 6}, )" +
          std::string(Play) + "]");
    Begin();
    AwaitStep();
    // The compass is covered by the hider, and the hand throws when it can't reach what it shall
    // tap.
    EXPECT_THROW(hand.Tap("Compass"), std::exception);
    TapAnywhere();
    EXPECT_EQ(Playing(), 1);
    hand.Tap("GamePanelVertical/Play");
    EXPECT_EQ(Playing(), 2);
    // Step 1 is done, but its chain still goes on with step 2. The head is closed only when the
    // last step has ended.
    EXPECT_FALSE(IsClosed(1));
    AwaitStep();
    // Step 2 has no actionMode, so a touch at any place ends it.
    TapAnywhere();
    EXPECT_EQ(Playing(), 0);
    EXPECT_TRUE(IsClosed(1));
    EXPECT_FALSE(IsClosed(2)) << "only heads are remembered";
    // The head is closed by now, so the same trigger starts nothing.
    Begin();
    EXPECT_EQ(Playing(), 0);
}

// Tables that don't say how long that is mean the usual time. What passes while the game is away doesn't count.
TEST_F(Steps, CanBeLeftByAnyTouchAfterAWhile) {
    using game::library::ControlLibrary;
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, )" + std::string(Play) + "]");
    // Both rounds must keep the same times, so 0 in the table has to work like 20 seconds.
    for (const int timeout : {20, 0}) {
        SCOPED_TRACE(timeout);
        // The loaded data is copied, changed and loaded again as a whole, instead of being written
        // to in place.
        auto control = *ControlLibrary::Instance()->Data();
        control.client.tutorial.timeout = timeout;
        ControlLibrary::Instance()->Load(std::make_shared<game::library::ControlLibData>(control));
        // The first round closes step 1, and a closed step wouldn't begin again in the second.
        game::player::Player::Instance()->Tutorial()->ClearAllDataForDebug();
        Begin();
        AwaitStep();
        // The clock jumps by 60 seconds without frames in between. If that counted, the touch
        // after the next 19 seconds would already end the step.
        engine::Clock::Instance().Pass(60);
        hand.Wait(19);
        TapAnywhere();
        EXPECT_EQ(Playing(), 1);
        // 19 and 2 seconds make 21, which is over the 20, so now the hint must be there.
        hand.Wait(2);
        EXPECT_TRUE(Hand::Find("SkipHintText"));
        // Swapping width and height turns the device. The step goes away for the new layout and
        // comes back, hence the wait for both.
        const engine::Vec2 size = walker.stage.window.Size();
        walker.stage.window.SetSize(static_cast<int>(size.y), static_cast<int>(size.x));
        hand.WaitUntil([this] { return !teacher.IsShown(); });
        AwaitStep();
        TapAnywhere();
        EXPECT_EQ(Playing(), 1) << "who turns the screen may touch it";
        // A touch right after the step has come back is still ignored. After this pause the same
        // touch ends the step, though it isn't on the target.
        hand.Wait(0.6f);
        TapAnywhere();
        EXPECT_EQ(Playing(), 0);
        EXPECT_TRUE(IsClosed(1));
        EXPECT_FALSE(Hand::Find("SkipHintText"));
    }
    // Nothing covers the map any more, else this tap would throw.
    hand.Tap("Compass");
}

// They aren't needed any more once a level has been won that was still to come when they became due.
TEST_F(Steps, PointAtLevelsThatArentWonOrThatWereWonBefore) {
    game::player::Player::Instance()->SetLevel(5, 3);
    // The player stands at level 5. After level 5 the hand may point at 6, which is still to come.
    // After level 3 a hand at 4 is too late, as 4 has been won since, so the step is closed
    // unseen. Level 2 had been won before 3 already, so pointing at it is meant as a replay and
    // stays valid.
    for (const auto& [won, target, isShown] : {std::tuple(5, 6, true), {3, 4, false}, {3, 2, true}}) {
        SCOPED_TRACE(fmt::format("level {} after level {}", target, won));
        Teach(fmt::format(R"([{{"id": 1, "trigger": {{"typeId": 4, "params": "{}"}}, "actionMode": true,
                               "object": {{"typeId": 1, "params": "{}"}}}}])",
                          won, target));
        // This question is asked before the trigger fires and has to give the same answer as the
        // trigger does afterwards, or the player would be sent to the map for nothing.
        EXPECT_EQ(teacher.IsNeedSwitchToMapScreenAfterLevelComplete(won), isShown);
        teacher.ActivateTrigger(TutorialTrigger::MapSceneEnteredWithProgressForced);
        EXPECT_EQ(Playing(), isShown ? 1 : 0);
        // A step that came too late is closed at once, so it doesn't come up at the next visit
        // either.
        EXPECT_EQ(IsClosed(1), !isShown);
        teacher.ForceAbortTutorialPlaying();
        game::player::Player::Instance()->Tutorial()->ClearAllDataForDebug();
    }
    Teach(R"([{"id": 1, "trigger": {"typeId": 4, "params": "4"}, "object": {"typeId": 6}, "actionMode": true}])");
    engine::OnlineStatus::Instance()->Force(false);
    EXPECT_FALSE(teacher.IsNeedSwitchToMapScreenAfterLevelComplete(4)) << "teams need a network";
    // The network state is shared too, so it is put back before the next part.
    engine::OnlineStatus::Instance()->Force(true);
    // Step 2 points at level 2, which was won long ago with the player at level 5. It must play
    // all the same, because it is judged from the moment when step 1 ends and not from an earlier
    // win.
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, "bubble": {"text": "Well"}},
              {"id": 2, "trigger": {"typeId": 1, "params": "1"}, "object": {"typeId": 1, "params": "2"}}])");
    Begin();
    AwaitStep();
    TapAnywhere();
    EXPECT_EQ(Playing(), 2) << "what follows becomes due in that moment";
}

// The level's script has another step, which nobody would show.
TEST_F(Steps, LeaveTheBoardFreeWhereTheTableHasFewerThanTheLevel) {
    using game::match3scene::LevelRoundView, game::match3scene::TutorialMechView;
    // Only one row for this level, while the level's own script has two steps.
    Teach(R"([{"id": 1, "trigger": {"typeId": 2, "params": "1"}, "m3Mode": true, "actionMode": true}])");
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1]});
    // The level has to load first, so this wait is longer than the usual one.
    hand.WaitUntil([this] { return teacher.IsShown(); }, 60);
    hand.Wait(0.5f);
    const auto& script = *LevelRoundView::Instance()->GetMechView<TutorialMechView>()->Mech();
    EXPECT_TRUE(script.StepIsPlaying());
    // Does what the shown step asks for. After that the script is at its second step, for which
    // the table has no row, and it has to end by itself within the time below.
    walker.Answer();
    hand.WaitUntil([&] { return !script.StepIsPlaying(); }, 20);
    EXPECT_TRUE(IsClosed(1));
}

TEST_F(Steps, ThatLockNothingDontAskForATouch) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, "bubble": {"text": "Well"}}])");
    Begin();
    AwaitStep();
    // Longer than the 20 seconds after which a locking step offers to be skipped. This one has
    // neither hider nor actionMode, so there is nothing to offer.
    hand.Wait(21);
    EXPECT_FALSE(Hand::Find("SkipHintText"));
    // The tap reaches the compass through the step and ends the step as well.
    hand.Tap("Compass");
    EXPECT_EQ(Playing(), 0);
}

TEST_F(Steps, WhoseTargetDoesNotComeEndWithoutATraceUnlessThePlayerSkipsThem) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, "object": {"typeId": 2}, "actionMode": true}])");
    Begin();
    // The step counts as playing while it waits for its target. After 10 seconds it still waits,
    // after 21 it has given up.
    hand.Wait(10);
    EXPECT_EQ(Playing(), 1);
    hand.Wait(11);
    EXPECT_EQ(Playing(), 0);
    // Giving up closes nothing, so the same trigger can start the step again below. Escape is the
    // player's own choice, and that one is remembered.
    EXPECT_FALSE(IsClosed(1));
    Begin();
    hand.Wait();
    hand.Strike(engine::Key::Escape);
    hand.Wait();
    EXPECT_TRUE(IsClosed(1));
}

TEST_F(Steps, ThatMakeNoSenseEndAndAreReported) {
    // Made before the table is loaded, so it also hears what loading might report.
    const LogLines log;
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, "object": {"typeId": 99}},
              {"id": 2, "trigger": {"typeId": 7}, "object": {"typeId": 11}, "actionMode": true}])");
    for (const auto trigger : {TutorialTrigger::SetUserNameWindowOpen, TutorialTrigger::DailyWindowOpen}) {
        teacher.ActivateTrigger(trigger);
        // Both steps must be over as soon as the trigger returns, without a frame in between.
        EXPECT_EQ(Playing(), 0);
    }
    // Compares the whole list in its order: one message for each step and no other trouble.
    EXPECT_THAT(log.Troubles(),
                testing::ElementsAre("E: tutorial step 1: unknown tutorial object: 99",
                                     "E: tutorial step 2: GoalsAreaOfLevelConditionPanelController is not inherits "
                                     "TutorialActionObjectController!"));
}

TEST_F(Steps, OfTheDailyGiftEndWhenAnAdvertHasBroughtIt) {
    using services::TestAdNetwork;
    Teach(
        R"([{"id": 1, "trigger": {"typeId": 7}, "object": {"typeId": 21}, "actionMode": true, "hiderEnabled": true}])");
    auto& network = static_cast<TestAdNetwork&>(*services::Outside::Instance()->adNetwork);
    // The order matters: the step has to be shown, an advert has to be available, and the network
    // has to know its answer before the tap asks for it.
    const auto tapForAdvert = [&](TestAdNetwork::Answer answer) {
        AwaitStep();
        hand.WaitUntil(
            [] { return game::meta::GameAdsController::Instance()->CanShowAds(game::shared::EAdsPlace::Daily); }, 90);
        hand.Wait(2);  // a tap on what has just come is meant for what was there
        network.answer = answer;
        hand.Tap("DailyWindow/TakeMore");
        hand.Wait(1);
    };
    hand.Wait(1);
    // The window itself fires the trigger of the step, so Begin() isn't needed.
    ui::OpenDailyWindow();
    // An advert that was skipped brings no gift, so the step stays open and can be answered again.
    tapForAdvert(TestAdNetwork::Answer::Skip);
    EXPECT_FALSE(IsClosed(1));
    // Without a network the same button only brings an alert, which doesn't count as an answer
    // either.
    engine::OnlineStatus::Instance()->Force(false);
    hand.Tap("DailyWindow/TakeMore");
    hand.Wait(1);
    hand.Tap("InternetAlertWindow/Ok");
    engine::OnlineStatus::Instance()->Force(true);
    EXPECT_FALSE(IsClosed(1));
    tapForAdvert(TestAdNetwork::Answer::Watch);
    EXPECT_TRUE(IsClosed(1));
}

TEST_F(Steps, PointAtStatuesOfTheMap) {
    const LogLines log;
    auto& map = *game::map::MapScene::Instance();
    // The statue must be in view, as it is going to be touched at its place on the screen.
    map.MoveCameraToPoint(map.GetStatue(1)->Place(), true);
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, "object": {"typeId": 13, "params": "1"}, "actionMode": true}])");
    Begin();
    AwaitStep();
    // Presses where the tutorial's hand points and not where the statue is known to be, so a hand
    // beside its target would fail here.
    hand.PressAt(game::tutorial::TutorialHandTool::Instance()->Shown()->screenPoint);
    hand.Wait();
    hand.Release();
    hand.WaitUntil([] { return Hand::Find("StatueDescriptionWindow") != nullptr; });
    EXPECT_TRUE(IsClosed(1));
    // The touch passes both the tutorial and the map, and still must reach the statue just once.
    EXPECT_EQ(std::ranges::count(log, "W: ### Click on statue id: 1"), 1);
}

TEST_F(Steps, ShowAWholeHandAlsoWhereTheScreenEnds) {
    const auto isOnScreen = [](engine::Vec2 point) {
        return point.x >= 0 && point.x <= 270 && point.y >= 0 && point.y <= 480;
    };
    // The middle of the 270x480 window, then points 20 from one edge, 15 from another, and close
    // to both at once.
    for (const engine::Vec2 aim : {engine::Vec2{135, 240}, {135, 20}, {255, 240}, {255, 20}}) {
        SCOPED_TRACE(fmt::format("at {} {}", aim.x, aim.y));
        game::tutorial::TutorialHandTool::Instance()->ShowHand({aim});
        // Begins above any distance in this window, whose diagonal is about 551. The hand moves,
        // so the smallest distance of 60 frames is kept: it has to touch the aim at some moment,
        // while both corners of its area stay on the screen in each frame.
        float nearest = 1000;
        for (int frame = 0; frame < 60; ++frame) {
            hand.Wait();
            const auto& shown = *engine::Rectangle::Of(*Hand::Find("TutorialHand/Hand"));
            nearest = std::min(nearest, (shown.LocalToScreen({}) - aim).Length());
            ASSERT_TRUE(isOnScreen(shown.LocalToScreen(shown.Area().Min())));
            ASSERT_TRUE(isOnScreen(shown.LocalToScreen(shown.Area().Max())));
        }
        EXPECT_LT(nearest, 1);
    }
}

TEST_F(Steps, StayAwayFromADevelopersStart) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 5, "params": "1"}, "object": {"typeId": 2}, "actionMode": true}])");
    const int level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1]->id;
    // The developer's start comes first on purpose: it must not use up the step, which the
    // ordinary start right after it still has to bring.
    for (const bool debugMode : {true, false}) {
        walker.game.TryPlayCertainLevel({.levelId = level, .debugMode = debugMode});
        hand.WaitUntil([] { return ui::OnScreen<ui::StartLevelWindow>::IsReadyForInteraction(); });
        EXPECT_EQ(Playing(), debugMode ? 0 : 1);
        ui::WindowManager::Instance()->CloseAllWindows(true);
        hand.Wait(0.1f);
    }
}

TEST_F(Steps, GoWithTheirScene) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, "object": {"typeId": 2}, "actionMode": true}])");
    Begin();
    // The step is still waiting for its target when the location changes. It must end with the
    // scene, but not count as done.
    game::map::IMapGame::Instance()->OnChangeLocationNavigator();
    hand.Wait(0.1f);
    EXPECT_EQ(Playing(), 0);
    EXPECT_FALSE(IsClosed(1));
}

// What may come up by itself, and how the player answers.
struct Interruption {
    // A plain function pointer is enough, as the lambdas below capture nothing, and it lets the
    // table be constexpr.
    void (*open)();
    // Path of the button that closes it again.
    const char* answer;
};
constexpr Interruption Interruptions[] = {
    {[] { ui::OpenAdminDropWindow("Hello", "For you", game::player::Drops::CreateMoneyDrop(3), {}, {}); },
     "AdminDropWindow/Take"},
    {[] { ui::OpenDailyWindow(); }, "DailyWindow/Take"},
    {[] { ui::OpenSetUserNameWindow(); }, "SetUserNameWindow/Save"},
    {[] { ui::OpenRateUsReviewWindow(); }, "RateUsReviewWindow/Close"},
    {[] { ui::OpenStatueDescriptionWindow(Statue(), "level"); }, "StatueDescriptionWindow/Close"},
    {[] { ui::OpenAlertWindow("All done", "More will come", "Fine"); }, "AlertWindow/Ok"},
    {[] { ui::ShowComicsOverlay(1, ui::ComicsOverlay::EComicsType::NewZone, {}); }, "ComicsOverlay/Continue"},
};

TEST_F(Steps, MakeWayForWhateverComesUpByItself) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, )" + std::string(Play) + "]");
    for (const Interruption& other : Interruptions)
        for (const bool comesLater : {true, false}) {
            SCOPED_TRACE(std::string(other.answer) + (comesLater ? " over the step" : " before the step"));
            // In one round the step is on the screen and has to hide, in the other it is triggered
            // while something else is already there and has to wait.
            if (comesLater) {
                Begin();
                AwaitStep();
            }
            other.open();
            // Fires in both rounds. When the step came first, this is a second trigger for a step
            // that is already under way, and it must not disturb it.
            Begin();
            hand.WaitUntil([&] { return Hand::Find(other.answer) != nullptr; });
            // 40 times 0.1 second: for four seconds the step must not show itself, not even for a
            // moment between two frames that are looked at.
            for (int i = 0; i < 40; ++i) {
                hand.Wait(0.1f);
                EXPECT_FALSE(teacher.IsShown());
            }
            hand.TapOnceReady(other.answer);
            AwaitStep();
            hand.Wait(0.5f);
            // The step has only been waiting and is still the same one, so it returns without a
            // new trigger.
            EXPECT_EQ(Playing(), 1);
            EXPECT_TRUE(teacher.IsShown());
            teacher.ForceAbortTutorialPlaying();
            game::player::Player::Instance()->Tutorial()->ClearAllDataForDebug();
        }
}

TEST_F(Steps, DontHearTheBackKeyBehindAWindow) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, )" + std::string(Play) + "]");
    Begin();
    AwaitStep();
    ui::OpenAlertWindow("All done", "More will come", "Fine");
    hand.Wait(1);
    // The first Escape belongs to the alert in front. If the step heard it too, it would be
    // skipped unseen, and the wait below would never end.
    hand.Strike(engine::Key::Escape);
    AwaitStep();
    EXPECT_EQ(Playing(), 1);
    hand.Strike(engine::Key::Escape);
    hand.Wait();
    EXPECT_EQ(Playing(), 0);
}

// However the device is turned meanwhile, also there and back while the list of the first turn is still going.
TEST_F(Steps, WaitUntilAnOpenListHasGone) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, )" + std::string(Play) + "]");
    // Seconds to wait after each turn: no turn, one turn, or a second turn 0.2 seconds after the
    // first. The window isn't turned back, so the last round begins at 480x270.
    for (const std::vector<float>& turns : {std::vector<float>{}, {1}, {0.2f, 1}}) {
        SCOPED_TRACE(turns.size());
        hand.Wait(1);
        hand.Tap("Compass");
        Begin();
        hand.Wait(1);
        for (const float seconds : turns) {
            const engine::Vec2 size = walker.stage.window.Size();
            walker.stage.window.SetSize(static_cast<int>(size.y), static_cast<int>(size.x));
            hand.Wait(seconds);
        }
        EXPECT_FALSE(teacher.IsShown());
        // Closes the list and not the step, which has been waiting behind it and comes up now.
        hand.Strike(engine::Key::Escape);
        AwaitStep();
        teacher.ForceAbortTutorialPlaying();
        game::player::Player::Instance()->Tutorial()->ClearAllDataForDebug();
    }
}

TEST_F(Steps, AreDoneBeforeAFreedStatueGivesItsRewardOnce) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, )" + std::string(Play) + "]");
    Begin();
    AwaitStep();
    // The map tells of it, and so does what follows the level.
    for (int i = 0; i < 2; ++i) game::map::IMapGame::Instance()->OpenStatue(*Statue(), false);
    // The statue's window must stay away as long as the step is there, also though it was asked
    // for twice.
    hand.Wait(3);
    EXPECT_FALSE(Hand::Find("StatueDescriptionWindow"));
    teacher.ForceAbortTutorialPlaying();
    hand.WaitUntil([] { return Hand::Find("StatueDescriptionWindow/Close") != nullptr; });
    hand.Wait(1);
    hand.Tap("StatueDescriptionWindow/Close");
    // Time enough for a second window, if the second call had been queued beside the first one.
    hand.Wait(3);
    EXPECT_FALSE(Hand::Find("StatueDescriptionWindow"));
}

// Gifts come one after the other, and the second one waits for the player's return.
TEST_F(Steps, AndGiftsOfTheMapStayThere) {
    // An empty table, so that no step gets in the way of the gifts.
    Teach("[]");
    // The gifts are put straight into the list of received rewards, and entering the map again
    // makes the game look at it.
    auto& gifts = game::player::GameRequestController::Instance()->rewards;
    for (const int id : {101, 102})
        gifts.push_back(FromJson<game::player::ResponseReward>(fmt::format(
            R"({{"id":{},"drop":[{{"id":1,"data":{{"currency":[{{"currencyID":1,"count":5}}]}}}}]}})", id)));
    walker.GoToMap();
    hand.WaitUntil([] { return Hand::Find("AdminDropWindow/Take") != nullptr; });
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1]});
    hand.Wait();
    hand.WaitUntil([this] { return walker.game.IsPlaying(); }, 60);
    hand.Wait(2);
    // The first gift's window was open when the level began, and it has to go with the map.
    EXPECT_FALSE(Hand::Find("AdminDropWindow"));
    // The first gift left the list when its window came. The second is still in it and is shown at
    // the next visit.
    EXPECT_EQ(gifts.size(), 1u);
    walker.GoToMap();
    hand.WaitUntil([] { return Hand::Find("AdminDropWindow/Take") != nullptr; });
}

TEST_F(Steps, AndFingersOnTheMapFindItsNodes) {
    // Declared before the subscriptions, whose handlers write into it, so it outlives them.
    std::string told;
    using Fingers = game::map::MapInputManager;
    Subscriptions listening;
    listening += Fingers::OnFingerDown.Add([&](const engine::Object& item) { told += "down " + item.name; });
    listening += Fingers::OnFingerUp.Add([&] { told += ", up"; });
    listening += Fingers::OnMapTap.Add([&](const engine::Object&) { told += ", tapped"; });
    auto& map = *game::map::MapScene::Instance();
    const auto& node = *map.GetUsualLevelPillow(5);
    map.MoveCameraToPoint(node.Place(), true);
    hand.Wait(1);
    hand.PressAt(map.MainCamera().WorldToScreen(node.Place()));
    hand.Wait();
    hand.Release();
    hand.Wait();
    // The order is part of the check: the tap is told before the finger is reported up.
    EXPECT_EQ(told, "down " + node.object.name + ", tapped, up");
    told.clear();
    TapAnywhere();
    EXPECT_EQ(told, "") << "there is nothing";
}

// Else nothing else would come up on the map, each time the player comes there.
TEST_F(Steps, DontWaitForALuckyWheelThatIsntThere) {
    Teach(R"([{"id": 1, "trigger": {"typeId": 6}, "object": {"typeId": 4}, "actionMode": true}])");
    Begin();
    // The step ends within the trigger itself, unlike one whose target may still come and which
    // waits for 20 seconds. It isn't closed, so it can come once there is a wheel.
    EXPECT_EQ(Playing(), 0);
    EXPECT_FALSE(IsClosed(1));
}

}  // namespace
