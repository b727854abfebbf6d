/*
 * Plays through the gift windows, from the slot wheel and the daily card to adverts and reward
 * overlays, and compares what the player owns before and after. A test typically puts the player
 * or the wheel into a known state, opens a window, taps its way through and then reads the
 * player's data. Rewards are credited at the tap while their things still fly, so several tests
 * look at the balance both early and late. Where the draw matters, the engine's random generator
 * is seeded first.
 */
#include <gtest/gtest.h>

#include "Flights.h"
#include "TempFolder.h"
#include "engine/Random.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/gifts/DailyAdsTVController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/DailyController.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/storage/GamePrefsStorage.h"
#include "services/Outside.h"
#include "services/ads/TestAdNetwork.h"
#include "services/purchases/Events.h"
#include "services/purchases/TestStore.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/gifts/AdminDropWindow.h"
#include "ui/windows/gifts/DailyAdsTVWindow.h"
#include "ui/windows/gifts/DailyWindow.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/gifts/SlotWindow.h"
#include "windows/Sample.h"

namespace {

using namespace game::player;

// Members are built in the order of their declaration, and that order matters: ground needs the
// path of user, hand belongs to ground, and flights asks for the canvas as it is built. The
// constructor's body runs after all of them.
struct Gifts : testing::Test {
    Gifts() { engine::OnlineStatus::Instance()->Force(true); }
    ~Gifts() override { engine::OnlineStatus::Instance()->Force({}); }
    int Keys() { return player.Money()->GetHardCount(); }

