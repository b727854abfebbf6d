/*
 * Checks lives, money, boosts and prices on a fresh player. Lives and money have two counts: the
 * real one, which is saved and changes at once, and the fake one, which is shown and follows as
 * the animated parts arrive. When no reward or cost is under way any more, the two have to agree,
 * and a difference is logged and removed. Lives also depend on the clock, which the tests move
 * forward and back.
 */
#include <gtest/gtest.h>

#include "LogLines.h"
#include "PlayerRun.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/resources/PriceController.h"

namespace {

using namespace game::player;

struct ResourceTest : testing::Test {
    // The clock jumps in one go and the hub runs after it, so the controllers have to cope with a
    // long gap at once, as after a pause.
    void Wait(int seconds) {
        engine::Clock::Instance().Pass(seconds);
        run.hub.Run(1, 0);
    }
    TempFolder device;
    PlayerRun run{device.path};
    Player& player = run.player;
    LiveController& lives = *player.Lives();
    MoneyController& money = *player.Money();
    LogLines log;
};

// Time that passes while lives are full counts for nothing: the period of 1800 seconds begins only
// when one is lost. UnreserveLife(true) gives the reserved life back, and with false it is lost.
TEST_F(ResourceTest, LivesComeBackOneByOne) {
    Wait(100'000);
    lives.ReserveLife();
    lives.UnreserveLife(true);
    EXPECT_TRUE(lives.IsFull());
    lives.UnreserveLife(false);
    EXPECT_EQ(lives.GetTimeToAutoIncrement(), 1800);
    Wait(1799);
    EXPECT_EQ(lives.Count(), 4);
    Wait(1);
    EXPECT_EQ(lives.Count(), 5);
    EXPECT_EQ(lives.FakeCount(), 5);

    // One life is left. 3700 seconds hold two whole periods, which makes 3, and the other 100
    // already count for the next, so 1700 remain.
    lives.ChangeLiveDatas(-4);
    Wait(2 * 1800 + 100);
    EXPECT_EQ(lives.Count(), 3);
    EXPECT_EQ(lives.GetTimeToAutoIncrement(), 1700) << "what has run of a period isn't lost";
    Wait(3 * 86400);
    EXPECT_EQ(lives.Count(), 5);
    EXPECT_FALSE(lives.HasEnough(6));
}

TEST_F(ResourceTest, NobodyWaitsForAClockThatWasAhead) {
    constexpr int Year = 365 * 86400;
    Wait(Year);
    lives.ChangeLiveDatas(-2);
    // The clock now stands long before the moment when the lives were lost. The wait is cut to one
    // period of 1800 seconds, where the plain difference would be almost a year.
    Wait(600 - Year);
    EXPECT_EQ(lives.GetTimeToAutoIncrement(), 1800);
    Wait(1800);
    EXPECT_EQ(lives.Count(), 4);

    Wait(Year);
    lives.AddInfiniteLives(30);
    Wait(-Year);
    EXPECT_EQ(lives.InfiniteLivesTimeLeft(), 1800) << "they don't last for a year";
}

TEST_F(ResourceTest, LivesMayHaveBeenMoreOnce) {
    player.GetData().lives.count = 8;
    EXPECT_TRUE(lives.IsFull());
    EXPECT_EQ(lives.CountToFull(), 0) << "they are sold by that number";
    // The sum with such a bonus would be below zero. Finalization keeps the maximum at 1 or more,
    // so that a level can still be started.
    player.GetData().lives.bonusLives = -9;
    player.CreateFinalizationProcess()->Execute();
    EXPECT_EQ(lives.MaxCount(), 1) << "whoever loses it gets it back";
}

// The second half hour prolongs the first to 3600 seconds and doesn't report another beginning.
// Lives are filled from 0 to 5 at the start, and losing one meanwhile takes nothing. The end comes
// at exactly 3600 seconds and not one earlier.
TEST_F(ResourceTest, LivesCanBeEndless) {
    int begun = 0, ended = 0;
    auto beginning = lives.OnInfinityLivesStart.Add([&] { ++begun; });
    auto ending = lives.OnInfinityLivesDone.Add([&] { ++ended; });
    lives.ChangeLiveDatas(-5);
    EXPECT_FALSE(player.CanStartLevel());
    lives.AddInfiniteLives(30);
    lives.AddInfiniteLives(30);
    EXPECT_EQ(lives.InfiniteLivesTimeLeft(), 3600);
    lives.UnreserveLife(false);
    EXPECT_EQ(lives.Count(), 5);
    Wait(3599);
    EXPECT_EQ(std::pair(begun, ended), std::pair(1, 0));
    Wait(1);
    EXPECT_EQ(std::pair(begun, ended), std::pair(1, 1));
    EXPECT_EQ(lives.FakeCount(), 5) << "they were filled when it began";
}

// The real count is 205 as soon as the drop is applied, while the parts raise the fake one step by
// step: five times 40 make the first 200. The id ties each part to its reward, and an empty reward
// uses up an id too.
TEST_F(ResourceTest, RewardsAreSavedAtOnceAndShownPartByPart) {
    Drops reward({MoneyDropItem(1, 200), MoneyDropItem(1, 5), BoostDropItem(9, 2), InfiniteLivesDropItem(5)});
    const int id = player.Drop()->ApplyAnimatedDrop(reward);
    EXPECT_EQ(id, 0);
    EXPECT_EQ(money.GetHardCount(), 205);
    EXPECT_EQ(player.Boosts()->GetBoostCount(9), 2);
    EXPECT_EQ(player.Drop()->ApplyAnimatedDrop(Drops()), 1) << "there is nothing to wait for";
    for (int i = 0; i < 5; ++i) player.Drop()->ApplyDropPart(MoneyDropItem(1, 40), id);
    EXPECT_EQ(money.GetFakeHardCount(), 200);
    player.Drop()->ApplyDropPart(BoostDropItem(9, 2), id);
    player.Drop()->ApplyDropPart(InfiniteLivesDropItem(5), id);
    EXPECT_TRUE(log.empty()) << log.Last();
    // This leaves 100 shown. The last part makes it 105, and as nothing else is awaited, the
    // missing 100 is logged and the fake count set to the real 205.
    money.ChangeFakeMoneyData(1, -100);  // an animation that was cut short
    player.Drop()->ApplyDropPart(MoneyDropItem(1, 5), id);
    EXPECT_EQ(log.Last(), "E: MoneyController : TrySyncDatas -> CurrencyID : 1, real-fake delta : 100");
    EXPECT_EQ(money.GetFakeHardCount(), 205);
}

// Real money goes from 50 to 250, 220 and 190 at once. The fake count goes to 20, 220 and 190 and
// may differ until the last reward or cost has arrived, so none of these steps may log an error.
TEST_F(ResourceTest, WhatIsShownWaitsForTheLastThatFlies) {
    money.ChangeMoneyDatas(1, 50);
    Price price;
    price.moneyPriceItems = {MoneyPriceItem(1, 30)};
    const int reward = player.Drop()->ApplyAnimatedDrop(Drops({MoneyDropItem(1, 200)}));
    player.Price()->PayPricePart(MoneyPriceItem(1, 30), player.Price()->PayAnimatedPrice(price));
    EXPECT_EQ(money.GetFakeHardCount(), 20) << "the reward is still in the air";
    const int cost = player.Price()->PayAnimatedPrice(price);
    player.Drop()->ApplyDropPart(MoneyDropItem(1, 200), reward);
    EXPECT_EQ(money.GetFakeHardCount(), 220) << "and so is the next cost";
    player.Price()->PayPricePart(MoneyPriceItem(1, 30), cost);
    EXPECT_EQ(std::pair(money.GetHardCount(), money.GetFakeHardCount()), std::pair(190, 190));
    EXPECT_TRUE(log.empty()) << log.Last();
}

TEST_F(ResourceTest, CostsNeedWhatIsSaved) {
    PriceController& prices = *player.Price();
    money.ChangeMoneyDatas(1, 10);
    Price price;
    price.moneyPriceItems = {MoneyPriceItem(1, 12)};
    price.lives = LivesPriceItem(2);
    int wanted = 0;
    auto bank = prices.OnBankWanted.Add([&] { ++wanted; });
    EXPECT_FALSE(prices.CheckCanPayPrice(price));
    prices.ShowCantPayPrice(price);
    EXPECT_EQ(wanted, 1);
    // Only the real count rises, to 15 against a price of 12, and that is enough: what is shown
    // has no say in whether a price can be paid.
    money.ChangeRealMoneyData(1, 5);
    EXPECT_TRUE(prices.CheckCanPayPrice(price));
    money.ChangeFakeMoneyData(1, 5);
    prices.PayInstantPrice(price);
    EXPECT_EQ(std::pair(money.GetHardCount(), money.GetFakeHardCount()), std::pair(3, 3));
    EXPECT_EQ(std::pair(lives.Count(), lives.FakeCount()), std::pair(3, 3));
    EXPECT_TRUE(money.HasEnough(2, 1000)) << "a currency without an entry";
}

// Finalization adds the 3 of boost 6 to the 1 of boost 17 and leaves none of 6. Taking 9 from
// these 4 stops at 0.
TEST_F(ResourceTest, ShovelsBecomeMauls) {
    player.GetData().boostData.boosts = {{6, 3}, {17, 1}};
    player.CreateFinalizationProcess()->Execute();
    BoostsController& boosts = *player.Boosts();
    EXPECT_EQ(boosts.GetBoostCount(17), 4);
    boosts.ChangeBoostData(17, -9, true);
    EXPECT_EQ(boosts.GetTotalBoostsCount(), 0);
}

}  // namespace
