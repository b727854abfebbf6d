/*
 * Plays through offers of adverts in the windows that have them, with a simulated hand, a test
 * network for adverts and an online status that is switched by force. Most tests wait until
 * GameAdsController can show an advert for a place, open a window, tap, and then compare the count
 * of shows or what the player got. The last test is about the shop when its purchasing service has
 * just been replaced. Player, tables and services are reached through singletons, so what a test
 * sets there has to be in place before the window opens.
 */
#include <gtest/gtest.h>

#include "Flights.h"
#include "TempFolder.h"
#include "core/util/TimeUtil.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/BoostsController.h"
#include "game/player/storage/GamePrefsStorage.h"
#include "services/Outside.h"
#include "services/ads/TestAdNetwork.h"
#include "services/purchases/PurchasingService.h"
#include "ui/windows/gifts/DailyWindow.h"
#include "ui/windows/level/OutOfTurnsWindow.h"
#include "ui/windows/level/StartLevelWindow.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/BuyInStore.h"
#include "ui/windows/shop/LivesBuyWindow.h"
#include "windows/Sample.h"

namespace {

using engine::Hand;
using game::player::Player;

struct Adverts : testing::Test {
    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Hand& hand = ground.hand;
    Flights flights;

    // Leaves an advert begun but never answered: the network is told to ask how it should end, and
    // the function that would be asked does nothing. The cast requires the ad network to be the
    // test one.
    static void LetAdvertsHang() {
        auto& outside = *services::Outside::Instance();
        static_cast<services::TestAdNetwork&>(*outside.adNetwork).answer = services::TestAdNetwork::Answer::Ask;
        outside.showAdvert = [](auto) {};
    }
};

// Once a window; whoever stays without a life for it keeps the booster.
TEST_F(Adverts, OneBringsABoosterAndBeginsTheLevelWithIt) {
    Player::Instance()->SetLevel(20, 3);
    // The sum over all kinds, since it doesn't matter to the test which booster the advert brings.
    const auto owned = [] {
        int all = 0;
        for (const auto& boost : Player::Instance()->Boosts()->GetBoosts()) all += boost.count;
        return all;
    };
    const int before = owned();
    std::vector<int> extras;
    std::string begun;
    // The callback only notes what was chosen and starts no level, so the window can be used for
    // several beginnings in one test. An id of 0 stands for no booster.
    ui::OpenStartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[15], 0,
                             [&](bool play, ui::IStartLevelWindow& chosen) {
                                 if (!play) return;
                                 extras.push_back(chosen.ChosenExtraBoost() ? chosen.ChosenExtraBoost()->id : 0);
                                 begun += chosen.BeginsByItself() ? "by itself, " : "by a tap, ";
                             });
    hand.WaitUntil([] { return Hand::Find("StartLevelWindow/Advert") != nullptr; });
    hand.Wait(1);
    hand.Tap("StartLevelWindow/PlayToo");
    hand.Tap("StartLevelWindow/Advert");
    hand.WaitUntil([] { return Hand::Find("AllGoalCompleteOverlay") != nullptr; });
    hand.Wait(2);
    hand.Tap("AllGoalCompleteOverlay/Take");
    // The first beginning comes from a tap and without a booster, the second by itself once the
    // reward has been taken.
    hand.WaitUntil([&] { return extras.size() == 2; });
    EXPECT_EQ(extras[0], 0);
    EXPECT_EQ(owned(), before + 1);
    // The offer must not come back when the window is shown in the other orientation.
    ground.Hold(false);
    EXPECT_FALSE(Hand::Find("StartLevelWindow/Advert"));
    hand.Tap("StartLevelWindow/Play");
    // The booster that was won is still chosen when the player begins once more by hand.
    EXPECT_EQ(extras.back(), extras[1]);
    EXPECT_EQ(begun, "by a tap, by itself, by a tap, ");
}

