/*
 * Opens tools from their tree or from nodes made by hand, and checks when a window is there,
 * whether its text fits and where the nodes stand. A node that is toggled by hand gets a frame
 * before its window is looked for. The last two tests need no stage: they check colours written as
 * digits and the shifting of lists.
 */
#include "Ground.h"
#include "devtools/hud/ColorTW.h"
#include "devtools/hud/ListExtTW.h"
#include "engine/canvas/Label.h"

namespace {

using namespace devtools;
using engine::Hand;
using Tools = ToolsAlone;

TEST_F(Tools, GoWithTheRightToThem) {
    OpenTool("Facts", "Memory");
    EXPECT_TRUE(Hand::Find("Memory_hud"));
    // A change of rights closes a window that is already open, and the next one brings back the
    // button that opens the tree.
    LetIn("user");
    EXPECT_FALSE(Hand::Find("Memory_hud"));
    LetIn("admin");
    EXPECT_TRUE(Hand::Find("DevTools/Open"));
}

TEST_F(Tools, OpenAgainHoweverTheyWereClosed) {
    OpenTool("Facts", "FrameRate");
    hand.Tap("FrameRate_hud/Close");
    EXPECT_FALSE(Hand::Find("FrameRate_hud"));
    hand.Tap("Tree/FrameRate");
    EXPECT_TRUE(Hand::Find("FrameRate_hud"));
    hand.Tap("FrameRate_hud/45");
    EXPECT_EQ(stage.window.FrameRate(), 45);
    // A click on a tool that is open already must not add a second window, which would still be
    // found after the single Close below.
    HUDDelegate::Instance()->ForceNodeClick("Frames wanted");
    hand.Tap("FrameRate_hud/Close");
    EXPECT_FALSE(Hand::Find("FrameRate_hud")) << "there was only one";
}

TEST_F(Tools, AreThereOnlyWhereTheyCanBeUsed) {
    hand.Tap("DevTools/Open");
    EXPECT_TRUE(Hand::Find("Tree/Log"));
    EXPECT_FALSE(Hand::Find("Tree/Levels"));

    // Static, so that the lambda can read it without a capture. It is set apart from its
    // declaration because the test leaves it false, and a repeated run must begin with true.
    static bool isVisible;
    isVisible = true;
    const Tool tool{
        .name = "Passing", .title = "Passing", .isVisible = [] { return isVisible; }, .text = [] { return "Here"; }};
    HUDNode::Nodes nodes;
    nodes.push_back(std::make_unique<HUDNode>(tool));
    nodes.front()->OnToggle(true);
    hand.Wait();
    EXPECT_EQ(hand.Read("Passing_hud/Text"), "Here");
    // Nobody toggles the node: the window goes by itself once the tool is no longer visible.
    isVisible = false;
    hand.Wait();
    EXPECT_FALSE(Hand::Find("Passing_hud"));
}

// Drivers of phones tell everything about themselves in one line.
TEST_F(Tools, ShowLongFactsWhole) {
    const Tool tool{.name = "Driver", .title = "Graphics", .panel = "FactPanel", .text = [] {
                        return "OpenGL ES 3.2 V@0615.65 (GIT@e68df6e, I0a1ce7d50e, 1659363066) (Date:08/01/22)";
                    }};
    HUDNode node(tool);
    node.OnToggle(true);
    hand.Wait();
    const auto* label = Hand::Find("Driver_hud/Text")->Get<engine::Label>();
    // The laid out text is compared with its rectangle, with one unit to spare in each direction.
    const engine::Vec2 room = label->rectangle.Size(), taken = label->Laid().Size();
    EXPECT_LE(taken.x, room.x + 1);
    EXPECT_LE(taken.y, room.y + 1);
}

// Clockwise from the top; more than ten are smaller.
TEST_F(Tools, StandAroundTheMiddle) {
    const Tool tool{.name = "One", .title = "One"};
    HUDNode::Nodes nodes;
    for (int i = 0; i < 12; ++i) nodes.push_back(std::make_unique<HUDNode>(tool));
    hand.Tap("DevTools/Open");
    HUDDelegate::Instance()->ShowHUDRoot("All", nodes);
    // Twelve nodes stand 30 degrees apart, so the fourth is a quarter turn from the first: its x
    // is the radius, which is the first one's y.
    const engine::Vec2 first = nodes[0]->prefab->rectangle.AnchoredPosition(),
                       fourth = nodes[3]->prefab->rectangle.AnchoredPosition();
    EXPECT_NEAR(first.x, 0, 0.01f);
    EXPECT_GT(first.y, 0);
    EXPECT_NEAR(fourth.x, first.y, 0.01f);
    EXPECT_NEAR(nodes[0]->prefab->object.transform.Scale().x, 10 / 12.f, 0.001f);
    HUDDelegate::Instance()->CleanNodes();
}

TEST(Colors, AreReadFromAndWrittenAsDigits) {
    // Three or four digits are doubled, so F gives FF, and alpha is 255 where it isn't written. Of
    // seven digits only the first three count: 1, 2, 3 give 11, 22, 33.
    constexpr std::pair<const char*, Color32> Cases[] = {{"#F00", {255, 0, 0, 255}},
                                                         {"abcd", {0xaa, 0xbb, 0xcc, 0xdd}},
                                                         {"12ab56", {0x12, 0xab, 0x56, 255}},
                                                         {"#1234567", {0x11, 0x22, 0x33, 255}},
                                                         {"12345678", {0x12, 0x34, 0x56, 0x78}}};
    Color32 color;
    for (const auto& [text, wanted] : Cases) {
        EXPECT_TRUE(ColorTW::HexToColor(text, color)) << text;
        EXPECT_EQ(color, wanted) << text;
    }
    // The colour still holds 12345678 from the loop above, so the first of these shows that a
    // failure resets it.
    for (const char* text : {"", "#", "#12", "12345", "123456789", "##123", "12g"}) {
        EXPECT_FALSE(ColorTW::HexToColor(text, color)) << text;
        EXPECT_EQ(color, Color32()) << text;
    }
    // Half of 255 is 127.5, which is rounded up to 128, or 80 in hex. Alpha is not written.
    EXPECT_EQ(ColorTW::ToHex({1, 0.5f, 0, 0}), "#FF8000");
}

TEST(Lists, AreShiftedByOnePlace) {
    std::vector<int> list{1, 2, 3}, empty;
    ListExtTW::ShiftLeft(list);
    // What is pushed out is lost, and the free place gets a zero: the 1 doesn't come back at the
    // other end.
    EXPECT_EQ(list, (std::vector{2, 3, 0}));
    ListExtTW::ShiftRight(list);
    EXPECT_EQ(list, (std::vector{0, 2, 3}));
    ListExtTW::ShiftLeft(empty);
    ListExtTW::ShiftRight(empty);
    EXPECT_TRUE(empty.empty());
}

}  // namespace