    TempFolder user;
    windows::Ground ground{user.path, "en"};
    engine::Hand& hand = ground.hand;
    Player& player = *Player::Instance();
    Flights flights;
};

// All of a spin is the player's in the frame of the tap; the reels stop at it.
TEST_F(Gifts, TheWheelStopsWhereItWasDrawnAndGivesItOnce) {
    auto& wheel = game::meta::EventsController::Instance()->RouletteEvent();
    player.SetLevel(20, 3);
    wheel.TryOn(player.Clock().GetTimeStamp());
    // A draw without money is closed unspun, which leaves the free spin available, and the next
    // seed is tried. The first draw with money is spun, and that ends the loop.
    for (int seed = 1; wheel.IsFreeSpinAvailable(); ++seed) {  // until it is keys that come
        engine::random::Seed(static_cast<unsigned>(seed));
        ui::OpenSlotWindow();
        hand.Wait(1);
        auto& root = *static_cast<ui::SlotBaseWindow*>(ui::WindowManager::Instance()->TopWindow());
        // The result is settled before the tap, so it can be read here and compared with what is
        // credited and with where the reel stops.
        const Drops drawn(root.NextSpin().reward);
        if (drawn.money.empty()) {
            hand.Tap("SlotWindow/Close");
            hand.Wait(1);
            continue;
        }
        const int before = Keys();
        hand.Tap("SlotWindow/Spin");
        hand.Wait(0.2f);
        // Only 0.2 seconds have passed and the reels are still turning, yet the keys are already
        // there and the free spin is gone.
        EXPECT_EQ(Keys(), before + drawn.money[0].value);
        EXPECT_FALSE(wheel.IsFreeSpinAvailable());
        // A tap on Close during the spin must not take the window away, as its reel is read below.
        hand.Tap("SlotWindow/Close");  // not now
        hand.WaitUntil([] { return engine::Hand::Find("AllGoalCompleteOverlay") != nullptr; }, 20);
        // The thing in the frame is the one whose y lies within 20 of zero; the others on the
        // strip stand above or below it.
        const ui::DropGroup* middle = nullptr;
        for (const auto* thing : engine::Hand::Find("SlotWindow/Strip1")->GetAllInChildren<ui::DropGroup>())
            if (std::abs(thing->object.transform.Position().y) < 20) middle = thing;
        ASSERT_TRUE(middle);
        EXPECT_EQ(middle->DropItem().value, drawn.money[0].value);
        hand.Wait(2);
        hand.Tap("AllGoalCompleteOverlay/Take");
        hand.Wait(4);
        // The same sum as right after the tap: the flight to the counter must not add the keys
        // again.
        EXPECT_EQ(Keys(), before + drawn.money[0].value);
        EXPECT_TRUE(hand.Read("SlotWindow/Spin").starts_with("$")) << "two reels, which are paid";
    }
}

// The window goes with the map, perhaps in the frame in which it is taken.
TEST_F(Gifts, WhatThePlayerHasAlreadyIsCountedOnceIfALevelBeginsMeanwhile) {
    // Says when the window is closed by itself: not at all, just before the scene's windows are
    // closed, or just after that in the same frame.
    enum Taken { Never, Before, After };
    const Drops gift(std::vector{MoneyDropItem(1, 30), LivesDropItem(1), BoostDropItem(9, 2)});
    for (const Taken taken : {Never, Before, After}) {
        SCOPED_TRACE(taken);
        // Brings the lives down to zero in each round, so that the gift's single life gives a
        // count of exactly 1.
        player.Lives()->ChangeLiveDatas(-player.Lives()->Count());
        const int before = Keys();
        ui::OpenAdminDropWindow("Sorry!", "", gift, player.Drop()->ApplyAnimatedDrop(gift), {});
        hand.Wait(1);
        auto& windows = *ui::WindowManager::Instance();
        // Taken before the scene's windows are closed and used after that, so the window has to
        // outlive CloseWindowsOfScene within the frame.
        ui::Window& twin = static_cast<ui::OrientableWindow*>(windows.TopWindow())->CurrentActiveWindow();
        if (taken == Before) twin.Close();
        windows.CloseWindowsOfScene();
        if (taken == After) twin.Close();
        hand.Wait(4);
        // However the flight was cut short, the displayed counts must arrive at the full gift and
        // nothing may be left in flight.
        EXPECT_EQ(player.Money()->GetFakeHardCount(), before + 30);
        EXPECT_EQ(player.Lives()->FakeCount(), 1);
        EXPECT_FALSE(player.Drop()->IsFlying());
    }
}

// The sample is looked up by its name and opened without a check, so one called AdminDropWindow
// has to be in the list.
TEST_F(Gifts, SevenKindsLieInTheirBox) {
    (*std::ranges::find(windows::All(), "AdminDropWindow", &windows::Sample::name))->open();
    for (const bool isUpright : {true, false}) {
        ground.Hold(isUpright);
        const engine::Object& drops = *engine::Hand::Find("AdminDropWindow/Drops");
        // Corners 0 and 2 are opposite ones, the lowest and the highest in both x and y. Comparing
        // with these two is enough, and a corner exactly on the edge counts as outside.
        const auto box = engine::Rectangle::Of(drops)->WorldCorners();
        const auto things = drops.GetAllInChildren<ui::DropGroup>();
        EXPECT_EQ(things.size(), 7u);
        for (const auto* thing : things)
            for (const engine::Vec2 corner : engine::Rectangle::Of(thing->object)->WorldCorners())
                EXPECT_TRUE(corner.x > box[0].x && corner.x < box[2].x && corner.y > box[0].y && corner.y < box[2].y);
    }
}

using Things = std::map<std::pair<int, int>, int>;  // counts by kind and id

// What is there of all that a spin can bring.
Things ThingsOf(const PlayerData& data) {
    // Dividing the end stamp by 60 brings it to the unit of a drop's value. A stamp that goes from
    // 90 to 1890 goes from 1 to 31, so the difference of two stocks is 30, which can be compared
    // with what the reels show.
    Things stock{{{DropItem::INFINITE_LIVES_DROP, 0}, data.lives.infiniteLivesEndStamp / 60}};
    for (const auto& currency : data.moneyData.currencyCounts)
        stock[{DropItem::CURRENCY_DROP, currency.currencyId}] = currency.count;
    for (const auto& boost : data.boostData.boosts) stock[{DropItem::BOOST_DROP, boost.id}] = boost.count;
    return stock;
}

// Adds up what stands within 20 of the middle on each strip; strips are numbered from 1. The same
// thing on two reels becomes one entry, so 2 and 3 of one boost give 5. The result means something
// only once the reels stand still.
Things ThingsInFrames(size_t reels) {
    Things shown;
    for (size_t reel = 1; reel <= reels; ++reel)
        for (const auto* thing :
             engine::Hand::Find("SlotWindow/Strip" + std::to_string(reel))->GetAllInChildren<ui::DropGroup>())
            if (std::abs(thing->object.transform.Position().y) < 20)
                shown[{thing->DropItem().type, thing->DropItem().id}] += thing->DropItem().value;
    return shown;
}

// The store is silent: the player goes, and its answer comes to the map.
TEST_F(Gifts, APaidSpinDoesntHoldItsPlayer) {
    using services::TestStore;
    auto& wheel = game::meta::EventsController::Instance()->RouletteEvent();
    player.SetLevel(20, 3);
    wheel.TryOn(player.Clock().GetTimeStamp());
    // Uses up the free spin without a window, so that the tap below starts a purchase.
    wheel.PickupBonus(wheel.DrawSpin(false));
    auto& store = dynamic_cast<TestStore&>(*services::Outside::Instance()->store);
    // The store gives no answer of its own; the test sends the successful purchase later, when the
    // window has gone.
    store.answer = TestStore::Answer::None;
    ui::OpenSlotWindow();
    hand.Wait(1);
    // Taken before the tap, so that a reward credited at any later moment shows up as a
    // difference.
    const Things before = ThingsOf(player.GetData());
    hand.Tap("SlotWindow/Spin");
    hand.Wait(1);
    hand.Tap("SlotWindow/Close");
    hand.Wait(1);
    EXPECT_FALSE(engine::Hand::Find("SlotWindow"));
    // The first paid spin's product is named as the one bought, which is how the wheel can tell
    // what the purchase is for.
    const auto product = wheel.GetPaidSpinItems()[0]->BankLibItem()->identificator;
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = product, .storeId = product, .transactionId = "1"}));
    hand.WaitUntil([] { return engine::Hand::Find("AllGoalCompleteOverlay") != nullptr; }, 20);
    // The paid index has moved from 1 to 2, so the purchase has used up the first paid spin
    // although no window was there to turn it.
    EXPECT_EQ(wheel.PaidSpinIndex(), 2);
    EXPECT_NE(ThingsOf(player.GetData()), before);
    hand.Wait(2);
    hand.Tap("AllGoalCompleteOverlay/Take");
    hand.WaitUntil([] { return !engine::Hand::Find("AllGoalCompleteOverlay"); }, 20);
}

