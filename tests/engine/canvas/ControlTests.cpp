#include <fmt/core.h>
#include <gtest/gtest.h>

#include "engine/Hand.h"
#include "engine/Stage.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Picture.h"
#include "engine/canvas/ScrollView.h"

namespace {

using namespace engine;

// A canvas of 1920 by 1080 units on a screen of 480 by 270 pixels.
struct Controls : testing::Test {
    static Rectangle& Add(Object& parent, const char* name, Vec2 size) {
        auto& rectangle = parent.AddChild(name).Add<Picture>().rectangle;
        rectangle.SetSizeDelta(size);
        return rectangle;
    }

    Stage stage{{.width = 480, .height = 270, .hidden = true}};
    Hand hand{stage};
    Object& top = World::Root().AddChild("Canvas").Add<Canvas>().object;
};

// Three quarters of the content are hidden.
struct Scrolling : Controls {
    Scrolling() {
        content.SetAnchors({0, 1}, {1, 1});
        content.SetPivot({0.5f, 1});
        content.SetOffsets({0, -1600}, {0, 0});
        hand.Wait();
    }
    std::string Heard() { return std::exchange(heard, {}); }

    Rectangle& list = Add(top, "list", {400, 400});
    ScrollView& scroll = list.object.Add<ScrollView>();
    Rectangle& content = Add(list.object, "content", {});
    std::string heard;
    Subscription moved = scroll.OnMoved.Add([this](Vec2 at) { heard += fmt::format("{:.3g} ", at.y); });
};

TEST_F(Scrolling, CodeMovesItAndIsHeard) {
    EXPECT_EQ(scroll.Position(), Vec2(0, 1));
    hand.Wait(0.2f);
    EXPECT_EQ(Heard(), "");
    scroll.SetPosition({0, 0.25f});
    EXPECT_EQ(content.AnchoredPosition(), Vec2(0, 900));
    hand.Wait(0.2f);
    EXPECT_EQ(Heard(), "0.25 ");
    content.SetAnchoredPosition({0, 600});
    hand.Wait(0.2f);
    EXPECT_EQ(Heard(), "0.5 ");
    content.SetSizeDelta({0, 300});  // all of it is seen now: it goes back to its beginning
    hand.Wait(1);
    EXPECT_EQ(scroll.Position(), Vec2(0, 1));
    EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01);
}

TEST_F(Scrolling, TheFingerMovesItAndItGlidesOn) {
    hand.Press("list");
    hand.MoveTo(Hand::PlaceOf(list.object) + Vec2{0, 50}, 0.1f);
    const float threshold = Pointers::DragThreshold() * 4;  // four units a pixel
    EXPECT_NEAR(content.AnchoredPosition().y, 200 - threshold, 0.01);
    EXPECT_EQ(content.AnchoredPosition().x, 0);
    hand.Release();
    const float released = content.AnchoredPosition().y;
    hand.Wait(0.2f);
    EXPECT_GT(content.AnchoredPosition().y, released + 20);
    hand.Press("list");
    const float stopped = content.AnchoredPosition().y;
    hand.Wait(0.2f);
    EXPECT_EQ(content.AnchoredPosition().y, stopped);
    hand.Release();
    scroll.SetVertical(false);
    hand.Drag("list", {0, 50});
    EXPECT_EQ(content.AnchoredPosition().y, stopped);
}

TEST_F(Scrolling, BeyondItsEndItComesBack) {
    hand.Press("list");
    hand.MoveTo(Hand::PlaceOf(list.object) + Vec2{0, -50}, 0.1f);
    EXPECT_LT(content.AnchoredPosition().y, -50);
    EXPECT_GT(content.AnchoredPosition().y, -150);
    hand.Release();
    hand.Wait(1);
    EXPECT_EQ(scroll.Position(), Vec2(0, 1));
    Heard();
    hand.Wait(0.5f);
    EXPECT_EQ(Heard(), "");
    scroll.SetMovement(ScrollView::Movement::Clamped);
    hand.Press("list");
    hand.MoveTo(Hand::PlaceOf(list.object) + Vec2{0, -50}, 0.1f);
    EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01);
    hand.Release();
}

}  // namespace
