#include "ui/framework/ScreenWatcher.h"

#include <gtest/gtest.h>

#include "core/Hub.h"
#include "engine/device/Outside.h"
#include "engine/draw/Camera.h"
#include "engine/scene/World.h"

namespace {

using engine::Orientation;
using engine::Screen;

struct Watching : testing::Test {
    Watching() {
        Screen::Instance().SetSize({540, 960});
        // The camera has its tag and its component before the watcher is added, and nobody hands
        // it over with SetMainCamera here.
        camera.tag = "MainCamera";
        camera.Add<engine::Camera>();
        watcher = &engine::World::Root().AddChild("ScreenWatcher").Add<ui::ScreenWatcher>();
        listeners += watcher->OnOrientationChanged.Add([this](Orientation now) { turned.push_back(now); });
        listeners += watcher->OnRectDimensionsChanged.Add([this] { ++resized; });
    }
    Hub hub;
    std::shared_ptr<engine::StandIn> phone = std::make_shared<engine::StandIn>();
    engine::Outside outside{phone};
    engine::Object& camera = engine::World::Root().AddChild("Camera");
    ui::ScreenWatcher* watcher;
    std::vector<Orientation> turned;
    int resized = 0;
    Subscriptions listeners;
};

TEST_F(Watching, TellsOfATurnAfterThreeFrames) {
    EXPECT_EQ(watcher->CurrentOrientation(), Orientation::Portrait);
    // Narrower but still upright: this counts as a change of size, and not as a turn.
    Screen::Instance().SetSize({500, 960});
    hub.Run(5);
    EXPECT_EQ(resized, 1);
    Screen::Instance().SetSize({960, 540});
    hub.Run(1);
    // The orientation can be asked for after one frame already, two frames before the event tells
    // of it.
    EXPECT_EQ(watcher->CurrentOrientation(), Orientation::LandscapeLeft);
    hub.Run(1);
    EXPECT_TRUE(turned.empty());
    hub.Run(1);
    EXPECT_EQ(turned, std::vector{Orientation::LandscapeLeft});
    EXPECT_EQ(resized, 2);
}

TEST_F(Watching, NothingChangesOnADeviceThatDoesntTurn) {
    phone->answers["getInt"] = "0";
    watcher->UnlockOrientation();
    EXPECT_EQ(phone->calls.back(), "android.provider.Settings$System.getInt(, accelerometer_rotation)");
    Screen::Instance().SetSize({960, 540});
    hub.Run(5);
    EXPECT_EQ(watcher->CurrentOrientation(), Orientation::Portrait);
    EXPECT_TRUE(turned.empty());
    phone->answers["getInt"] = "1";
    // Coming back from a pause makes the watcher heed the new answer. The screen has been lying
    // since before, so the turn told now is the one that was held back.
    hub.frame.onPause(false);  // the switch is in the phone's settings
    hub.Run(5);
    EXPECT_EQ(turned, std::vector{Orientation::LandscapeLeft});
}

}  // namespace