// Whatever is drawn, on however many reels: what stands in their frames is together what the player has got. And after
// each frame that is what a killed game finds at its next start: either the spin is still to be had, or its reward.
TEST_F(Gifts, TheFramesShowWhatWasCreditedAndNoEndOfTheGameComesBetween) {
    auto& wheel = game::meta::EventsController::Instance()->RouletteEvent();
    player.SetLevel(20, 3);
    wheel.TryOn(player.Clock().GetTimeStamp());
    // With infinite lives already running, a further reward of that kind lengthens them. The end
    // stamp then grows by the reward alone, and the difference of two stocks is exact.
    player.Drop()->ApplyInstantDrop(Drops(std::vector{InfiniteLivesDropItem(600)}));  // others follow them
    // Reads the player from storage and not from memory, since storage is all that a new start of
    // the game would have.
    const auto kept = [] {
        return FromJson<PlayerData>(*GamePrefsStorage::Instance()->LoadSecure(Player::PLAYER_DATA_FIELD).Data);
    };
    engine::Hand quick{ground.stage, 0.1f};
    constexpr int Spins = 10;
    for (int spin = 0; spin < Spins; ++spin) {
        engine::random::Seed(static_cast<unsigned>(spin + 1));
        if (!wheel.IsReadyToShow()) {  // the fifth reel has ended the run
            // An empty event item lets TryOn begin a new run, so all ten spins can be made.
            player.GetData().roulleteEventItem = {};
            wheel.TryOn(player.Clock().GetTimeStamp());
        }
        ui::OpenSlotWindow();
        quick.Wait(1);
        const auto& root = *static_cast<ui::SlotBaseWindow*>(ui::WindowManager::Instance()->TopWindow());
        const size_t reels = root.NextSpin().reels.size();
        // Both the event's state and the stock come from the same saved data, as the starting
        // point for the checks in each frame.
        const PlayerData before = kept();
        const Things stock = ThingsOf(before);
        // Runs after each drawn frame and compares the save with the one before the spin. The spin
        // counts as used if the free flag or the paid index has changed, and the stock must have
        // changed in exactly those cases. A save with only one of the two would lose the reward or
        // grant the spin twice.
        Subscription ends = ground.stage.frame.onDraw.Add([&] {
            const PlayerData found = kept();
            const RouletteEventItem &was = before.roulleteEventItem, &is = found.roulleteEventItem;
            const bool isUsed =
                is.isFreeSpinAvailable != was.isFreeSpinAvailable || is.paidSpinIndex != was.paidSpinIndex;
            EXPECT_EQ(isUsed, ThingsOf(found) != stock);
        });
        quick.Tap("SlotWindow/Spin");
        quick.WaitUntil([] { return engine::Hand::Find("AllGoalCompleteOverlay") != nullptr; }, 30);
        // The listener refers to locals of this round, so it is ended before they go.
        ends.reset();
        // What was won is the saved stock less the earlier one: 50 keys before and 70 after leave
        // 20. Things that didn't change come to 0 and are erased, because the maps are compared
        // entry by entry and the frames hold no entry for them.
        Things won = ThingsOf(kept());
        for (auto& [thing, count] : stock) won[thing] -= count;
        std::erase_if(won, [](const auto& thing) { return thing.second == 0; });
        EXPECT_EQ(ThingsInFrames(reels), won) << "seed " << spin + 1;
        quick.Wait(2);
        quick.Tap("AllGoalCompleteOverlay/Take");
        quick.WaitUntil([] { return !engine::Hand::Find("AllGoalCompleteOverlay"); }, 30);
        ui::WindowManager::Instance()->CloseAllWindows(true);
        quick.Wait(0.5f);
    }
}

