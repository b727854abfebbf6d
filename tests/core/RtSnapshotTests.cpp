/*
 * Takes a snapshot of what a camera draws in a small hidden window and checks by the colour of one
 * pixel whether the snapshot or the camera itself is on the screen. The background turns from red
 * to blue after the capture, so red can come from the snapshot alone.
 */
#include <gtest/gtest.h>

#include "core/Juggler.h"
#include "core/util/RtSnapshot.h"
#include "engine/Stage.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/World.h"

namespace {

using engine::Color;

TEST(RtSnapshot, ShowsWhatACameraSawInOneFrame) {
    constexpr Color Red{1, 0, 0, 1}, Blue{0, 0, 1, 1};
    engine::Stage stage({.width = 20, .height = 20, .hidden = true});
    engine::Object& root = engine::World::Root();
    root.AddChild("Juggler").Add<core::Juggler>();
    core::Juggler::Execute();
    auto& eye = root.AddChild("Eye").Add<engine::Camera>();
    eye.SetBackground(Red);
    engine::Object& canvas = root.AddChild("Canvas");
    canvas.Add<engine::Canvas>();
    auto& picture = canvas.AddChild("Picture").Add<engine::TexturePicture>();
    // Far larger than the window, so the picture covers the pixel that is read.
    picture.rectangle.SetSize({4000, 4000});
    const auto seen = [&] {
        stage.Run(0.1f);
        return stage.window.Screenshot().At(10, 10);
    };

    core::RtSnapshot snapshot(eye, picture, 0.01f);
    bool isTaken = false;
    snapshot.CaptureFrame([&] { isTaken = true; });
    stage.Run(0.1f);
    EXPECT_TRUE(isTaken);
    eye.SetBackground(Blue);
    EXPECT_EQ(seen(), Blue) << "nobody has switched the picture on";
    picture.SetEnabled(true);
    EXPECT_EQ(seen(), Red);
    snapshot.CaptureFrame({});
    // The second capture has had no frame yet.
    snapshot.Dispose();
    EXPECT_EQ(seen(), Blue) << "the camera has the screen again";
}

}  // namespace
