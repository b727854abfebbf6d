/*
 * Follows a reward from the moment it is given to the counters that show it. The first tests drive
 * the flights directly: a total is cut into parts, and each part is reported once it lands on a
 * registered receiver, or at once if there is none. The others open reward overlays and check when
 * a tap or a press beside them takes the reward, and that the callback comes when everything has
 * been handed over.
 */
#include <gtest/gtest.h>

#include "Flights.h"
#include "TempFolder.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/MoneyController.h"
#include "ui/components/rewards/GameHudDropController.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/gifts/ChestRewardGetOverlay.h"
#include "windows/Sample.h"

namespace {

using namespace game::player;
using ui::GameHudDropController;

TEST(Flights, CutARewardIntoParts) {
    const auto parts = &GameHudDropController::GetParts;
    // The first argument is the size of a part and the second the total; what is left over comes
    // last. A total of 0 still gives one part of 0, not an empty list.
    EXPECT_EQ(parts(10, 35), (std::vector{10, 10, 10, 5}));
    EXPECT_EQ(parts(10, 30), (std::vector{10, 10, 10}));
    EXPECT_EQ(parts(10, 0), (std::vector{0}));
}

TEST(Flights, BringEachPartToWhoeverShowsItNow) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    engine::Object& layer = ui::UiCanvas::Instance()->UiUpperLayer();
    std::string landed;
    // Writes each part down as "type:value " in the order of arrival; 7 is the transaction passed
    // to ShowHudDrop below, and has to come back with every part.
    GameHudDropController flights(layer, [&](const DropItem& part, int transactionId) {
        EXPECT_EQ(transactionId, 7);
        landed += std::to_string(part.type) + ":" + std::to_string(part.value) + " ";
    });
    engine::Object &counter = layer.AddChild("Counter"), &ofWindow = layer.AddChild("OfWindow");
    counter.transform.SetPosition({0, 800, 0});
    // Both are registered for the same two kinds, and the one registered last is then destroyed,
    // so the parts have to find their way to the counter that remains.
    for (engine::Object* receiver : {&counter, &ofWindow}) {
        receiver->Add<engine::Rectangle>();
        flights.RegisterMoneyReceiver(1, *receiver);
        flights.RegisterReceiver(DropItem::LIVES_DROP, *receiver);
    }
    Destroy(&ofWindow);
    float widest = 1;
    // Looks at the scale while the parts land, as the jump is over by the end. It holds references
    // to locals and its length of 5 outlasts the waits below, so it is killed before they go out
    // of scope.
    engine::Tween watch = engine::Animate(5, [&](float) { widest = std::max(widest, counter.transform.Scale().x); });

    Drops reward;
    reward.money = {MoneyDropItem(1, 25)};
    reward.boosts = {BoostDropItem(2, 3)};
    reward.infiniteLives = InfiniteLivesDropItem(60);
    flights.ShowHudDrop(reward, {{0, 0, 0}, {-300, 0, 0}}, 7, 10);
    EXPECT_EQ(landed, "2:3 ") << "nobody shows boosts here: they count at once";
    ground.hand.Wait(0.6f);
    ground.hand.Wait(3);
    // 25 keys land as 10, 10 and 5, and 60 minutes as ten parts of 6. The boost came first because
    // it didn't fly.
    EXPECT_EQ(landed, "2:3 1:10 1:10 1:5 4:6 4:6 4:6 4:6 4:6 4:6 4:6 4:6 4:6 4:6 ") << "minutes in about ten";
    EXPECT_EQ(layer.Children().size(), 1u) << "the counter";
    EXPECT_GT(widest, 1.1f) << "it jumps when something lands";
    EXPECT_EQ(counter.transform.Scale().x, 1);
    watch.Kill();
}