// Each reel stops at the entry that was drawn for it, so no window has to turn a thousand times.
TEST_F(Gifts, AThousandSpinsGiveWhatTheirReelsStopAt) {
    using game::shared::DropData;
    auto& wheel = game::meta::EventsController::Instance()->RouletteEvent();
    for (int seed = 1; seed <= 1000; ++seed) {
        engine::random::Seed(static_cast<unsigned>(seed));
        // Seeds go round in fives: 5 is a free spin, 6 to 9 are paid ones with index 1 to 4. Each
        // of the five cases comes 200 times. On a free spin max keeps the paid index at 1.
        player.GetData().roulleteEventItem.isFreeSpinAvailable = seed % 5 == 0;
        player.GetData().roulleteEventItem.paidSpinIndex = std::max(1, seed % 5);
        const auto spin = wheel.DrawSpin(false);
        std::vector<std::vector<DropData>> stops;
        // Collects the table entry at which each reel stops. The checked at() makes an index
        // outside the table fail at once.
        for (size_t reel = 0; reel < spin.reels.size(); ++reel)
            stops.push_back(
                wheel.TableOf(static_cast<int>(reel))->rewards.at(static_cast<size_t>(spin.reels[reel].index)).drop);
        // Comparing the JSON compares the complete rewards, whatever kinds they hold. The first
        // seed that differs ends the test.
        ASSERT_EQ(ToJson(spin.reward), ToJson(DropData::MergeDropDatas(stops))) << "seed " << seed;
    }
}

