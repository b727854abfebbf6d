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

struct MapCamera final : IMapCamera {
    int locks = 0;
    void AddInteractionLock(const void*) override { ++locks; }
    void RemoveInteractionLock(const void*) override { locks -= locks > 0; }
};

// Also if the map was left, or came, with a window open.
TEST_F(Opening, HoldsTheMapUntilTheLastWindowHasGone) {
    std::optional<MapCamera> camera;
    for (int visit = 0; visit < 2; ++visit) {
        camera.emplace();
        OpenAlertWindow("", "", "");
        OpenAlertWindow("", "", "", {}, true, false);
        EXPECT_EQ(camera->locks, 1);
        WindowManager::Instance()->TopWindow()->Close();
        ground.hand.Wait(1);
        EXPECT_EQ(camera->locks, 1);
        if (visit == 0) camera.reset();
        WindowManager::Instance()->CloseAllWindows(false);
        ground.hand.Wait(1);
    }
    EXPECT_EQ(camera->locks, 0);
}

TEST_F(Opening, LeavesNothingOfAWindowThatFails) {
    EXPECT_ANY_THROW(GameWindowManager::OpenWindow<AlertWindow>("AlertWindow", IWindowArgs()));
    EXPECT_FALSE(WindowManager::Instance()->HasOpenedWindows());
    EXPECT_TRUE(UiCanvas::Instance()->PendingWindowsLayer().Children().empty());
}

TEST_F(Opening, ShowsTheWholeRibbonWhereTheGameFillsALaptop) {
    ground.stage.window.SetSize(960, 505);
    (*std::ranges::find(windows::All(), "BankWindow", &windows::Sample::name))->open();
    ground.hand.Wait(1);
    const auto top = [](const engine::Object& object) { return engine::Rectangle::Of(object)->WorldCorners()[2].y; };
    EXPECT_LT(top(*engine::Hand::Find("BankWindow/Ribbon")), top(UiCanvas::Instance()->WindowsLayer()));
}

}  // namespace
