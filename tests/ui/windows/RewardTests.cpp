#include <gtest/gtest.h>

#include "TempFolder.h"
#include "ui/components/GameHudDropController.h"
#include "ui/framework/UiCanvas.h"
#include "windows/Sample.h"

namespace {

using namespace game::player;
using ui::GameHudDropController;

TEST(Flights, CutARewardIntoParts) {
    const auto parts = &GameHudDropController::GetParts;
    EXPECT_EQ(parts(10, 35), (std::vector{10, 10, 10, 5}));
    EXPECT_EQ(parts(10, 30), (std::vector{10, 10, 10}));
    EXPECT_EQ(parts(10, 0), (std::vector{0}));
}

TEST(Flights, BringEachPartToWhoeverShowsItNow) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    engine::Object& layer = ui::UiCanvas::Instance()->UiUpperLayer();
    std::string landed;
    GameHudDropController flights(layer, [&](const DropItem& part, int transactionId) {
        EXPECT_EQ(transactionId, 7);
        landed += std::to_string(part.type) + ":" + std::to_string(part.value) + " ";
    });
    engine::Object &counter = layer.AddChild("Counter"), &ofWindow = layer.AddChild("OfWindow");
    counter.transform.SetPosition({0, 800, 0});
    for (engine::Object* receiver : {&counter, &ofWindow}) {
        flights.RegisterMoneyReceiver(1, *receiver);
        flights.RegisterReceiver(DropItem::LIVES_DROP, *receiver);
    }
    Destroy(&ofWindow);

    Drops reward;
    reward.money = {MoneyDropItem(1, 25)};
    reward.boosts = {BoostDropItem(2, 3)};
    reward.infiniteLives = InfiniteLivesDropItem(30);
    flights.ShowHudDrop(reward, {{0, 0, 0}, {-300, 0, 0}}, 7, 10);
    EXPECT_EQ(landed, "2:3 ") << "nobody shows boosts here: they count at once";
    ground.hand.Wait(0.6f);
    ground.hand.Wait(3);
    EXPECT_EQ(landed, "2:3 1:10 1:10 1:5 4:10 4:10 4:10 ");
    EXPECT_EQ(layer.Children().size(), 1u) << "the counter";
}

}  // namespace