// The reels that are left behind don't go on when the screen is turned back.
TEST_F(Gifts, AWheelThatIsTurnedWhileItSpinsIsAtItsEnd) {
    auto& wheel = game::meta::EventsController::Instance()->RouletteEvent();
    player.SetLevel(20, 3);
    wheel.TryOn(player.Clock().GetTimeStamp());
    ui::OpenSlotWindow();
    // Opening the window notes the time in the player's data; one unit is allowed for the clock
    // moving on in between.
    EXPECT_NEAR(static_cast<double>(player.GetData().roulleteEventItem.lastWindowShowTime),
                static_cast<double>(player.Clock().GetTimeStamp()), 1);
    hand.Wait(1);
    hand.Tap("SlotWindow/Spin");
    hand.Wait(1);
    // Turned one second into the spin. The overlay must still come, although the form in which the
    // reels were started is no longer shown.
    ground.Hold(false);
    hand.WaitUntil([] { return engine::Hand::Find("AllGoalCompleteOverlay") != nullptr; });
    hand.Wait(2);
    hand.Tap("AllGoalCompleteOverlay/Take");
    hand.WaitUntil([] { return !engine::Hand::Find("AllGoalCompleteOverlay"); }, 20);
    ground.Hold(true);
    // Counts the ends of a spin reported by the first reel of the upright form during seven
    // seconds after turning back. A reel that took up its old spin again would report one.
    int ends = 0;
    auto& reel = *engine::Hand::Find("SlotWindow/Reel1")->Get<ui::TWInfiniteScrollWithSnap>();
    const Subscription listening = reel.OnSpinDone.Add([&] { ++ends; });
    hand.Wait(7);
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(hand.Read("SlotWindow/Spin").starts_with("$"));
}

TEST_F(Gifts, AWatchedAdvertOpensItsChestAndLeadsBackToTheTelevision) {
    auto& television = *game::meta::DailyAdsTVController::Instance();
    // The panel isn't available from the first moment, so the test waits for it before opening the
    // window.
    hand.WaitUntil([&] { return television.IsPanelAvailable(); }, 20);
    ui::OpenDailyAdsTVWindow();
    hand.Wait(1);
    hand.Tap("DailyAdsTVWindow/Watch");
    hand.WaitUntil([] { return engine::Hand::Find("AllGoalCompleteOverlay") != nullptr; }, 20);
    // The step is marked as taken by the time the overlay appears, before the player taps Take.
    EXPECT_TRUE(television.IsTaken(0));
    hand.Wait(2);
    hand.Tap("AllGoalCompleteOverlay/Take");
    hand.WaitUntil([] { return engine::Hand::Find("DailyAdsTVWindow/1/Complete") != nullptr; }, 20);
    hand.Wait(1);
    // The second step has to wait its turn: the tap shows the timer, and the count of adverts
    // below stays at 1.
    hand.Tap("DailyAdsTVWindow/Watch");  // not yet
    EXPECT_TRUE(engine::Hand::Find("DailyAdsTVWindow/Timer"));
    EXPECT_EQ(game::meta::GameAdsController::Instance()->GetShowsCount(game::shared::EAdsPlace::DailyAdsTV), 1);
}

TEST_F(Gifts, AnAdvertThatEndsWithoutANetworkMakesNobodyWait) {
    auto& television = *game::meta::DailyAdsTVController::Instance();
    // Offline has to come first. A stamp set then leaves adverts available, while the one set
    // online starts a wait that would hide this.
    for (const bool isOnline : {false, true}) {
        engine::OnlineStatus::Instance()->Force(isOnline);
        television.SetLastAdsShowingStamp();
        EXPECT_EQ(television.CheckCanShowAds().canShow, !isOnline);
    }
}

