/*
 * Plays taps on a small bench of two icon toggles and a drawer, and checks which toggle is on and
 * whether the drawer shows. The fixture ties the drawer to toggle A and gathers the reports of
 * both toggles in one string, so that the tests can compare their order too.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "game/assets/GameAssetsController.h"
#include "ui/components/SubPanel.h"
#include "ui/framework/UiCanvas.h"
#include "windows/Sample.h"

namespace {

using namespace ui;

class Drawer final : public SubPanel {};
COMPONENT(Drawer)

constexpr const char* Bench = R"(<rect name="Bench" anchor="fill">
    <rect name="A" size="200 200" position="-200 0">
        <Picture/><Button/><IconToggleButton icon="Icon" background="." toggleGroup="../B"/><rect name="Icon"><Picture/></rect>
    </rect>
    <rect name="B" size="200 200" position="200 0">
        <Picture/><Button/><IconToggleButton icon="Icon" background="." toggleGroup="../A"/><rect name="Icon"><Picture/></rect>
    </rect>
    <rect name="Drawer" size="400 400" position="0 500">
        <Drawer openCloseBtn="Close"/>
        <use template="CrossButton" name="Close"/>
    </rect></rect>)";

struct Toggles : testing::Test {
    Toggles() {
        drawer.Prepare(a);
        drawer.AttachListeners();
        for (auto* button : {&a, &b})
            hearing += button->OnStateChanged.Add(
                [this, button](bool isOn) { said += button->object.name + (isOn ? "+ " : "- "); });
    }
    ~Toggles() override { drawer.Dispose(); }
    void Tap(const char* name) {
        ground.hand.Tap(name);
        ground.hand.Wait(1);
    }
    bool IsDrawerOpen() { return engine::Hand::Find("Drawer") && drawer.State() == PanelState::Shown; }

    // Members are built in this order: the ground takes the folder's path, and a, b and drawer are
    // looked up in the bench.
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    engine::Object& bench =
        engine::Template("Bench", Bench, "test", *game::assets::GameAssetsController::Instance()->MainUi())
            .Instantiate(UiCanvas::Instance()->UiLowerLayer());
    IconToggleButton &a = *bench.Find("A")->Get<IconToggleButton>(), &b = *bench.Find("B")->Get<IconToggleButton>();
    Drawer& drawer = *bench.Find("Drawer")->Get<Drawer>();
    std::string said;
    Subscriptions hearing;
};

TEST_F(Toggles, OneOfAGroupIsOnAndOpensItsPanel) {
    Tap("A");
    EXPECT_TRUE(IsDrawerOpen());
    Tap("B");
    EXPECT_FALSE(IsDrawerOpen());
    Tap("A");
    EXPECT_TRUE(IsDrawerOpen());
    // The toggle that goes off reports before the one that goes on: "B- A+ " for the first tap,
    // though B was never on, then "A- B+ " and "B- A+ ".
    EXPECT_EQ(said, "B- A+ A- B+ B- A+ ");
    EXPECT_FALSE(b.isOn);

    said.clear();
    Tap("Drawer/Close");
    EXPECT_FALSE(IsDrawerOpen());
    EXPECT_FALSE(a.isOn);
    // Closing by the drawer's own button turns A off without a report.
    EXPECT_EQ(said, "");
    Tap("A");
    EXPECT_TRUE(IsDrawerOpen());
}

// As when the screen turns under the finger.
TEST_F(Toggles, HaveTheirSizeWhenTheyWereSwitchedOffWhilePressed) {
    ground.hand.Press("A");
    ground.hand.Wait(0.5f);
    EXPECT_LT(a.object.transform.Scale().x, 0.99f);
    bench.SetActive(false);
    // The finger lifts while the bench is off, and the size must be right at once when it is back,
    // with no wait.
    ground.hand.Release();
    bench.SetActive(true);
    EXPECT_EQ(a.object.transform.Scale().x, 1);
}

}  // namespace
