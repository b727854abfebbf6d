/*
 * Drives the bank window as a player would, by tapping and reading what is on the screen, with the
 * device forced online. The shared fixture opens the window and tells whether it has gone; the
 * tests then vary the tables, the store, the lives or the adverts around it. Purchases and adverts
 * end in a reward overlay, which has to be taken before the shop's cards are checked again.
 */
#include <gmock/gmock.h>

#include "Flights.h"
#include "LogLines.h"
#include "TempFolder.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/shop/BankLibrary.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/DropController.h"
#include "services/Outside.h"
#include "services/purchases/Events.h"
#include "services/purchases/TestStore.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/LivesInfinityEnoughWindow.h"
#include "windows/Sample.h"

namespace {

using engine::Hand;
using game::library::BankLibrary;

// Members are built before the constructor's body and destroyed after the destructor's, so the
// ground is standing both when the online state is forced and when it is released. The order of
// the members matters too: the ground needs the folder's path, and the hand is a reference into
// the ground.
struct Shop : testing::Test {
    Shop() { engine::OnlineStatus::Instance()->Force(true); }
    ~Shop() override { engine::OnlineStatus::Instance()->Force({}); }

    void Open() {
        ui::OpenBankWindow("main_location");
        // Waits for the window to be found, then 1.5 more so that its cards can settle before
        // anything is tapped.
        hand.WaitUntil([] { return Hand::Find("BankWindow") != nullptr; });
        hand.Wait(1.5f);
    }
    // Asks both the scene and the window manager: a window whose object is gone but which still
    // counts as opened has not been left properly.
    bool HasGone() {
        hand.Wait(2);
        return !Hand::Find("BankWindow") && !ui::WindowManager::Instance()->HasOpenedWindows();
    }

    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Hand& hand = ground.hand;
    Flights flights;
};

// While the cards go, the button among them can still be tapped.
TEST_F(Shop, CanBeLeftWhateverIsTappedBesides) {
    // Has to be there before the first tap, as it gathers the log that is searched at the end. The
    // two buttons are tapped in either order, and neither may leave a line about a failed tween
    // target.
    LogLines log;
    Open();
    hand.Tap("BankWindow/Close");
    hand.Tap("BankWindow/More/Button");
    EXPECT_TRUE(HasGone());
    Open();
    hand.Tap("BankWindow/More/Button");
    hand.Wait(0.1f);
    hand.Tap("BankWindow/Close");
    EXPECT_TRUE(HasGone());
    for (const std::string& line : log) EXPECT_THAT(line, testing::Not(testing::HasSubstr("tween target fail")));
}

TEST_F(Shop, LeavesOutWhatOnlyALaterVersionKnows) {
    using game::shared::DropData;
    auto& table = *BankLibrary::Instance();
    // Counted before the table is replaced. Two of these rows are given a drop nobody knows, so
    // the full list has to show two cards fewer.
    const auto before = table.GetItemsByType(game::shared::BankType::Simple).size();
    auto rows = std::make_shared<std::vector<game::library::BankLibItem>>();
    for (const auto& row : table.EnumerateItems()) rows->push_back(*row);
    std::erase_if(*rows, [](auto& row) { return row.type != game::shared::BankType::Simple; });
    // Two rows are spoilt below, so with three at least one good card is left to be shown.
    ASSERT_GE(rows->size(), 3u);
    (*rows)[0].drop.push_back({._id = 9});
    (*rows)[1].drop.push_back({._id = DropData::BOOST, .data = {.boost = {{99, 1}}}});
    table.Load(rows);
    Open();
    hand.Tap("BankWindow/More/Button");
    hand.Wait(2);
    size_t cards = 0;
    for (auto* card : Hand::Find("BankWindow/Full")->GetAllInChildren<ui::BankSingleItem>()) cards += card != nullptr;
    EXPECT_EQ(cards, before - 2);
    hand.Tap("BankWindow/Close");
    EXPECT_TRUE(HasGone());
}

TEST_F(Shop, ShowsWhoHasntPaidYetThatTheDearestPackIsntTheCheapest) {
    Open();
    hand.Tap("BankWindow/More/Button");
    hand.Wait(2);
    std::vector<engine::SpritePtr> packs;
    for (const auto* picture : Hand::Find("BankWindow/Full")->GetAllInChildren<engine::Picture>())
        if (picture->object.name == "Pack") packs.push_back(picture->Sprite());
    // The pictures are gathered in the order of the children and only the two ends are compared;
    // the count makes sure that these are different cards.
    ASSERT_EQ(packs.size(), 4u);
    EXPECT_NE(packs.front(), packs.back());
}

// Whether this is still the shop that sold it, and however the screen is held by then.
TEST_F(Shop, KeepsThePackForNewcomersUntilItHasBeenTaken) {
    using services::TestStore;
    // The store gives no answer, so the purchase is still open when the shop is closed, and the
    // test reports its success itself later on. The cast to a reference throws if another store is
    // in place.
    dynamic_cast<TestStore&>(*services::Outside::Instance()->store).answer = TestStore::Answer::None;
    Open();
    hand.Tap("BankWindow/Newbie/Buy");
    hand.Tap("BankWindow/Close");
    EXPECT_TRUE(HasGone());
    Open();
    ground.Hold(false);
    const auto product = BankLibrary::Instance()->GetItemsByType(game::shared::BankType::Newbie)[0]->identificator;
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = product, .storeId = product, .transactionId = "1"}));
    hand.WaitUntil([] { return Hand::Find("AllGoalCompleteOverlay") != nullptr; }, 20);
    hand.Wait(2);
    // The card outlives the payment: it is still there while the overlay shows the reward, and
    // goes only after Take.
    EXPECT_TRUE(Hand::Find("BankWindow/Newbie"));
    hand.Tap("AllGoalCompleteOverlay/Take");
    hand.WaitUntil([] { return !Hand::Find("AllGoalCompleteOverlay"); }, 20);
    EXPECT_FALSE(Hand::Find("BankWindow/Newbie"));
}