// It belongs to the day before, whose steps are gone.
TEST_F(Gifts, AnAdvertOverMidnightBringsItsReward) {
    auto& television = *game::meta::DailyAdsTVController::Instance();
    hand.WaitUntil([&] { return television.IsPanelAvailable(); }, 20);
    auto reward = television.DrawNext();
    ASSERT_TRUE(reward);
    // Moves the drawn reward back by one day, as if midnight had passed while the advert was
    // running.
    --reward->day;
    const Things before = ThingsOf(player.GetData());
    television.Take(*reward);
    EXPECT_NE(ThingsOf(player.GetData()), before);
    // The reward was credited, but today's first step must remain to be taken.
    EXPECT_FALSE(television.IsTaken(0));
}

// The overlay that offers it makes way until the player has read that.
TEST_F(Gifts, WhyThereIsNoAdvertIsToldInFront) {
    const auto& adverts = *game::meta::GameAdsController::Instance();
    hand.WaitUntil([&] { return adverts.CanShowAds(game::shared::EAdsPlace::MapFinished); }, 20);
    const Drops reward = Drops::CreateMoneyDrop(50);
    ui::ShowZoneRewardGetOverlay("Sunny Terrace", reward, player.Drop()->ApplyAnimatedDrop(reward), {});
    hand.Wait(3);
    // The network goes only after the overlay is open, so its button for more is still offered and
    // the tap meets the missing network.
    engine::OnlineStatus::Instance()->Force(false);
    hand.Tap("ZoneRewardOverlay/TakeMore");
    hand.Wait(1.5f);
    hand.Tap("InternetAlertWindow/Ok");
    hand.Wait(1.5f);
    // Works only if the overlay has come back after the alert was dismissed; it must then close in
    // the usual way.
    hand.Tap("ZoneRewardOverlay/Take");
    hand.WaitUntil([] { return !engine::Hand::Find("ZoneRewardOverlay"); }, 20);
}

// Else an advert would lie over what follows.
TEST_F(Gifts, OfAPlacesTwoButtonsTheFirstTapCounts) {
    constexpr auto Place = game::shared::EAdsPlace::MapFinished;
    const auto& adverts = *game::meta::GameAdsController::Instance();
    const Drops reward = Drops::CreateMoneyDrop(50);
    struct Case {
        const char *first, *second;
        int shownAdverts;
    };
    // The last number is the total of adverts shown so far and not that of the round. Take first
    // adds none, and each round with TakeMore first adds one, which gives 0, 1 and 2.
    for (const auto& [first, second, shownAdverts] :
         {Case{"Take", "TakeMore", 0}, {"TakeMore", "Take", 1}, {"TakeMore", "Take", 2}}) {  // one for each place
        hand.WaitUntil([&] { return adverts.CanShowAds(Place); }, 20);
        ui::ShowZoneRewardGetOverlay("Sunny Terrace", reward, player.Drop()->ApplyAnimatedDrop(reward), {});
        hand.Wait(3);
        // Both taps come without a wait between them, so the second arrives while the overlay is
        // still closing or the advert is starting.
        for (const char* button : {first, second}) hand.Tap(std::string("ZoneRewardOverlay/") + button);
        hand.WaitUntil([] { return !engine::Hand::Find("ZoneRewardOverlay"); }, 20);
        EXPECT_EQ(adverts.GetShowsCount(Place), shownAdverts) << first;
    }
}

