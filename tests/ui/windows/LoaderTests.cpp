/*
 * Checks the overlays that cover the screen while something loads: the curtain that closes and
 * opens, the throbber and the clock. The tests step through their animations with hand.Wait and
 * look for the overlay by name, as it is gone from the canvas once it has finished. Callbacks add
 * to closes, which shows both that they come and that they come once.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/screen/LoaderOverlay.h"
#include "ui/windows/screen/WaitingOverlays.h"
#include "windows/Sample.h"

namespace {

using namespace ui;

struct Curtain : testing::Test {
    // A curtain that is still fading does not count: it must exist and its back must be fully
    // opaque.
    static bool IsClosed() {
        const engine::Object* curtain = engine::Hand::Find("LoaderOverlay");
        return curtain && curtain->Find("Back")->Get<engine::OpacityGroup>()->Opacity() == 1;
    }
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    engine::Hand& hand = ground.hand;
    int closes = 0;
};

TEST_F(Curtain, TellsWhenNothingElseIsSeenAndMayCloseAgainWhileItOpens) {
    for (int use = 1; use < 3; ++use) {
        LoaderOverlay::CloseLoader(LoaderOverlay::EType::Match3, [this] { ++closes; });
        hand.Wait(0.4f);
        // The callback waits for the fade: none has come at 0.4 seconds, one by 0.7.
        EXPECT_EQ(closes, use - 1);
        hand.Wait(0.3f);
        EXPECT_EQ(closes, use);
        EXPECT_TRUE(IsClosed());
        LoaderOverlay::OpenLoader();
        // After 0.2 seconds the curtain is still opening, so the second round closes one that is
        // on its way out. After the loop another 0.5 let it finish.
        hand.Wait(0.2f);
    }
    hand.Wait(0.5f);
    EXPECT_FALSE(engine::Hand::Find("LoaderOverlay"));
}

TEST_F(Curtain, AWindowThatOpensMeanwhileCanBeAnswered) {
    LoaderOverlay::CloseAtOnce(LoaderOverlay::EType::Match3);
    EXPECT_TRUE(IsClosed());
    // Closing what is closed already must neither let the screen show through nor stumble over the
    // empty callback.
    LoaderOverlay::CloseLoader(LoaderOverlay::EType::Map, {});  // the way leads elsewhere
    hand.Wait(0.1f);
    EXPECT_TRUE(IsClosed());
    // The curtain opens only through this answer, so the test gets no further unless the alert can
    // be tapped while the curtain is closed.
    OpenAlertWindow("Oh", "Something is missing", "OK", [] { LoaderOverlay::OpenLoader(); });
    hand.Wait(1);
    hand.Tap("AlertWindow/Ok");
    hand.Wait(2);
    EXPECT_FALSE(engine::Hand::Find("LoaderOverlay"));
    EXPECT_EQ(WindowManager::Instance()->Hider().object.Get<engine::Picture>()->Color().a, 0);
}

TEST_F(Curtain, TheClockStaysUntilItIsToldToGoAndTheThrobberUntilATap) {
    ShowThrobberLoadingOverlay();
    hand.Tap("ThrobberLoadingOverlay/WindowsHider");  // the second of two quick ones
    // A press held for half a second is no tap and leaves the throbber where it is.
    hand.Press("ThrobberLoadingOverlay/WindowsHider");
    hand.Wait(0.5f);
    hand.Release();
    hand.Wait(0.5f);
    EXPECT_TRUE(engine::Hand::Find("ThrobberLoadingOverlay"));
    hand.Tap("ThrobberLoadingOverlay/WindowsHider");
    hand.Wait(0.5f);
    EXPECT_FALSE(engine::Hand::Find("ThrobberLoadingOverlay"));

    auto& clock = ShowClockLoaderOverlay([this] { ++closes; });
    hand.Wait(0.5f);
    hand.Tap("ClocksLoaderOverlay/WindowsHider");
    hand.Wait(0.5f);
    EXPECT_TRUE(clock.IsShowing());
    clock.Hide();
    // The second call comes while the first is still hiding it. It must not bring a second
    // callback, and the one callback comes after the fade, not within the call.
    clock.Hide();
    EXPECT_EQ(closes, 0);
    hand.Wait(0.5f);
    EXPECT_EQ(closes, 1);
    EXPECT_FALSE(engine::Hand::Find("ClocksLoaderOverlay"));
}

}  // namespace
