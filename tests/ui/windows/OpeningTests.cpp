/*
 * Checks what windows have in common when they open and close: the lock they put on the map, the
 * clearing away after a failure, and a layout that keeps title and cross on the screen. The
 * windows are opened through the same manager as in the game, and its state is read back from the
 * camera's lock count, the window manager and the layers of the canvas.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <optional>

#include "TempFolder.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "windows/Sample.h"

namespace {

using namespace ui;

struct Opening : testing::Test {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
};

// Counts the locks in place of the real map. The tests hand it to nobody; the windows reach it
// through its base.
struct MapCamera final : IMapCamera {
    int locks = 0;
    void AddInteractionLock(const void*) override { ++locks; }
    // Takes one off only if there is one: a release without a lock leaves 0 and not -1.
    void RemoveInteractionLock(const void*) override { locks -= locks > 0; }
};

// Also if the map was left, or came, with a window open.
TEST_F(Opening, HoldsTheMapUntilTheLastWindowHasGone) {
    std::optional<MapCamera> camera;
    for (int visit = 0; visit < 2; ++visit) {
        camera.emplace();
        OpenAlertWindow("", "", "");
        OpenAlertWindow("", "", "", {}, true, false);
        // Two windows are open, but they share one lock, which stays when the upper one closes.
        EXPECT_EQ(camera->locks, 1);
        WindowManager::Instance()->TopWindow()->Close();
        ground.hand.Wait(1);
        EXPECT_EQ(camera->locks, 1);
        // On the first visit the map goes while a window is still open, so that window closes with
        // no camera to release. The second visit starts with a new camera at 0 and has to end
        // there.
        if (visit == 0) camera.reset();
        WindowManager::Instance()->CloseAllWindows(false);
        ground.hand.Wait(1);
    }
    EXPECT_EQ(camera->locks, 0);
}

TEST_F(Opening, LeavesNothingOfAWindowThatFails) {
    // The window gets arguments of the base type and throws while it opens. Neither the manager
    // nor the layer for pending windows may keep anything of it.
    EXPECT_ANY_THROW(GameWindowManager::OpenWindow<AlertWindow>("AlertWindow", IWindowArgs()));
    EXPECT_FALSE(WindowManager::Instance()->HasOpenedWindows());
    EXPECT_TRUE(UiCanvas::Instance()->PendingWindowsLayer().Children().empty());
}

// Those that reach highest, on a laptop's screen, on the left half of one, and in windows that are nearly square.
TEST_F(Opening, ShowsTitleAndCrossWhateverTheScreensShape) {
    const auto corners = [](const engine::Object& object) { return engine::Rectangle::Of(object)->WorldCorners(); };
    for (const std::string name : {"BankWindow", "ClansWindow outside"}) {
        (*std::ranges::find(windows::All(), name, &windows::Sample::name))->open();
        // The window stays open while the sizes change, so its layout has to follow and not merely
        // be right at the opening.
        for (const auto& [width, height] : {std::pair{960, 505}, {683, 748}, {760, 690}, {560, 560}}) {
            SCOPED_TRACE(fmt::format("{}, {} by {}", name, width, height));
            ground.stage.window.SetSize(width, height);
            ground.hand.Wait(1);
            // The sample's name may carry an addition: "ClansWindow outside" gives "ClansWindow".
            // Without a space find returns npos, and the whole name is kept.
            const std::string window = name.substr(0, name.find(' '));
            const auto cross = corners(*engine::Hand::Find(window + "/Close")),
                       ribbon = corners(*engine::Hand::Find(window + "/Ribbon")),
                       screen = corners(UiCanvas::Instance()->WindowsLayer());
            // Corner 2 is the upper right one, so this looks at the top edge for both and at the
            // right edge for the cross alone.
            EXPECT_LT(std::max(cross[2].y, ribbon[2].y), screen[2].y);
            EXPECT_LT(cross[2].x, screen[2].x);
        }
        WindowManager::Instance()->CloseAllWindows(true);
    }
}

}  // namespace