// A tap says that the game is seen again. Neither of these can be left otherwise.
TEST_F(Gifts, AnAdvertThatNeverEndsLocksNoGift) {
    using enum game::shared::EAdsPlace;
    auto& outside = *services::Outside::Instance();
    // The network asks showAdvert, which is replaced by a function that does nothing. The advert
    // therefore neither ends nor fails.
    static_cast<services::TestAdNetwork&>(*outside.adNetwork).answer = services::TestAdNetwork::Answer::Ask;
    outside.showAdvert = [](auto) {};
    // Waits until the place may show adverts, opens the window, starts the advert that never ends
    // and then tries to leave by Take. The window has to be gone within the last wait.
    const auto leave = [&](game::shared::EAdsPlace place, core::Action open, const std::string& window) {
        hand.WaitUntil([&] { return game::meta::GameAdsController::Instance()->CanShowAds(place); }, 20);
        open();
        hand.Wait(3);
        hand.Tap(window + "/TakeMore");
        hand.Wait(2);
        // The first tap may serve only to show that the game is seen again; the second is then the
        // one that takes the gift.
        for (int i = 0; i < 2; ++i) hand.Tap(window + "/Take");
        hand.WaitUntil([&] { return !engine::Hand::Find(window); }, 20);
    };
    leave(
        Daily, [] { ui::OpenDailyWindow(); }, "DailyWindow");
    const Drops reward = Drops::CreateMoneyDrop(50);
    leave(
        MapFinished,
        [&] { ui::ShowZoneRewardGetOverlay("Sunny Terrace", reward, player.Drop()->ApplyAnimatedDrop(reward), {}); },
        "ZoneRewardOverlay");
}

// What else the day brings comes all the same.
TEST_F(Gifts, ADayOfALaterVersionLacksOnlyWhatThatOneKnows) {
    auto& table = *game::library::DailyLibrary::Instance();
    // The library's items are copied, changed and loaded back as a whole, as the table is only
    // read through EnumerateItems.
    auto weeks = std::make_shared<std::vector<game::library::DailyLibItem>>();
    for (const auto& week : table.EnumerateItems()) weeks->push_back(*week);
    for (auto& week : *weeks) {
        // The first day gets a drop of the unknown id 9, and another in which boost 99 is unknown
        // and boost 1 is known. The third day is left with nothing but an unknown drop. The window
        // must open with both.
        week.days[0].dayDrop.push_back({._id = 9});
        week.days[0].dayDrop.push_back({._id = 2, .data = {.boost = {{99, 1}, {1, 1}}}});
        week.days[2].dayDrop = {{._id = 9}};
    }
    table.Load(weeks);
    player.Daily()->SetDayFromHud(0);
    const Things before = ThingsOf(player.GetData());
    int closed = 0;
    ui::OpenDailyWindow([&] { ++closed; });
    hand.Wait(2);
    hand.Tap("DailyWindow/Take");
    hand.Wait(4);
    EXPECT_EQ(closed, 1);
    // Expected are the 20 of currency 1 that the day held before the change and the one known
    // boost. Drop 9 and boost 99 must leave no entry, since the maps are compared whole.
    Things after = before;
    after[{DropItem::CURRENCY_DROP, 1}] += 20;
    ++after[{DropItem::BOOST_DROP, 1}];
    EXPECT_EQ(ThingsOf(player.GetData()), after);
}

// The first spins of all bring what the lesson promises; if this version doesn't know it, something else.
TEST_F(Gifts, TheWheelsLessonComesAlsoWithARewardOfALaterVersion) {
    using game::library::EventLibItem, game::library::EventLibrary;
    auto& wheel = game::meta::EventsController::Instance()->RouletteEvent();
    auto events = std::make_shared<std::vector<EventLibItem>>();
    for (const auto& event : EventLibrary::Instance()->EnumerateItems()) events->push_back(*event);
    // Both promised drops are replaced by one of the unknown id 9, so the free and the paid lesson
    // each have nothing to give.
    for (auto& event : *events) event.event.firstSpinDrop = event.event.secondSpinDrop = {{._id = 9}};
    EventLibrary::Instance()->Load(events);
    player.CreateFinalizationProcess()->Execute();  // the wheel takes its row then
    player.SetLevel(20, 3);
    wheel.TryOn(player.Clock().GetTimeStamp());
    for (const bool isFree : {true, false}) {
        player.GetData().roulleteEventItem.isFreeSpinAvailable = isFree;
        // Set again in each round before the window opens, so that the paid spin is also opened as
        // part of the lesson.
        wheel.OpenSlotsFromTutorial = true;
        ui::OpenSlotWindow();
        hand.Wait(1);
        EXPECT_TRUE(engine::Hand::Find("SlotWindow/Spin"));
        const auto& root = *static_cast<ui::SlotBaseWindow*>(ui::WindowManager::Instance()->TopWindow());
        // A reward must have been drawn in place of the unknown one. The window is closed unspun,
        // as only the draw is of interest.
        EXPECT_FALSE(Drops(root.NextSpin().reward).IsEmpty());
        hand.Tap("SlotWindow/Close");
        hand.Wait(1);
    }
}