// The tables promise a whip in both places: it is of no use before a level, nor to one without turns.
TEST_F(Adverts, OneForABoosterThatDoesntFitBringsTurnsOrIsntOffered) {
    using game::library::AdvTargetingLibItem, game::shared::EAdsPlace;
    std::vector<AdvTargetingLibItem> places(2, {.maxViewCount = 9});
    for (auto& place : places) {
        place.id =
            static_cast<int>(place.type = &place == &places[0] ? EAdsPlace::Lvl_Start : EAdsPlace::LevelFailTurns);
        place.drop = {{.id = game::shared::DropData::BOOST, .data = {.boost = {{.boostID = 1, .count = 1}}}}};
    }
    game::library::AdvTargetingLibrary::Instance()->Load(
        std::make_shared<std::vector<AdvTargetingLibItem>>(std::move(places)));
    const auto& adverts = *game::meta::GameAdsController::Instance();
    // Once an advert is ready for the other place, a missing button below can't be put down to
    // adverts that are still loading.
    hand.WaitUntil([&] { return adverts.CanShowAds(EAdsPlace::LevelFailTurns); }, 20);
    ui::OpenStartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[15], 0,
                             [](bool, ui::IStartLevelWindow&) {});
    hand.Wait(1);
    EXPECT_FALSE(Hand::Find("StartLevelWindow/Advert"));
    ui::WindowManager::Instance()->CloseAllWindows(true);

    int turns = 0;
    ui::OutOfTurnsWindow::OutOfTurnsWindowArgs args;
    args.InternalCloseCallback = [&](int count, const auto&) { turns = count; };
    ui::OpenOutOfTurnsWindow(args);
    hand.Wait(1);
    hand.Tap("OutOfTurnsWindow/Watch");
    // The callback gets the number of turns only after the advert, so the test waits for it before
    // it compares.
    hand.WaitUntil([&] { return turns > 0; });
    EXPECT_EQ(turns, 3);
}

// It was meant for the button that stood there till then.
TEST_F(Adverts, ThatComeUnderTheFingerTakeTheNextTap) {
    using game::shared::EAdsPlace;
    Player::Instance()->SetLevel(20, 3);
    // The windows are opened through plain function pointers, which works because none of the
    // lambdas captures anything.
    struct Case {
        void (*open)();
        const char* button;
        EAdsPlace place;
    };
    const auto openLevel = [] {
        ui::OpenStartLevelWindow(game::library::LevelLibrary::Instance()->LevelsByOrder()[15], 0, [](bool, auto&) {});
    };
    for (const Case& offer : {Case{[] { ui::OpenDailyWindow(); }, "DailyWindow/TakeMore", EAdsPlace::Daily},
                              {openLevel, "StartLevelWindow/Advert", EAdsPlace::Lvl_Start}}) {
        // Opened without a network, the window has no advert to offer at first. The button then
        // appears in the open window when the network returns, which is the moment in question.
        engine::OnlineStatus::Instance()->Force(false);
        offer.open();
        hand.Wait(2);
        engine::OnlineStatus::Instance()->Force(true);
        hand.WaitUntil([&] { return Hand::Find(offer.button) != nullptr; }, 20);
        const auto countAfterTap = [&] {
            hand.Tap(offer.button);
            hand.Wait(0.5f);
            return game::meta::GameAdsController::Instance()->GetShowsCount(offer.place);
        };
        // The same tap twice: the first must leave the count at 0, the second brings it to 1.
        EXPECT_EQ(countAfterTap(), 0) << offer.button;
        EXPECT_EQ(countAfterTap(), 1) << offer.button;
        ui::WindowManager::Instance()->CloseAllWindows(true);
    }
}

TEST_F(Adverts, ComeAndGoBelowAWindowWithTheNetwork) {
    const auto isThere = [] { return Hand::Find("Advert/Watch") != nullptr; };
    engine::OnlineStatus& network = *engine::OnlineStatus::Instance();
    // The plus turns each lambda into a function pointer. Without it the two would have different
    // types and couldn't stand in one list.
    for (const auto open : {+[] { ui::OpenLivesBuyWindow(); }, +[] { ui::OpenOutOfTurnsWindow({}); }}) {
        windows::SetLives(1);
        network.Force(false);
        open();
        hand.Wait(1);
        EXPECT_FALSE(isThere());
        network.Force(true);
        hand.WaitUntil(isThere, 20);
        // The window stays open all the while, so the offer has to follow the network both ways.
        network.Force(false);
        hand.Wait(1);
        EXPECT_FALSE(isThere());
        ui::WindowManager::Instance()->CloseAllWindows(true);
    }
}

