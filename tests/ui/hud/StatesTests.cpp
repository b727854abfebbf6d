// The panels around map and level in all of their states, on screens of all shapes.
#include <gtest/gtest.h>

#include <algorithm>

#include "TempFolder.h"
#include "base/Text.h"
#include "hud/States.h"
#include "ui/framework/Panel.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"

namespace {

std::vector<const ui::Panel*> PanelsSeen() {
    std::vector<const ui::Panel*> seen;
    for (const ui::Panel* panel : ui::UiCanvas::Instance()->UiLowerLayer().GetAllInChildren<ui::Panel>())
        if (panel->object.Active() && engine::OpacityGroup::Opacity(&panel->object) > 0) seen.push_back(panel);
    return seen;
}

// As the table of states has them.
std::string NamesOfPanelsSeen() {
    const std::string_view form = ui::ScreenWatcher::Instance()->IsVertical() ? "Vertical" : "Horizontal";
    std::vector<std::string> names;
    for (const ui::Panel* panel : PanelsSeen()) {
        names.push_back(panel->object.name);
        if (names.back().ends_with(form)) names.back().resize(names.back().size() - form.size());
    }
    return text::Join(names, " ");
}

struct OnAScreenThatTurns : testing::TestWithParam<const char*> {};

// Also back before the panels have come up, and before they know.
TEST_P(OnAScreenThatTurns, ExactlyThePanelsOfTheStateAreThere) {
    TempFolder user;
    const auto screens = hud::Screens(270);
    hud::Player player(user.path, *std::ranges::find(screens, GetParam(), &hud::Screen::name), "en");
    auto turn = [&player] {
        const engine::Vec2 size = engine::Screen::Instance().Size();
        player.stage.window.SetSize(static_cast<int>(size.y), static_cast<int>(size.x));
    };
    for (const hud::State& state : hud::States) {
        SCOPED_TRACE(state.name);
        state.reach(player);
        EXPECT_EQ(NamesOfPanelsSeen(), state.panels);
        for (const float seconds : {0.2f, 0.f, 0.8f}) {
            turn();
            player.hand.Wait(seconds);
        }
        EXPECT_EQ(NamesOfPanelsSeen(), state.panels) << "turned";
    }
}

INSTANTIATE_TEST_SUITE_P(, OnAScreenThatTurns, testing::Values("16-9-upright", "16-9-lying"),
                         [](const auto& test) { return text::Replace(test.param, "-", "_"); });

}  // namespace