TEST_F(Gifts, TodaysCardStaysOpenHoweverTheScreenIsHeldByThen) {
    player.Daily()->SetDayFromHud(0);
    ui::OpenDailyWindow();
    hand.Wait(2);
    ui::OpenAlertWindow("Hello", "", "OK", {}, true, false);
    hand.Wait(1);
    // The screen is turned while the alert covers the daily window, so its other form comes into
    // view only when the alert goes. Today's card must be without its padlock there too.
    ground.Hold(false);
    hand.Tap("AlertWindow/Ok");
    hand.Wait(2);
    EXPECT_FALSE(engine::Hand::Find("DailyWindow/1/Padlock"));
    hand.Tap("DailyWindow/Take");
}

// Till its turn comes, none lies over the things on the card.
TEST_F(Gifts, TheDaysThingsAndThoseOfTheAdvertFlyOneAfterTheOther) {
    const auto& adverts = *game::meta::GameAdsController::Instance();
    hand.WaitUntil([&] { return adverts.CanShowAds(game::shared::EAdsPlace::Daily); }, 20);
    // Days are counted from 0, so this is the seventh.
    player.Daily()->SetDayFromHud(6);
    ui::OpenDailyWindow();
    hand.Wait(2);
    hand.Tap("DailyWindow/TakeMore");
    // Counts the flying things that are switched on themselves; those still waiting for their turn
    // exist but are switched off.
    const auto flying = [] {
        const auto things = engine::Hand::Find("DailyWindow")->GetAllInChildren<ui::DailyWindowFlyItem>();
        return std::ranges::count_if(things, [](auto* thing) { return thing->object.ActiveSelf(); });
    };
    hand.WaitUntil([&] { return flying() > 0; }, 20);
    // Looked at as soon as anything flies. Two here would mean that the day's things and the
    // advert's had set off together.
    EXPECT_EQ(flying(), 1);
}

// Also on a screen that is turned while its things fly.
TEST_F(Gifts, TodaysBonusIsTakenOnce) {
    EXPECT_FALSE(player.Daily()->IsFirstOpenWindowExist());
    for (const bool turns : {false, true}) {
        const int before = Keys(), day = player.Daily()->CurrentDayIndex();
        // Puts the player back on the first day in each round, so the same bonus can be taken
        // again after the screen has been turned.
        player.Daily()->SetDayFromHud(0);
        int closed = 0;
        ui::OpenDailyWindow([&] { ++closed; });
        hand.Wait(2);
        EXPECT_TRUE(player.Daily()->IsFirstOpenWindowExist());
        hand.Tap("DailyWindow/Take");
        // The second tap follows without a wait, while the window is still there. The keys must
        // grow by 20 and not by 40.
        hand.Tap("DailyWindow/Take");
        EXPECT_EQ(Keys(), before + 20) << day;
        // Turned while the things are in the air; the balance, the day and the closing callback
        // must come out as in the round without a turn.
        if (turns) ground.Hold(false);
        hand.Wait(3);
        EXPECT_EQ(Keys(), before + 20);
        // The day has moved on from 0 by one step, although Take was tapped twice.
        EXPECT_EQ(player.Daily()->CurrentDayIndex(), 1);
        EXPECT_EQ(closed, 1);
    }
}

}  // namespace
