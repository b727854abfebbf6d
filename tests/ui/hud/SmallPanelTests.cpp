/*
 * Puts single panels of the map and level on the lower layer of the canvas, changes the player's
 * data or the arguments they're loaded with, and reads back labels, sizes, opacity and positions.
 * Simulated time passes only through the hand's waits, so a test that expects an animation to be
 * over waits first. The last test goes through the whole table of spare panels in both
 * orientations.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "engine/Screen.h"
#include "game/assets/GameAssetsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/LevelController.h"
#include "hud/Spares.h"
#include "ui/components/level/QuitLevelConditionItem.h"
#include "ui/framework/PopUpMessagePanel.h"
#include "ui/framework/UiCanvas.h"
#include "ui/hud/map/ChestPanels.h"
#include "ui/hud/map/LevelStartPanel.h"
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
    // Declared before the ground, which gets its path: members are built from top to bottom and
    // destroyed the other way round, so the folder outlives what uses it.
    TempFolder user;
    windows::Ground ground{user.path, "en"};
};

TEST_F(SmallPanels, TheStartButtonFollowsTheLevelsWhileItIsSeen) {
    auto& panel = Make<ui::LevelStartPanel>("LevelStartPanelVertical");
    game::player::Player& player = *game::player::Player::Instance();
    panel.Load();
    panel.Show();
    const std::string first = TextOf(panel.StartLevelButton());
    player.SetLevel(5, 2);
    EXPECT_NE(TextOf(panel.StartLevelButton()), first);
    EXPECT_EQ(TextOf(panel.StartLevelButton()), std::to_string(player.Levels()->CurrentLevelOrder()));
}

TEST_F(SmallPanels, TheStarChestsBarIsAsFullAsTheChest) {
    auto& chests = *game::player::Player::Instance()->Chests();
    // A reference into the player's own data, so the assignment below changes what the chest
    // counts with.
    int& stars = game::player::Player::Instance()->GetData().chestData.newStarsGet;
    auto& panel = Make<ui::ChestForStarsPanel>("ChestForStarsPanelVertical");
    const engine::Object& bar = *panel.object.Find("Content/Progress/Stars");
    // The filled share of the bar's width, measured anew at each call.
    const auto part = [&] {
        return engine::Rectangle::Of(*bar.Find("Fill"))->Size().x / engine::Rectangle::Of(bar)->Size().x;
    };
    panel.Load();
    panel.AttachListeners();
    panel.Show();
    ground.hand.Wait(2);
    EXPECT_FALSE(bar.Active());
    stars = 40;
    chests.SetTakeChest(game::library::EChestType::stars);
    ground.hand.Wait(1);
    EXPECT_TRUE(bar.Active());
    // The stars collected and those still missing make up the whole. With 40 collected and 60
    // missing, the bar would be filled to 40 / 100 = 0.4.
    EXPECT_NEAR(part(), static_cast<float>(stars) / static_cast<float>(stars + chests.CountStarsForOpenChest()), 0.01f);
}

TEST_F(SmallPanels, AGoalIsCountedDownToATick) {
    auto& goal = Make<ui::QuitLevelConditionItem>("QuitLevelConditionItem");
    // Only exactly 0 gives the tick. A count of -1 is shown as "0", still without a tick.
    for (const auto& [left, text] : {std::pair(3, "3"), {-1, "0"}, {0, "0"}}) {
        goal.Load("icon-check", left);
        EXPECT_EQ(goal.object.Find("Done")->Active(), left == 0) << left;
        EXPECT_EQ(goal.object.Find("Count")->Active(), left != 0) << left;
        EXPECT_EQ(goal.object.Find("Count")->Get<engine::Label>()->Text(), text);
    }
}

TEST_F(SmallPanels, AMessageGoesByItselfAndLeavesThePanelAsItWas) {
    auto& panel = Make<ui::PopUpMessagePanel>("PopUpMessagePanelVertical");
    panel.Load();
    panel.Show();
    ground.hand.Wait(1);
    const engine::Object& view = *panel.object.Find("Message");
    // A copy, taken before the message is moved, to compare with at the end.
    const auto place = view.transform.WorldPosition();
    panel.Show({200, 300, 0}, "Here");
    ground.hand.Wait(1);
    EXPECT_EQ(view.transform.WorldPosition().x, 200);
    EXPECT_GT(view.transform.WorldPosition().y, 300);
    panel.Show("There");
    // The waits add up: one second after it was shown the message is opaque, and after four more
    // it is gone.
    for (const auto& [seconds, opacity] : {std::pair{1.f, 1.f}, {4.f, 0.f}}) {
        ground.hand.Wait(seconds);
        EXPECT_EQ(engine::OpacityGroup::Opacity(&view), opacity);
        EXPECT_EQ(view.transform.WorldPosition().y, place.y);
    }
}

TEST_F(SmallPanels, AreAllOnTheScreenHoweverItIsHeld) {
    for (const bool isUpright : {true, false}) {
        ground.Hold(isUpright);
        for (const hud::Spare& spare : hud::Spares) {
            engine::Object& shown = spare.show(spare.name);
            ground.hand.Wait(1);
            const auto& place = *engine::Rectangle::Of(shown);
            const engine::Vec2 min = place.LocalToScreen(place.Area().Min()),
                               max = place.LocalToScreen(place.Area().Max()),
                               screen = engine::Screen::Instance().Size();
            EXPECT_TRUE(min.x >= 0 && min.y >= 0 && max.x <= screen.x && max.y <= screen.y) << spare.name;
            EXPECT_EQ(engine::OpacityGroup::Opacity(&shown), 1) << spare.name;
            // Taken away before the next one is shown, so that each is looked at alone.
            hud::Remove(shown);
        }
    }
}

}  // namespace