// Whoever sets the clock a year ahead and back would have none for a year.
TEST_F(Adverts, BetweenLevelsKeepADistanceThatAClockCantStretch) {
    const auto& adverts = *game::meta::GameAdsController::Instance();
    const auto canShow = [&] { return adverts.CanShowAds(game::shared::EAdsPlace::Main); };
    // References into the player's data, so that the time of the last advert can be set directly.
    // The entry for the place must exist, as the result of the search is used unchecked.
    auto& all = Player::Instance()->GetData().adsData.ads;
    int& last = std::ranges::find(all, game::shared::EAdsPlace::Main, &game::player::AdsInfo::place)
                    ->showInterstitialAdLastTimeStamp;
    Player::Instance()->SetLevel(30, 3);
    // Shows that nothing else stands in the way, so the refusal below comes from the time stamp
    // alone.
    hand.WaitUntil(canShow, 20);
    const int now = static_cast<int>(core::TimeUtil::GetTimestamp());
    last = now;
    EXPECT_FALSE(canShow());
    // A last advert that lies in the future can't be true and mustn't hold back the next one.
    // Taken as it is, it would do so for 365 days and the usual distance.
    last = now + 365 * core::TimeUtil::SECONDS_PER_DAY;
    EXPECT_TRUE(canShow());
}

// Without a network none comes after it that could end it.
TEST_F(Adverts, OneThatHangsEndsWhenItsButtonIsPressedAgain) {
    using game::shared::EAdsPlace;
    LetAdvertsHang();
    auto& adverts = *game::meta::GameAdsController::Instance();
    hand.WaitUntil([&] { return adverts.CanShowAds(EAdsPlace::Bank); }, 20);
    const int before = adverts.GetShowsCount(EAdsPlace::Bank);
    ui::OpenBankWindow();
    hand.Wait(2);
    const auto press = [&] {
        hand.Tap("BankWindow/Watch");
        hand.Wait(1);
    };
    press();
    // Cut off only after the advert has begun. The second press then has to end the hanging one,
    // and not be answered with the alert about the missing network.
    engine::OnlineStatus::Instance()->Force(false);
    press();
    EXPECT_FALSE(Hand::Find("InternetAlertWindow"));
    EXPECT_EQ(adverts.GetShowsCount(EAdsPlace::Bank), before) << "it wasn't seen to its end";
}

// By the phone, or by somebody who wants to be rid of it.
TEST_F(Adverts, OneThatIsCutOffCountsAtTheNextStartIfNobodyAskedForIt) {
    using game::shared::EAdsPlace;
    LetAdvertsHang();
    auto& adverts = *game::meta::GameAdsController::Instance();
    Player::Instance()->SetLevel(30, 3);
    for (const bool isAskedFor : {true, false}) {
        const EAdsPlace place = isAskedFor ? EAdsPlace::Daily : EAdsPlace::Main;
        hand.WaitUntil([&] { return adverts.CanShowAds(place); }, 20);
        adverts.ShowAd(place, {}, {});
        // A save in the middle of an advert the player asked for must not count it as seen. For
        // the other kind the test saves nothing itself, so the count has to reach the storage
        // through ShowAd.
        if (isAskedFor) Player::Instance()->SaveData();  // something else has changed
        hand.Wait(1);
        // Read from the storage and not from the living player, as this is all that a next start
        // would find.
        const auto kept = FromJson<game::player::PlayerData>(
            *game::player::GamePrefsStorage::Instance()->LoadSecure(Player::PLAYER_DATA_FIELD).Data);
        const auto& info = *std::ranges::find(kept.adsData.ads, place, &game::player::AdsInfo::place);
        // The flag is compared as a number: 0 shows for the advert that was asked for, 1 for the
        // other.
        EXPECT_EQ(info.showCount, !isAskedFor);
        EXPECT_EQ(info.showInterstitialAdLastTimeStamp > 0, !isAskedFor);
    }
}

TEST_F(Adverts, AShopWithoutAStoreSaysSoAndWakesIt) {
    services::Outside::Instance()->purchasing = std::make_shared<services::GamePurchasingService>();
    ui::OpenBankWindow();
    hand.Wait(1);
    EXPECT_EQ(hand.Read("AlertWindow/Title"), "The shop is closed");
    hand.Tap("AlertWindow/Ok");
    hand.Wait(1);
    // A new service again, so that buying directly meets the same closed shop as opening the
    // window did.
    services::Outside::Instance()->purchasing = std::make_shared<services::GamePurchasingService>();
    // Begins as true, so the check below passes only if the callback has really been called with
    // false.
    bool isBought = true;
    ui::BuyInStore({.item = game::library::BankLibrary::Instance()->GetItem(1)},
                   [&](bool bought) { isBought = bought; });
    hand.Wait(1);
    EXPECT_FALSE(isBought);
    hand.Tap("AlertWindow/Ok");
    hand.Wait(1);
    // No new service this time: after the refusal the same one has to let the window open.
    ui::OpenBankWindow();
    hand.Wait(1);
    EXPECT_TRUE(Hand::Find("BankWindow"));
}

}  // namespace