TEST_F(Shop, CountsLivesAsTheyLand) {
    windows::SetLives(3);
    Open();
    game::player::Drops reward;
    reward.lives = game::player::LivesDropItem(2);
    auto& drops = *game::player::Player::Instance()->Drop();
    // The shown count stays at 3 until the part is applied under this same transaction, and then
    // becomes 3 + 2 = 5, which reads as full.
    const int transaction = drops.ApplyAnimatedDrop(reward);
    hand.Wait(0.1f);
    EXPECT_EQ(hand.Read("BankWindow/Lives/Heart"), "3");
    EXPECT_THAT(hand.Read("BankWindow/Lives/Count"), testing::EndsWith("s")) << "until the next one";
    drops.ApplyDropPart(reward.lives, transaction);
    hand.Wait();
    EXPECT_EQ(hand.Read("BankWindow/Lives/Heart"), "5");
    EXPECT_EQ(hand.Read("BankWindow/Lives/Count"), "Full");
}

// The card stays while the next one loads.
TEST_F(Shop, HasAsManyAdvertsAsTheDayAllows) {
    const auto& adverts = *game::meta::GameAdsController::Instance();
    const auto canWatch = [&] { return adverts.CanShowAds(game::shared::EAdsPlace::Bank); };
    hand.WaitUntil(canWatch, 20);
    const int most = adverts.GetMaxShows(game::shared::EAdsPlace::Bank);
    // With a single advert the loop would not come to the case that matters, a card that stays
    // between two of them.
    ASSERT_GT(most, 1);
    Open();
    for (int i = 0; i < most; ++i) {
        // Each round waits again, since the next advert may not be loaded when the last reward has
        // been taken.
        hand.WaitUntil(canWatch, 20);
        hand.Tap("BankWindow/BankAdsItem/Watch");
        hand.WaitUntil([] { return Hand::Find("AllGoalCompleteOverlay") != nullptr; }, 20);
        hand.Wait(2);
        hand.Tap("AllGoalCompleteOverlay/Take");
        hand.WaitUntil([] { return !Hand::Find("AllGoalCompleteOverlay"); }, 20);
    }
    hand.Wait(1);
    EXPECT_FALSE(Hand::Find("BankWindow/BankAdsItem"));
}

TEST_F(Shop, TellsNoTimeOfEndlessLivesThatHaveEnded) {
    windows::SetLives(5, 1);
    ui::OpenLivesInfinityEnoughWindow();
    hand.Wait(1);
    // Moves the end into the past while the window is open, so that the time left would be
    // negative if it were not held at zero.
    game::player::Player::Instance()->GetData().lives.infiniteLivesEndStamp -= 60;
    hand.Wait(0.1f);
    EXPECT_EQ(hand.Read("LivesInfinityEnoughWindow/Time"), "00:00");
}

}  // namespace
