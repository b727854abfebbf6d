/*
 * Checks how things on a canvas fit themselves to the screen: they keep clear of its insets, scale
 * to the room they have, change their size by an offset, and are found from places in the world.
 * The fixture gives the screen a size and insets and adds a camera and a watcher. A test then
 * builds a small canvas from text with Make, lets a frame pass and reads the rectangle, mostly in
 * canvas units.
 */
#include <gtest/gtest.h>

#include "NoAssets.h"
#include "core/Hub.h"
#include "engine/Screen.h"
#include "engine/canvas/Rectangle.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "ui/framework/SafeArea.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UITransform.h"
#include "ui/framework/UiCanvasHelper.h"

namespace {

using engine::Screen;

// A canvas with one thing in it, with two units for each pixel, on a phone of 540 by 960 pixels with a bar below and a
// cut-out above.
struct Fitting : testing::Test {
    Fitting() {
        Screen::Instance().SetSize({540, 960});
        Screen::Instance().SetInsets({10, 20}, {30, 40});
        auto& camera = engine::World::Root().AddChild("Camera").Add<engine::Camera>();
        engine::World::Root().AddChild("ScreenWatcher").Add<ui::ScreenWatcher>().SetMainCamera(camera);
    }
    // The screen outlives the fixture, so these insets would otherwise reach the next test. The
    // size needs no reset here, as the constructor sets it.
    ~Fitting() override { Screen::Instance().SetInsets({}, {}); }

    engine::Rectangle& Make(const std::string& component) {
        const std::string xml = R"(<rect><Canvas/><rect name="It" anchor="bottom" size="1600 800" position="5 7">)" +
                                component + "</rect></rect>";
        engine::Object& canvas = engine::Template("Canvas", xml, "", assets).Instantiate(engine::World::Root());
        // Gives the component its first frame, so that callers read what it has made of the
        // rectangle.
        hub.Run(1);
        return *engine::Rectangle::Of(*canvas.Find("It"));
    }
    Hub hub;
    NoAssets assets;
};

TEST_F(Fitting, SafeAreaMovesAwayFromItsSidesAndFollowsTheScreen) {
    const engine::Rectangle& it = Make(R"(<SafeArea side="Top Bottom Left"/>)");
    // At two units for each pixel, 10 pixels at the left make 5 into 25, and 20 below make 7 into
    // 47. The 40 above are left out, as both sides can't be served by moving.
    EXPECT_EQ(it.AnchoredPosition(), (engine::Vec2{25, 47})) << "the lower side counts more than the upper one";
    EXPECT_EQ(Make(R"(<SafeArea side="Top Right"/>)").AnchoredPosition(), (engine::Vec2{-55, -73}));
    Screen::Instance().SetInsets({}, {});
    Screen::Instance().SetSize({500, 960});
    hub.Run(2);
    EXPECT_EQ(it.AnchoredPosition(), (engine::Vec2{5, 7}));
}

TEST_F(Fitting, TheSafeAreaHasItsCorners) {
    EXPECT_EQ(ui::SafeArea::GetSafeAreaCorners(),
              (std::array<engine::Vec2, 4>{{{10, 20}, {10, 920}, {510, 920}, {510, 20}}}));
}

TEST_F(Fitting, WhatGoesInTheFrameInWhichTheScreenChangesIsLeftAlone) {
    // No value is expected here: the test passes if the frame in which the object goes and the
    // size changes runs through.
    engine::Destroy(&Make(R"(<SafeArea side="Top"/>)").object);
    Screen::Instance().SetSize({500, 960});
    hub.Run(1);
}

TEST_F(Fitting, WhatWasDrawnForAnotherRoomIsScaled) {
    // The room is 1600 by 800. A base width of 1000 would give 1.6, but stays at 1 unless
    // SCALE_UPWARDS is set. A width of 0 leaves the choice to the height: 800 / 1600 is 0.5. With
    // both given the smaller of 1.6 and 2 counts, and here it may enlarge without the flag.
    const std::pair<const char*, float> cases[] = {
        {R"(<ChildrenFitter/>)", 0.8f},
        {R"(<ChildrenFitter BASE_WIDTH="1000"/>)", 1},
        {R"(<ChildrenFitter BASE_WIDTH="1000" SCALE_UPWARDS="true"/>)", 1.6f},
        {R"(<ChildrenFitter BASE_WIDTH="0" BASE_HEIGHT="1600"/>)", 0.5f},
        {R"(<ChildrenFitter BASE_WIDTH="1000" BASE_HEIGHT="400"/>)", 1.6f},
    };
    for (auto& [fitter, scale] : cases) EXPECT_FLOAT_EQ(Make(fitter).object.transform.Scale().x, scale) << fitter;
}

TEST_F(Fitting, RoomIsMadeFromTheFirstSizeHoweverOften) {
    const engine::Rectangle& it = Make("<UITransform/>");
    // The second offset replaces the first: 1600 - 60 and 800 + 20, with the position moved by
    // half of it, 30 and 10. If offsets added up, the size would be 1440 by 780.
    for (const engine::Vec2 offset : {engine::Vec2{100, -40}, {60, 20}})
        it.object.Get<ui::UITransform>()->SetSafeAreaOffset(offset);
    EXPECT_EQ(it.SizeDelta(), (engine::Vec2{1540, 820}));
    EXPECT_EQ(it.AnchoredPosition(), (engine::Vec2{35, 17}));
}

TEST_F(Fitting, APlaceOfTheWorldIsFoundOnTheCanvas) {
    const engine::Camera& camera = *engine::World::Root().Find("Camera")->Get<engine::Camera>();  // 10 units high
    const engine::Rectangle& it = Make("");
    EXPECT_EQ(ui::UiCanvasHelper::WorldToCanvasPoint(it, camera, {0, 0}), (engine::Vec2{0, 0}));
    // The view reaches 5 units up from its middle, and that edge lands on the edge of the given
    // rectangle: half of its 800, not half of the canvas.
    EXPECT_EQ(ui::UiCanvasHelper::WorldToCanvasPoint(it, camera, {0, 5}), (engine::Vec2{0, 400}));
}

}  // namespace
