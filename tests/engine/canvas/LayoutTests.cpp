/*
 * Puts rectangles under a canvas and compares the places and sizes they get from anchors, layouts,
 * fitted sizes and templates. Most boxes are measured from the parent's lower left corner, with y
 * going up. Places and sizes are read straight after a change, with no frame in between. Where the
 * screen changes or size hooks are to be told, the tests call Canvas::Layout first.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include "NoAssets.h"
#include "engine/Screen.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Picture.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace {

using namespace engine;

// A canvas as large as the screen: 1920 by 1080 units.
struct Layouts : testing::Test {
    // The screen is shared and some tests turn or shrink it, so each begins by setting it back.
    Layouts() { Screen::Instance().SetSize({1920, 1080}); }
    static Rectangle& Add(Object& parent, Vec2 size = {100, 100}) {
        auto& rectangle = parent.AddChild("r").Add<Rectangle>();
        rectangle.SetSizeDelta(size);
        return rectangle;
    }
    // The box in the space of its parent, from the parent's lower left corner.
    static Rect Box(const Rectangle& r) {
        // The position leads from the parent's pivot to the child's, and Area is measured from a
        // rectangle's own pivot. For a child of 100 by 50 at 10, 0 in a parent of 400 by 200, both
        // with the pivot in the middle, x is 10 - 50 + 200 = 160 and y is 0 - 25 + 100 = 75.
        const Vec2 corner = r.object.transform.Position().xy() + r.Area().Min() - r.Parent()->Area().Min();
        return {corner.x, corner.y, r.Size().x, r.Size().y};
    }
    static std::string Boxes(const Object& parent) {
        std::string text;
        for (Object* child : parent.Children()) {
            const Rect box = Box(*Rectangle::Of(*child));
            text += fmt::format("{},{} {}x{}; ", box.x, box.y, box.width, box.height);
        }
        return text;
    }

    World world;
    Object& top = World::Root().AddChild("Canvas");
    Canvas& canvas = top.Add<Canvas>();
};

TEST_F(Layouts, AnchorsTieARectangleToItsParent) {
    Rectangle& parent = Add(top, {400, 200});
    struct Case {
        Vec2 min, max, pivot, position, delta;
        Rect box;
    };
    // Where the anchors lie apart, the delta is added to the room between them: 400 - 20 = 380
    // wide in the third case. In the last one they span half of each side, which gives 200 by 100
    // with no delta at all.
    for (const Case& c : {
             Case{{.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {10, 0}, {100, 50}, {160, 75, 100, 50}},
             Case{{0, 1}, {0, 1}, {0, 1}, {5, -5}, {100, 50}, {5, 145, 100, 50}},
             Case{{0, 0}, {1, 1}, {.5f, .5f}, {0, 0}, {-20, -10}, {10, 5, 380, 190}},
             Case{{0, 1}, {1, 1}, {.5f, 1}, {0, 0}, {0, 40}, {0, 160, 400, 40}},
             Case{{.25f, 0}, {.75f, .5f}, {0, 0}, {0, 0}, {0, 0}, {100, 0, 200, 100}},
         }) {
        Rectangle& child = Add(parent.object);
        child.SetAnchors(c.min, c.max);
        child.SetPivot(c.pivot);
        child.SetAnchoredPosition(c.position);
        child.SetSizeDelta(c.delta);
        EXPECT_EQ(Box(child), c.box);
        const Vec2 min = child.OffsetMin(), max = child.OffsetMax();
        // The offsets are cleared first, so that setting the old ones has something to restore.
        child.SetOffsets({}, {});
        child.SetOffsets(min, max);
        EXPECT_EQ(Box(child), c.box);
    }
}

TEST_F(Layouts, ReadingAfterAChangeGivesTheNewValue) {
    Rectangle& parent = Add(top, {400, 200});
    Rectangle& child = Add(parent.object);
    child.SetAnchors({0, 0}, {1, 1});
    child.SetOffsets({}, {});
    Object& leaf = child.object.AddChild("leaf");
    Rectangle& corner = leaf.Add<Rectangle>();
    corner.SetAnchors({1, 1}, {1, 1});
    // The middle of the canvas is at 960, 540, and the top right corner of the parent is 200 and
    // 100 away from it.
    EXPECT_EQ(leaf.transform.WorldPosition().xy(), (Vec2{960 + 200, 540 + 100}));
    parent.SetSizeDelta({600, 200});
    EXPECT_EQ(leaf.transform.WorldPosition().xy(), (Vec2{960 + 300, 540 + 100}));
    EXPECT_EQ(child.Size(), (Vec2{600, 200}));
    Screen::Instance().SetSize({960, 540});
    Canvas::Layout();
    // On a screen of half the size the units are half as large in pixels, so 300 and 100 become
    // 150 and 50.
    EXPECT_EQ(canvas.ScaleFactor(), 0.5f);
    EXPECT_EQ(leaf.transform.WorldPosition().xy(), (Vec2{480 + 150, 270 + 50}));
}

TEST_F(Layouts, PositionAndAnchoredPositionAreOneValue) {
    Rectangle& parent = Add(top, {400, 200});
    Rectangle& child = Add(parent.object);
    child.SetAnchors({0, 0}, {0, 0});
    child.object.transform.SetPosition({10, 20, 5});
    // The anchor is the lower left corner, 200 and 100 from the parent's middle: 10 + 200 and 20 +
    // 100. The depth of 5 has no part in this and outlives the next change.
    EXPECT_EQ(child.AnchoredPosition(), (Vec2{210, 120}));
    child.SetAnchoredPosition({0, 0});
    EXPECT_EQ(child.object.transform.Position(), Vec3(-200, -100, 5));
}

TEST_F(Layouts, AnObjectMayGetItsRectangleAfterItsChildren) {
    Object& parent = top.AddChild("parent");
    Rectangle& child = Add(parent);
    child.SetAnchors({0, 0}, {1, 1});
    // The parent has no rectangle yet, so there is nothing to stretch to and only the delta
    // counts.
    EXPECT_EQ(child.Size(), (Vec2{100, 100}));
    parent.Add<Picture>();
    // The picture brings a rectangle of 100 by 100, to which the child's delta is added.
    EXPECT_EQ(child.Size(), (Vec2{200, 200}));
}

TEST_F(Layouts, ReparentingKeepsEitherPlace) {
    Rectangle &from = Add(top, {400, 200}), &to = Add(top, {800, 600});
    to.SetAnchoredPosition({100, 0});
    Rectangle& child = Add(from.object);
    child.SetAnchors({0, 0}, {0, 0});
    child.SetAnchoredPosition({50, 50});
    child.object.SetParent(to.object, true);
    // With true the place in the world stays: 150 left of and 50 below the middle of the canvas.
    // The new parent's middle is 100 further right, so the child is 250 left of that, and its
    // anchored position is worked out anew.
    EXPECT_EQ(child.object.transform.WorldPosition().xy(), (Vec2{960 - 150, 540 - 50}));
    EXPECT_EQ(child.AnchoredPosition(), (Vec2{400 - 250, 300 - 50}));
    child.object.SetParent(from.object);
    // Without it the anchored position stays as it was, and the place in the world changes.
    EXPECT_EQ(child.AnchoredPosition(), (Vec2{150, 250}));
}

TEST_F(Layouts, LinesGiveRoomToActiveChildrenOnly) {
    Rectangle& group = Add(top, {500, 100});
    auto& line = group.object.Add<HorizontalLayout>();
    line.SetSpacing(10);
    line.SetMargins({.left = 5, .top = 20});
    Rectangle &a = Add(group.object, {100, 40}), &b = Add(group.object, {50, 80});
    Add(group.object, {30, 30});
    // Each child begins where the one before it ends, plus 10: 5 + 100 + 10 = 115. They hang from
    // the top margin, so the first has its lower edge at 100 - 20 - 40 = 40.
    EXPECT_EQ(Boxes(group.object), "5,40 100x40; 115,0 50x80; 175,50 30x30; ");
    // A child that is switched off takes neither room nor spacing.
    a.object.SetActive(false);
    EXPECT_EQ(Box(b), (Rect{5, 0, 50, 80}));
    a.object.SetActive(true);
    const Vec2 placed = b.AnchoredPosition();
    b.SetAnchoredPosition({});  // stays until the group has a reason to place its children anew
    EXPECT_EQ(b.AnchoredPosition(), Vec2());
    // This is such a reason: b goes 100 further than the group had placed it, and the position set
    // by hand is lost.
    a.SetSizeDelta({200, 40});
    EXPECT_EQ(b.AnchoredPosition(), (placed + Vec2{100, 0}));
    EXPECT_EQ(Box(b), (Rect{215, 0, 50, 80}));
    b.object.SetSiblingIndex(0);
    EXPECT_EQ(Boxes(group.object), "5,0 50x80; 65,40 200x40; 275,50 30x30; ");
    // Its room is free at once, and the last child moves up to 5 + 50 + 10 = 65.
    Destroy(&a.object);
    EXPECT_EQ(Boxes(group.object), "5,0 50x80; 65,50 30x30; ");
    line.SetEnabled(false);  // from here on the places stay
    Add(group.object).object.SetSiblingIndex(0);
    EXPECT_EQ(Box(b), (Rect{5, 0, 50, 80}));
}

// A menu as high as its rows, one of which is as high as its own content.
TEST_F(Layouts, FittedSizesFollowWhatIsInside) {
    Rectangle& menu = Add(top, {300, 0});
    menu.object.Add<VerticalLayout>().SetMargins({.bottom = 10, .top = 10});
    menu.object.Add<SizeFitter>();
    Add(menu.object, {200, 50});
    Rectangle& row = Add(menu.object, {0, 0});
    row.object.Add<HorizontalLayout>();
    row.object.Add<SizeFitter>();
    Rectangle& icon = Add(row.object, {60, 60});
    // As wide as the widest row, whatever width the menu was given, and 10 + 50 + 60 + 10 high.
    EXPECT_EQ(menu.Size(), (Vec2{200, 130}));
    icon.SetSizeDelta({250, 90});
    // The icon changes the row and the row the menu, two levels up: 10 + 50 + 90 + 10 = 160.
    EXPECT_EQ(menu.Size(), (Vec2{250, 160}));
    // The least size wins over the smaller 10 by 10, so the row is 250 + 40 wide and 100 high.
    Add(row.object, {10, 10}).object.Add<LayoutElement>().SetMinSize({40, 100});
    EXPECT_EQ(menu.Size(), (Vec2{290, 170}));
    icon.object.SetActive(false);
    EXPECT_EQ(Boxes(menu.object), "0,110 200x50; 0,10 40x100; ");
    // A smaller minimum lets the child shrink again, and the row and the menu with it.
    row.object.Children()[1]->Get<LayoutElement>()->SetMinSize({30, 20});
    EXPECT_EQ(Boxes(menu.object), "0,30 200x50; 0,10 30x20; ");
}

TEST_F(Layouts, GridFillsRows) {
    Rectangle& group = Add(top, {330, 300});
    group.object.Add<GridLayout>();
    for (int i = 0; i < 5; ++i) Add(group.object);
    // Three cells of 100 fit into 330 units, so the fourth begins a row below.
    EXPECT_EQ(Boxes(group.object), "0,200 100x100; 100,200 100x100; 200,200 100x100; 0,100 100x100; 100,100 100x100; ");
    group.SetSizeDelta({200, 300});
    // Now only two fit into a row, and the fifth stands alone in the third.
    EXPECT_EQ(Box(*Rectangle::Of(*group.object.Children()[4])), (Rect{0, 0, 100, 100}));
}

TEST_F(Layouts, SizeHooksRunWhenTheScreenTurns) {
    Rectangle &wide = Add(top), &fixed = Add(top);
    wide.SetAnchors({0, 0}, {1, 1});
    wide.SetOffsets({}, {});
    std::string heard;
    Subscriptions listeners;
    listeners += wide.WatchSize([&] { heard += fmt::format("{}x{} ", wide.Size().x, wide.Size().y); });
    listeners += fixed.WatchSize([&] { heard += "fixed "; });
    Canvas::Layout();
    EXPECT_EQ(heard, "");
    // With 0 the width decides the scale: 960 of 1920 pixels is a half, so 1920 pixels of height
    // are 3840 units. The fixed rectangle keeps its size and is silent.
    canvas.SetMatch(0);
    Screen::Instance().SetSize({960, 1920});
    Canvas::Layout();
    EXPECT_EQ(std::exchange(heard, ""), "1920x3840 ");
    // One told of a change makes another: both are heard of before anything is drawn.
    listeners += wide.WatchSize([&] { fixed.SetSizeDelta(wide.Size()); });
    Screen::Instance().SetSize({1920, 960});
    Canvas::Layout();
    EXPECT_EQ(std::exchange(heard, ""), "1920x960 fixed ");
    listeners.clear();
    // The height decides now and the wide rectangle does change, but nobody listens any more.
    canvas.SetMatch(1);
    Canvas::Layout();
    EXPECT_EQ(heard, "");
}

TEST_F(Layouts, TemplatesSayItInWords) {
    NoAssets none;
    // The text stops inside the tag, which each case completes with its attributes. The layout is
    // switched off, so the child stays where they put it.
    const std::string around = R"(<rect size="400 200"><VerticalLayout enabled="false"/><rect )";
    // The margins go left, bottom, right, top: 5 and 20 leave 175 of the 200 units of height.
    // Where no size is given it is 100 by 100, as in the second case.
    for (auto& [attributes, box] : {
             std::pair{"position='10 0' size='100 50'", Rect{160, 75, 100, 50}},
             std::pair{"anchor='top left' pivot='0 1' position='5 -5'", Rect{5, 95, 100, 100}},
             std::pair{"anchor='fill'", Rect{0, 0, 400, 200}},
             std::pair{"anchor='fill' margins='10 5 10 20'", Rect{10, 5, 380, 175}},
             std::pair{"anchor='top wide' size='-20 40' pivot='0.5 1'", Rect{10, 160, 380, 40}},
             std::pair{"anchor='0.25 0 0.75 0.5'", Rect{100, 0, 200, 100}},
         }) {
        const Template made("Made", around + attributes + "/></rect>", "made.xml", none);
        EXPECT_EQ(made.Check(), std::vector<std::string>());
        EXPECT_EQ(Box(*Rectangle::Of(*made.Instantiate(top).Children()[0])), box) << attributes;
    }
}

}  // namespace
