/*
 * Checks how a panel is shown, hidden and disabled over several frames, and who is told of it.
 * Orders such as Show start a change that needs frames to finish, so the tests run the hub between
 * an order and a look at state, opacity and touch. The fixture writes down the state at each
 * event; OnScreen tells others by type when a panel can be used.
 */
#include "ui/framework/Panel.h"

#include <gtest/gtest.h>

#include "core/Hub.h"
#include "engine/canvas/Canvas.h"
#include "ui/framework/OnScreen.h"

namespace {

using namespace ui;
using engine::Vec2;

class PlainPanel final : public Panel {};

struct Panels : testing::Test {
    Panels() {
        // One listener serves the three events and asks the panel for its state, so the list also
        // shows that the state is already the new one when the event comes.
        for (auto* event : {&panel.OnShown, &panel.OnHided, &panel.OnDisabled})
            listeners += event->Add([this](BasePanel& told) { states.push_back(told.State()); });
    }
    // The body of a destructor runs before the members go, so the panel ends while the hub and the
    // list of states still exist.
    ~Panels() override { panel.Dispose(); }
    float Opacity() { return panel.object.Get<engine::OpacityGroup>()->Opacity(); }
    bool IsTouchable() { return panel.object.Get<engine::OpacityGroup>()->CatchesInput(); }
    Vec2 Place() { return engine::Rectangle::Of(panel.object)->AnchoredPosition(); }

    Hub hub;
    // A lambda without a stated return type returns by value, so a plain return would ask for a
    // copy of the object. The reference wrapper hands on the one in the world. The order of the
    // members matters too: the panel below is added to this canvas.
    engine::Object& canvas = [] {
        engine::Object& object = engine::World::Root().AddChild("Canvas");
        object.Add<engine::Canvas>();
        return std::ref(object);
    }();
    PlainPanel& panel = canvas.AddChild("Panel").Add<PlainPanel>();
    std::vector<PanelState> states;
    Subscriptions listeners;
};

TEST_F(Panels, ComesAndGoesAndIsTouchedOnlyWhileItStands) {
    EXPECT_EQ(panel.State(), PanelState::Hided);
    EXPECT_EQ(Opacity(), 0);
    panel.Show();
    hub.Run(2);
    EXPECT_FALSE(IsTouchable());
    hub.Run(6);
    EXPECT_EQ(panel.State(), PanelState::Shown);
    EXPECT_EQ(Opacity(), 1);
    EXPECT_TRUE(IsTouchable());
    panel.Hide();
    // Touch ends with the order itself, before a frame has run, while the panel is still fading.
    EXPECT_FALSE(IsTouchable());
    hub.Run(8);
    EXPECT_EQ(Opacity(), 0);
    panel.Hide();
    hub.Run(8);
    EXPECT_EQ(states, (std::vector{PanelState::Shown, PanelState::Hided})) << "a hidden one doesn't hide again";
}

TEST_F(Panels, TheLastOrderCountsWhateverIsStillRunning) {
    panel.Show();
    hub.Run(2);
    panel.Disable();
    hub.Run(8);
    EXPECT_EQ(panel.State(), PanelState::Disabled);
    EXPECT_FALSE(panel.object.ActiveSelf());
    // Each order cuts into the one before it after two frames. If an earlier one still finished
    // later, it would leave the panel hidden or switched off at the end.
    panel.Show();
    hub.Run(2);
    panel.Hide();
    hub.Run(2);
    panel.Disable();
    hub.Run(2);
    panel.Show();
    hub.Run(8);
    EXPECT_EQ(panel.State(), PanelState::Shown);
    EXPECT_TRUE(panel.object.ActiveSelf());
    EXPECT_EQ(Opacity(), 1);
}

// Both panels of this type share what OnScreen keeps for the type, so the one on the screen can be
// found without a reference to it.
struct TwinPanel final : Panel {
    OnScreen<TwinPanel> onScreen{this};
};

TEST_F(Panels, WhoWaitsForOneHearsOnceOfTheTwinThatStands) {
    auto &upright = canvas.AddChild("Upright").Add<TwinPanel>(), &lying = canvas.AddChild("Lying").Add<TwinPanel>();
    std::string heard;
    auto hears = [&](TwinPanel& panel) { heard += panel.object.name + " "; };
    const Subscription early = OnScreen<TwinPanel>::WhenReady(hears);
    upright.Show();
    hub.Run(2);
    EXPECT_EQ(heard, "") << "it can't be touched yet";
    hub.Run(6);
    upright.HideImmediate();
    EXPECT_FALSE(OnScreen<TwinPanel>::CurrentInstance());
    lying.Show();
    hub.Run(8);
    // Lying already stands, so this listener is called while it is being added; no frame runs
    // before the check. The early one had its single call with Upright, or Lying would be heard
    // twice.
    const Subscription late = OnScreen<TwinPanel>::WhenReady(hears);
    EXPECT_EQ(heard, "Upright Lying ");
    for (TwinPanel* panel : {&upright, &lying}) panel->Dispose();
    EXPECT_FALSE(OnScreen<TwinPanel>::IsReadyForInteraction());
}

TEST_F(Panels, StaysClearOfWhatCoversTheScreen) {
    panel.SetOffset({0, -50});
    EXPECT_EQ(Place(), (Vec2{0, 0})) << "a hidden one waits";
    panel.Show();
    hub.Run(8);
    EXPECT_EQ(Place(), (Vec2{0, -50}));
    // A standing panel moves at once, and the new offset replaces the old one: the result is 30 0,
    // not 30 -50.
    panel.SetOffset({30, 0});
    EXPECT_EQ(Place(), (Vec2{30, 0}));
}

}  // namespace