// The reward of a zone is the player's before it is seen; the shown keys climb while it is taken.
TEST(RewardOverlay, HandsOverPageByPage) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Player& player = *Player::Instance();
    Flights flights;
    Drops reward;
    reward.money = {MoneyDropItem(1, 80)};
    for (int boost : {1, 2, 3, 4, 8, 10, 11, 17}) reward.boosts.push_back(BoostDropItem(boost, 1));
    reward.infiniteLives = InfiniteLivesDropItem(30);
    // Read before the overlay is opened, since ApplyAnimatedDrop among its arguments already adds
    // the 80 keys to the real count.
    const int keys = player.Money()->GetHardCount();
    int done = 0;
    ui::ShowZoneRewardGetOverlay("Sunny Terrace", reward, player.Drop()->ApplyAnimatedDrop(reward), [&] { ++done; });
    EXPECT_EQ(player.Money()->GetHardCount(), keys + 80);
    EXPECT_EQ(player.Money()->GetFakeHardCount(), keys);
    ground.hand.Wait(3.5f);
    // The second tap comes at once and must not take the next page too. The reward is ten things,
    // one of keys, eight boosters and one of endless lives; two being left means that eight went
    // with this page.
    ground.hand.Tap("ZoneRewardOverlay/Take");
    ground.hand.Tap("ZoneRewardOverlay/Take");
    ground.hand.Wait(0.8f);
    ground.hand.Wait(4);
    EXPECT_EQ(player.Money()->GetFakeHardCount(), keys + 80);
    EXPECT_EQ(done, 0) << "two things are left";
    ground.Hold(false);
    ground.hand.PressAt({5, 5});  // beside it, which was meant for the page before
    ground.hand.Release();
    ground.hand.Wait(3);
    EXPECT_EQ(done, 0);
    ground.hand.Tap("ZoneRewardOverlay/Take");
    ground.hand.Wait(3);
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(engine::Hand::Find("ZoneRewardOverlay"));
}

TEST(RewardOverlay, KeepsWhatAChestHasBroughtUntilItsButtonIsTapped) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Flights flights;
    const Drops reward = Drops::CreateMoneyDrop(50);
    ui::ShowChestRewardGetOverlay(reward, Player::Instance()->Drop()->ApplyAnimatedDrop(reward), true, {}, {});
    ground.hand.Wait(4);
    // Unlike the plain reward overlay, which such a press closes once it is seen, this one has to
    // outlast it for the tap on Take to have a button.
    ground.hand.PressAt({5, 5});  // beside it
    ground.hand.Release();
    ground.hand.Wait(3);
    ground.hand.Tap("ChestRewardGetOverlay/Take");
    ground.hand.Wait(3);
    EXPECT_FALSE(engine::Hand::Find("ChestRewardGetOverlay"));
}

TEST(RewardOverlay, TellsAlsoWhoeverWaitsForTheOneBefore) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Flights flights;
    std::string done;
    // Both are asked for with no wait between them, and one tap on Take has to bring both
    // callbacks, in the order of asking. The name is captured by value because the loop variable
    // changes.
    for (const char* name : {"first ", "second "})
        ui::ShowRewardGetOverlay(Drops::CreateMoneyDrop(50), {}, [&done, name] { done += name; });
    ground.hand.Wait(1);
    ground.hand.Tap("AllGoalCompleteOverlay/Take");
    ground.hand.Wait(3);
    EXPECT_EQ(done, "first second ");
}

// Later tables may bring it.
TEST(RewardOverlay, HandsOverWhatThereIsNoPictureFor) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Flights flights;
    Drops reward;
    reward.money = {MoneyDropItem(9, 50)};
    reward.boosts = {BoostDropItem(99, 1)};
    bool isDone = false;
    ui::ShowRewardGetOverlay(reward, {}, [&] { isDone = true; });
    ground.hand.Wait(1.5f);
    ground.hand.Tap("AllGoalCompleteOverlay/Take");
    ground.hand.Wait(3);
    EXPECT_TRUE(isDone);
}

// Such as the second of two quick ones on what has brought it.
TEST(RewardOverlay, IsntTakenBesideItBeforeItIsSeen) {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Flights flights;
    ui::ShowRewardGetOverlay(Drops::CreateMoneyDrop(50), {}, {});
    // The flag is both the moment and the outcome: the first press comes after 0.15 and must leave
    // the overlay open, the second comes more than 3 later and must close it.
    for (const bool isSeen : {false, true}) {
        ground.hand.Wait(0.15f);
        ground.hand.PressAt({5, 5});
        ground.hand.Release();
        ground.hand.Wait(3);
        EXPECT_EQ(engine::Hand::Find("AllGoalCompleteOverlay") == nullptr, isSeen);
    }
}

}  // namespace
