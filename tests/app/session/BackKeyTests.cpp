/*
 * Strikes the back key in the running game and checks what stands in front afterwards. Press gives
 * one stroke time to take effect and names the result, while PressUntil keeps striking through
 * loading and transitions, where no question about leaving may come up. The tests walk from the
 * first screen over map, level and win back to the map, so each step needs the place where the one
 * before has ended.
 */
#include <gtest/gtest.h>

#include "app/session/Visit.h"
#include "game/library/ControlLibrary.h"
#include "game/map/IMapGame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "match3/mechs/input/InputActions.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/profile/ProfileWindow.h"

namespace {

using engine::Hand;
using game::match3scene::Match3Scene;

struct BackKey : testing::Test, Phone {
    // A default FirstLevel lets the game stop at the first screen, where the tests look for
    // PlayBtn.
    BackKey() : Phone(app::FirstLevel()) {}

    // What stands in front once all has come and gone.
    std::string Press() {
        hand.Strike(engine::Key::Escape);
        hand.Wait(1);
        const ui::BaseWindow* window = ui::WindowManager::Instance()->TopWindow();
        // A window goes before the navigator, and an empty text means that neither is there.
        return window ? window->object.name : Hand::Find("GamePanelVertical/Navigator") ? "Navigator" : "";
    }
    void Tap(const std::string& name) {
        // Waits until the thing exists and then a second more, as it may still be moving in.
        hand.WaitUntil([&] { return Hand::Find(name) != nullptr; }, 60);
        hand.Wait(1);
        hand.Tap(name);
        hand.Wait(1);
    }
    void PressUntil(const std::function<bool()>& arrived) {
        while (!arrived()) {
            hand.Strike(engine::Key::Escape);
            hand.Wait(0.1f);
            // The assertion leaves this method only; the test itself goes on after a failure.
            ASSERT_FALSE(Hand::Find("AppQuitWindow") || Hand::Find("LevelQuitWindow"));
        }
    }
    static bool IsLevelPlayed() { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); }
};

TEST_F(BackKey, LeadsOutOfWhatIsInFrontAndAsksBeforeAnythingIsLeft) {
    stage.RunUntil([] { return Hand::Find("PlayBtn") != nullptr; });
    EXPECT_EQ(Press(), "AppQuitWindow");
    EXPECT_NE(Press(), "AppQuitWindow");
    Tap("PlayBtn");
    hand.Wait(2);
    Tap("Compass");
    // Empty means that the stroke has closed the navigator and asked nothing.
    EXPECT_EQ(Press(), "");
    Tap("GamePanelVertical/Play");
    EXPECT_EQ(Press(), "");

    Tap("GamePanelVertical/Play");
    hand.Tap("StartLevelWindow/Play");
    PressUntil(IsLevelPlayed);
    hand.Wait(1);
    EXPECT_EQ(Press(), "LevelQuitWindow");
    EXPECT_EQ(Press(), "");
    Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
    PressUntil([] { return Hand::Find("LevelCompleteWindow") != nullptr; });
    hand.Wait(1);
    hand.Strike(engine::Key::Escape);
    PressUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    hand.Wait(2);
    PutGiftsAside();
    EXPECT_EQ(Press(), "AppQuitWindow");
    hand.Tap("AppQuitWindow/Confirm");
    hand.Wait(0.1f);
    EXPECT_TRUE(stage.frame.HasQuit());
}

TEST_F(BackKey, EndsTheTypingBeforeItClosesTheWindow) {
    stage.RunUntil([] { return Hand::Find("PlayBtn") != nullptr; });
    ui::OpenProfileWindow();
    Tap("ProfileWindow/Edit");
    hand.Type("Tom");
    EXPECT_EQ(Press(), "ProfileWindow");
    // The first stroke has ended the typing, so these letters go nowhere and the name stays "Tom".
    hand.Type("my");
    EXPECT_EQ(hand.Read("ProfileWindow/Name"), "Tom");
    // With no typing left to end, the second stroke closes the window.
    Press();
    EXPECT_FALSE(Hand::Find("ProfileWindow"));
}

TEST_F(BackKey, AsksInThePlaceOfTheEndlessLevelsToo) {
    Tap("PlayBtn");
    hand.WaitUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); }, 60);
    // Puts the player at the end of the usual levels, after which the endless event gets ready.
    game::player::Player::Instance()->SetLevel(
        static_cast<uint32_t>(game::library::ControlLibrary::Instance()->Client()->lastLevel), 3);
    hand.WaitUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); }, 60);
    game::map::IMapGame::Instance()->TryShowAutoEvent();
    hand.WaitUntil([] { return Hand::Find("AutoEventPanelVertical/Back") != nullptr; }, 60);
    hand.Wait(1);
    PutGiftsAside();
    EXPECT_EQ(Press(), "AppQuitWindow");
}

}  // namespace
