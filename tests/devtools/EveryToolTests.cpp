/*
 * Opens each developers' tool by touch, on every screen shape given by hud::Screens, and checks
 * what is then visible. Walker does the opening and calls back with the name of the tool; the
 * checks then look at the tree, the texts and the panel. A last test starts the game itself and
 * expects the tools in debug builds alone.
 */
#include <gtest/gtest.h>

#include "LogLines.h"
#include "TempFolder.h"
#include "core/log/Debug.h"
#include "devtools/Walker.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Mask.h"

namespace {

struct EveryTool : testing::TestWithParam<hud::Screen> {
    static void ExpectOnScreen(const engine::Object& panel) {
        // One unit of tolerance at each edge allows for rounding in the layout.
        const engine::Rect screen = engine::Screen::Instance().SafeArea();
        for (const engine::Vec2 corner : engine::Rectangle::Of(panel)->WorldCorners())
            EXPECT_TRUE(corner.x > screen.x - 1 && corner.y > screen.y - 1 && corner.x < screen.Max().x + 1 &&
                        corner.y < screen.Max().y + 1)
                << panel.name << " has a corner at " << corner.x << ", " << corner.y;
    }
    // What scrolls may be longer than its place.
    static void ExpectWholeTexts(const engine::Object& object) {
        // Ends the whole branch, so nothing below a mask or an inactive object is measured.
        if (!object.Active() || object.Get<engine::Mask>()) return;
        if (const auto* label = object.Get<engine::Label>()) {
            const engine::Vec2 room = label->rectangle.Size(), taken = label->Laid().Size();
            EXPECT_TRUE(taken.x <= room.x + 1 && taken.y <= room.y + 1) << '"' << label->Text() << "\" is cut off";
        }
        for (const engine::Object* child : object.Children()) ExpectWholeTexts(*child);
    }

    TempFolder folder;
    LogLines log;
};

TEST_P(EveryTool, OpensByTouchAndFitsTheScreen) {
    devwalk::Walker walker(folder.path, GetParam());
    walker.Walk([](const std::string& tool) {
        SCOPED_TRACE(tool);
        for (const engine::Object* node : engine::Hand::Find("DevTools/Tree")->Children()) ExpectOnScreen(*node);
        ExpectWholeTexts(*engine::Hand::Find("DevTools"));
        // A tool may have no panel of its own; then the tree and the texts are all there is to
        // check.
        if (const engine::Object* panel = devwalk::Walker::PanelOf(tool)) ExpectOnScreen(*panel);
    });
    // Looked at after the whole walk, so that errors logged while a tool closes count too.
    for (const std::string& line : log) EXPECT_FALSE(line.starts_with("E") || line.starts_with("X")) << line;
}

INSTANTIATE_TEST_SUITE_P(, EveryTool, testing::ValuesIn(hud::Screens(540)), [](const auto& test) {
    std::string name = test.param.name;
    // GoogleTest allows just letters, digits and underscores in the name of a parameter.
    std::ranges::replace(name, '-', '_');
    return name;
});

// Without any server, and only where somebody sits in front of the screen.
TEST(ADevelopmentBuild, HasToolsFromTheFirstPictureOn) {
    TempFolder folder;
    HiddenGame begun(folder.path, {}, {.width = 270, .height = 480, .first = {}, .hasPlayer = true});
    begun.hand.WaitUntil([] { return engine::Hand::Find("WelcomeScreen") != nullptr; });
    // The tools may come later than the welcome screen. Other builds have nothing to wait for and
    // go straight to the check that they are absent.
    if (core::Debug::isDebugBuild) begun.hand.WaitUntil([] { return engine::Hand::Find("DevTools") != nullptr; });
    EXPECT_FALSE(begun.game.IsPlaying());
    EXPECT_EQ(engine::Hand::Find("DevTools") != nullptr, core::Debug::isDebugBuild);
}

}  // namespace
