/*
 * Drives hints, text popups and overlays with a simulated hand and checks what then stands on the
 * canvas's upper layer. Time passes here through hand.Wait, so the waits between two steps decide
 * which animation or delay has run out. The fixture sets up the ground anew for a test and answers
 * two questions about the layer: whether a named part is there and active, and whether a part lies
 * wholly inside the screen.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/Overlay.h"
#include "ui/framework/TextPopup.h"
#include "ui/framework/UiCanvas.h"
#include "windows/Sample.h"

namespace {

using namespace ui;

struct UpperLayer : testing::Test {
    // A part that is missing and one that is switched off both count as not seen, so the tests
    // hold whichever way a popup goes.
    bool IsSeen(const char* name) {
        const engine::Object* part = Layer().Find(name);
        return part && part->Active();
    }
    // The path has to exist, as the result of Find is used unchecked. Corners 0 and 2 lie opposite
    // each other, lowest and highest, so these two are enough. Touching the edge already fails.
    bool IsOnScreen(const char* path) {
        const auto part = engine::Rectangle::Of(*Layer().Find(path))->WorldCorners();
        const auto screen = engine::Rectangle::Of(Layer())->WorldCorners();
        return part[0].x > screen[0].x && part[0].y > screen[0].y && part[2].x < screen[2].x && part[2].y < screen[2].y;
    }
    static engine::Object& Layer() { return UiCanvas::Instance()->UiUpperLayer(); }

    // The order matters: ground is built from user.path, and hand refers into ground. On the way
    // out ground goes before the folder it was given.
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    engine::Hand& hand = ground.hand;
};

TEST_F(UpperLayer, AHintComesWhereOneRestsAndGoesWithTheHandOrWithWhatItExplains) {
    engine::Object& thing = UiCanvas::Instance()->UiLowerLayer().AddChild("Thing");
    thing.Add<engine::Picture>();
    auto& hint = thing.Add<HintOnPointer>();
    hint.SetText("It opens doors");

    hand.Press("Thing");
    hand.Wait(0.9f);
    hand.Release();
    hand.Wait(0.5f);
    EXPECT_FALSE(IsSeen("HintPopup"));

    hand.Press("Thing");
    hand.Wait(1.5f);
    EXPECT_TRUE(IsSeen("HintPopup"));
    EXPECT_EQ(hand.Read("HintPopup/Body/Text"), "It opens doors");
    hand.Release();
    hand.Wait(0.5f);
    EXPECT_FALSE(IsSeen("HintPopup"));

    hand.Press("Thing");
    hand.Wait(1.5f);
    // The hand is still down here, so the hint has to follow the thing itself and not the release.
    thing.SetActive(false);
    hand.Wait(0.5f);
    EXPECT_FALSE(IsSeen("HintPopup"));
}

TEST_F(UpperLayer, WhatComesUpAtTheEdgeStaysOnTheScreen) {
    // Each corner of the layer serves as the place to show at, so a body merely centred there
    // would stick out on two sides.
    for (const engine::Vec2 corner : engine::Rectangle::Of(Layer())->WorldCorners()) {
        ShowHintPopup(corner, ShowSide::Bottom, "There is something behind this door", 0);
        ShowTextPopup(corner, "Not yet");
        hand.Wait(1.5f);
        EXPECT_TRUE(IsOnScreen("HintPopup/Body"));
        EXPECT_TRUE(IsOnScreen("TextPopup/Body"));
    }
    hand.Wait(3);
    EXPECT_FALSE(IsSeen("TextPopup"));
}

// A tap beside it closes it, but not before it stands; and it says so once, however often it has been shown before.
TEST_F(UpperLayer, AnOverlayEndsOnceEachTime) {
    struct Banner final : Overlay {
        void AnimateShowChildren() override {
            // The showing lasts 0.3 seconds. The tap at 0.1 falls before its end and is ignored;
            // the one at about 0.6 closes the banner.
            engine::DelayedCall(0.3f, [this] { OnAnimateShowDone(); });
        }
    };
    engine::Object& object = Layer().AddChild("Banner");
    object.Add<engine::Rectangle>().SetSize({1000, 1000});
    auto& banner = object.Add<Banner>();
    int ends = 0;
    const Subscription hearing = banner.OnHideDone.Add([&](Overlay&) { ++ends; });
    for (int use = 1; use < 4; ++use) {
        banner.Show();
        hand.Wait(0.1f);
        hand.Tap("Banner/WindowsHider");
        hand.Wait(0.5f);
        EXPECT_TRUE(IsSeen("Banner"));
        hand.Tap("Banner/WindowsHider");
        hand.Wait(0.5f);
        EXPECT_FALSE(IsSeen("Banner"));
        // With the same banner shown three times, a listener told twice in one round would put
        // ends ahead of use.
        EXPECT_EQ(ends, use);
    }
}

}  // namespace
