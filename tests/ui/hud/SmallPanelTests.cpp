#include <gtest/gtest.h>

#include "TempFolder.h"
#include "game/assets/GameAssetsController.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "ui/components/level/QuitLevelConditionItem.h"
#include "ui/framework/UiCanvas.h"
#include "ui/hud/level/LevelBottomPanel.h"
#include "ui/hud/map/LevelStartPanel.h"
#include "ui/hud/map/OrientationPanel.h"
#include "windows/Sample.h"

namespace {

struct SmallPanels : testing::Test {
    template <class T>
    T& Make(const std::string& name) {
        auto& layer = ui::UiCanvas::Instance()->UiLowerLayer();
        return *game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject<T>(name, &layer);
    }
    static std::string TextOf(const engine::Component& part) {
        return part.object.GetAllInChildren<engine::Label>().at(0)->Text();
    }
    TempFolder user;
    windows::Ground ground{user.path, "en"};
};

TEST_F(SmallPanels, TheStartButtonFollowsTheLevelsWhileItIsSeen) {
    auto& panel = Make<ui::LevelStartPanel>("LevelStartPanel");
    game::player::Player& player = *game::player::Player::Instance();
    panel.Load();
    panel.Show();
    const std::string first = TextOf(panel.StartLevelButton());
    player.SetLevel(5, 2);
    player.Levels()->OnCurrentLevelChanged();
    EXPECT_NE(TextOf(panel.StartLevelButton()), first);
    EXPECT_EQ(TextOf(panel.StartLevelButton()), std::to_string(player.Levels()->CurrentLevelOrder()));
}

TEST_F(SmallPanels, AGoalIsCountedDownToATick) {
    auto& goal = Make<ui::QuitLevelConditionItem>("QuitLevelConditionItem");
    for (const auto& [left, text] : {std::pair(3, "3"), {-1, "0"}, {0, "0"}}) {
        goal.Load("icon-check", left);
        EXPECT_EQ(goal.object.Find("Done")->Active(), left == 0) << left;
        EXPECT_EQ(goal.object.Find("Count")->Active(), left != 0) << left;
        EXPECT_EQ(goal.object.Find("Count")->Get<engine::Label>()->Text(), text);
    }
}

TEST_F(SmallPanels, ComeIntoView) {
    ui::Panel* const panels[] = {&Make<ui::LevelBottomPanel>("LevelBottomPanel"),
                                 &Make<ui::OrientationPanel>("OrientationPanel")};
    for (ui::Panel* panel : panels) {
        panel->Load();
        panel->Show();
        ground.hand.Wait(1);
        EXPECT_EQ(panel->State(), ui::PanelState::Shown) << panel->object.name;
    }
}

}  // namespace
