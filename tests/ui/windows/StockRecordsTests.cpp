/*
 * Checks that the analytics records of what a player gets or gives add up to what the player
 * really has. The fixture listens to every delivered event, writes down names and states as one
 * line of text and sums the changes of stock; the tests compare that sum with the difference
 * between two snapshots of the player's data. A table of deals covers shops, offers, the wheel,
 * frames, gifts and adverts one after another. Further tests look at the offers of adverts and at
 * a payment that nobody waits for. What was told must be cleared and the first snapshot taken
 * after a window has opened, so that only the deal itself is counted.
 */
#include <gtest/gtest.h>

#include "Flights.h"
#include "TempFolder.h"
#include "engine/Random.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/meta/events/EventsController.h"
#include "game/meta/gifts/DailyAdsTVController.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/MoneyController.h"
#include "offers/Standing.h"
#include "services/analytics/AnalyticsController.h"
#include "services/analytics/Records.h"
#include "services/purchases/Events.h"
#include "ui/windows/gifts/DailyAdsTVWindow.h"
#include "ui/windows/gifts/DailyWindow.h"
#include "ui/windows/gifts/SlotWindow.h"
#include "ui/windows/level/OutOfTurnsWindow.h"
#include "ui/windows/offers/PiggySpecialOfferWindow.h"
#include "ui/windows/offers/SingleSpecialOfferWindow.h"
#include "ui/windows/offers/WithImageBankActionWindow.h"
#include "ui/windows/profile/FramesWindow.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/BoostBuyWindow.h"
#include "ui/windows/shop/LivesBuyWindow.h"
#include "windows/Sample.h"

namespace {

using engine::Hand;
using game::player::Player;
using game::shared::BankType;
using services::StockChange;

// Keys, lives with minutes of endless ones, turns, boosters.
using Stock = std::vector<int>;

// Gives all 13 amounts in a fixed order, so that stocks can be added and compared as plain lists.
// Records and the player's data both go through here, which keeps their places the same.
Stock ListOf(const StockChange& stock) {
    return {stock.hard,     stock.lives,       stock.turns,      stock.coin,  stock.color_bomb,
            stock.catbomb,  stock.whiplash,    stock.maul,       stock.broom, stock.crystallization,
            stock.cats_paw, stock.cancel_turn, stock.rocket_bomb};
}
// The sign is 1 to add and -1 to subtract. The loop runs over the first list, so the other must be
// at least as long; {300, 5} and {250, 5} with -1 give {50, 0}. The first list is a copy, so the
// caller's stays as it was.
Stock Sum(Stock stock, const Stock& other, int sign) {
    for (size_t i = 0; i < stock.size(); ++i) stock[i] += sign * other[i];
    return stock;
}

Stock StockOfPlayer() {
    const auto& data = Player::Instance()->GetData();
    StockChange stock;
    for (const auto& currency : data.moneyData.currencyCounts)
        if (currency.currencyId == 1) stock.hard = currency.count;
    // Takes the end of the endless lives, not the time left, so that waiting between two snapshots
    // changes nothing. The number alone means little, but in a difference an end that moves by
    // 1800 adds 30 minutes.
    stock.lives = data.lives.count + data.lives.infiniteLivesEndStamp / 60;
    // WithBoost hands back the changed stock, so its result has to be assigned for the boosters to
    // add up.
    for (const auto& boost : data.boostData.boosts) stock = stock.WithBoost(boost.id, boost.count);
    return ListOf(stock);
}

// What a record sees of it: the keys, what all boosters are worth, and the lives.
using Seen = std::array<uint32_t, 3>;
Seen SeenBy(const services::GameEventData& record) { return {record.hard, record.boosts_price, record.lives}; }
// Makes a record only to read the stock it carries, so the player's present state is seen in the
// same terms as in the delivered ones. The record is not sent.
Seen SeenNow() { return SeenBy(services::SessionsData("any")); }

// Keeps the account of what analytics delivers during a test. The account starts before the
// constructor's own drop is given, so tests that compare it clear the text and the sum first.
struct StockRecords : testing::Test {
    StockRecords() {
        engine::OnlineStatus::Instance()->Force(true);
        Player& player = *Player::Instance();
        player.SetLevel(20, 3);
        // Endless lives are running before any deal, because StockOfPlayer compares their ends:
        // counted from an old or zero stamp, a gain could look far larger than its minutes.
        player.Drop()->ApplyInstantDrop(game::player::Drops(std::vector{game::player::InfiniteLivesDropItem(600)}));
    }
    ~StockRecords() override { engine::OnlineStatus::Instance()->Force({}); }

    // Sorts one event into the account. Available adverts only add their reward to the offers;
    // records of the meta and payments tables go into the text, except for the opening and closing
    // of windows. Only meta records carry a change of stock, so a payment is named in the text but
    // adds nothing to the sum.
    void Note(const services::EventData& event) {
        const auto* advert = dynamic_cast<const services::AdsData*>(&event);
        if (advert && advert->status == "available") offered.push_back(ListOf(advert->reward));
        const auto* record = dynamic_cast<const services::GameEventData*>(&event);
        if (!record || (record->TableName() != "meta" && record->TableName() != "payments")) return;
        if (event.Name() == std::string("OPEN_WINDOW_META") || event.Name() == std::string("CLOSE_WINDOW_META")) return;
        // The text is empty only before the first record, so clearing it also makes the next
        // record the one whose view of the stock is kept.
        if (told.empty()) seen = SeenBy(*record);
        told += (told.empty() ? "" : ", ") + std::string(event.Name()) + " " + record->type;
        const auto* meta = dynamic_cast<const services::MetaData*>(record);
        if (!meta) return;
        // The space is added even when the state is empty, which is why some of the expected texts
        // end in one.
        told += " " + meta->own.status;
        change = Sum(change, ListOf(meta->own.stock), 1);
    }

    TempFolder user;
    windows::Ground ground{user.path, "en"};
    Hand& hand = ground.hand;
    Flights flights;
    std::vector<Stock> offered;  // what adverts would have brought
    std::string told;
    Seen seen{};  // by the first of them
    // A full list of zeros and not an empty one: Sum goes by the length of its first list, so an
    // empty one would stay empty whatever was added.
    Stock change = ListOf({});
    // Declared last, so that everything Note writes to exists before the first event can come, and
    // is destroyed after the subscription.
    Subscription listening =
        services::AnalyticsController::OnDelivered.Add([this](const auto& event, const auto&) { Note(event); });
};

game::meta::RouletteEventController& Wheel() { return game::meta::EventsController::Instance()->RouletteEvent(); }

// The name is a template argument so that each sample yields a plain function, which fits the
// pointer in Deal. It must match a sample's name exactly, as the result of the search is used
// without a check.
template <services::RecordText name>
void OpenSample() {
    (*std::ranges::find(windows::All(), name.value, &windows::Sample::name))->open();
}

// Takes away just what is there, whatever earlier deals have left, so the count ends at 0.
void LeaveNoKeys() {
    auto& money = *Player::Instance()->Money();
    money.ChangeMoneyDatas(1, -money.GetHardCount());
}

void OpenWheel() {
    Wheel().TryOn(Player::Instance()->Clock().GetTimeStamp());
    ui::OpenSlotWindow();
}

// Puts up a single offer of this kind and runs the stage until it is ready; only then can its
// window be opened. The 250 in the piggy are set for every kind.
template <BankType kind>
void Offer(void (*open)()) {
    offers::Stand({{kind, 0, 0, [](auto& offer) { offer.bowsInPiggy = 250; }}});
    windows::Ground::Instance()->stage.RunUntil(offers::AreReady);
    open();
}

// A jar may have keys of its own beside those that were put into it.
void OpenJar() {
    using game::library::BankLibrary;
    // Works on copies of the rows and loads them before the offer is put up. The jar's own 20 keys
    // come beside the 250 that Offer sets, so a record that told of only one of the two would not
    // match what the player gains.
    auto rows = std::make_shared<std::vector<game::library::BankLibItem>>();
    for (const auto& row : BankLibrary::Instance()->EnumerateItems()) rows->push_back(*row);
    for (auto& row : *rows)
        if (row.type == BankType::Piggy) row.drop = {{._id = 1, .data = {.currency = {{1, 20}}}}};
    BankLibrary::Instance()->Load(rows);
    Offer<BankType::Piggy>([] { ui::OpenPiggySpecialOfferWindow(); });
}

// One way of getting or giving something. The window is opened by a plain function, so lambdas
// here can't capture; the taps follow in order, with a wait after each. The expected text joins
// the records with ", ", each as its name, its type and, for meta records, its state.
struct Deal {
    void (*open)();
    std::vector<const char*> taps;
    const char* told;
    const char* seen;  // the stock "before" the deal, or "after" it, or after the player has only "paid"
};

// The order counts, as one player goes through all of them. The first turn of the wheel is told as
// a spin and the next as a paid one, and a frame bought in one deal is owned in those after it.
const Deal deals[] = {
    {[] { ui::OpenBankWindow("main_location"); },
     {"BankWindow/Newbie/Buy"},
     "MAIN_LOCATION_IN_APP meta, DROP_CHANGED_META market buy",
     "after"},
    {[] {
         // The loop has just given 300 keys, with which this frame could be bought directly, as a
         // later deal does. Without them its button leads to the bank.
         LeaveNoKeys();
         ui::OpenFramesWindow();
     },
     {"FramesWindow/Frames", "FramesPage/2/Buy", "BankWindow/Sets/Buy"},
     "MAIN_LOCATION_IN_APP meta, DROP_CHANGED_META market buy",
     "after"},
    {OpenSample<"BoostBuyBankWindow">,
     {"BoostBuyBankWindow/Bank", "BankWindow/Sets/Buy"},
     "START_LEVEL_IN_APP level, DROP_CHANGED_META market buy",
     "after"},
    {OpenSample<"TurnsBankActionWindow">,
     {"TurnsBankActionWindow/Bank", "BankWindow/Sets/Buy"},
     "FAIL_LEVEL_IN_APP level, DROP_CHANGED_META market buy",
     "after"},
    {[] { ui::OpenFramesWindow(); },
     {"FramesWindow/Frames", "FramesPage/3/Buy"},
     "PROFILE_META profile buy_frame, FRAMES_WINDOW_IN_APP meta, PROFILE_META profile change_frame",
     "before"},
    {[] { ui::OpenFramesWindow(); },
     {"FramesWindow/Frames", "FramesPage/2/Buy"},
     "DROP_CHANGED_META profile buy_frame, PROFILE_META profile change_frame",
     "after"},
    {OpenWheel, {"SlotWindow/Spin"}, "DROP_CHANGED_META roulette spin", "after"},
    {OpenWheel,
     {"SlotWindow/Spin"},
     "SLOTS_WINDOW_IN_APP meta, DROP_CHANGED_META roulette paid_spin, DROP_CHANGED_META roulette paid_spin",
     "before"},
    {[] {
         OpenWheel();  // the tutorial does, and gives one of the spins that cost money
         // The cast is unchecked, so the wheel must be the top window, which it is right after
         // being opened.
         static_cast<ui::SlotBaseWindow*>(ui::WindowManager::Instance()->TopWindow())->isFreeForTutorial = true;
     },
     {"SlotWindow/Spin"},
     "DROP_CHANGED_META roulette spin, DROP_CHANGED_META roulette spin, DROP_CHANGED_META roulette spin",
     "after"},
    {[] { Offer<BankType::WithImage>([] { ui::OpenWithImageBankActionWindowWindow(); }); },
     {"WithImageBankActionWindow/Card1/Buy"},
     "DROP_CHANGED_META sale buy",
     "paid"},
    {OpenJar, {"PiggySpecialOfferWindow/Buy"}, "MAIN_LOCATION_IN_APP meta, DROP_CHANGED_META sale buy", "before"},
    {[] { Offer<BankType::Single>([] { ui::OpenSingleSpecialOfferWindow(); }); },
     {"SingleSpecialOfferWindow/Buy"},
     "MAIN_LOCATION_IN_APP meta, DROP_CHANGED_META sale buy",
     "before"},
    {[] {
         using game::library::BoostLibrary;
         ui::OpenBoostBuyWindow(BoostLibrary::Instance()->GetItem(BoostLibrary::ID_WHIP), "inside_level");
     },
     {"BoostBuyWindow/Buy"},
     "DROP_CHANGED_META boost_buy ",
     "after"},
    {[] {
         Offer<BankType::TurnsAction>([] {
             // The keys go only when the offer is ready and just before the window opens, so that
             // Buy leads on to the offer for turns and not to paying with keys.
             LeaveNoKeys();
             ui::OutOfTurnsWindow::OutOfTurnsWindowArgs args;
             args.InternalCloseCallback = [](int, auto) {};
             ui::OpenOutOfTurnsWindow(args);
         });
     },
     {"OutOfTurnsWindow/Buy", "TurnsBankActionWindow/Buy"},
     "FAIL_LEVEL_IN_APP level, DROP_CHANGED_META sale buy, DROP_CHANGED_META boost_use , DROP_CHANGED_META boost_use ",
     "before"},
    {[] { ui::OpenDailyWindow({}); }, {"DailyWindow/Take"}, "DROP_CHANGED_META daily claim", "after"},
    {OpenSample<"StatueDescriptionWindow free">,
     {"StatueDescriptionWindow/Get"},
     "DROP_CHANGED_META statue gain",
     "before"},
    {[] {
         windows::SetLives(1);
         ui::OpenLivesBuyWindow();
     },
     {"LivesBuyWindow/Advert/Watch"},
     "DROP_CHANGED_META window lifes ads, ADS_WINDOW_META ads window complited",
     "before"},
};

// Whatever the player gets or gives is told, and once.
TEST_F(StockRecords, AddUpToWhatThePlayerHas) {
    for (const Deal& deal : deals) {
        // Windows of the last deal are closed first, and every deal starts with 300 more keys, so
        // what one has spent doesn't stop the next.
        ui::WindowManager::Instance()->CloseAllWindows(true);
        hand.Wait(1);
        Player::Instance()->Money()->ChangeMoneyDatas(1, 300);
        deal.open();
        hand.Wait(2);
        // Cleared after the window has opened and things have settled. The 300 keys, and any that
        // the opener took away, are thus in neither the account nor the difference.
        told.clear();
        change = ListOf({});
        const Stock before = StockOfPlayer();
        const Seen seenBefore = SeenNow();
        for (const char* tap : deal.taps) {
            hand.Tap(tap);
            hand.Wait(1);
        }
        // Long enough for spins and flights to end. Only some deals finish with an overlay, so it
        // is taken if it is there.
        hand.Wait(8);
        if (Hand::Find("AllGoalCompleteOverlay")) {
            hand.Tap("AllGoalCompleteOverlay/Take");
            hand.WaitUntil([] { return !Hand::Find("AllGoalCompleteOverlay"); }, 20);
        }
        EXPECT_EQ(told, deal.told);
        // If the deal has brought the keys from 300 to 250, the records together must say -50. A
        // change told twice, or not at all, breaks this.
        EXPECT_EQ(change, Sum(StockOfPlayer(), before, -1)) << deal.told;
        if (SeenNow() == seenBefore) continue;  // a spin may bring only minutes of endless lives
        // What the first record saw is matched with the stock before the deal, then with the stock
        // after it. Fitting neither means that it was made halfway, when the price had gone but
        // the goods had not come.
        EXPECT_STREQ(seen == seenBefore ? "before" : seen == SeenNow() ? "after" : "paid", deal.seen) << deal.told;
    }
}

TEST_F(StockRecords, OfferTheAdvertOfTheTelevisionWithWhatItBrings) {
    hand.WaitUntil([] { return game::meta::DailyAdsTVController::Instance()->IsPanelAvailable(); }, 20);
    engine::random::Seed(5);  // keys, as records of adverts don't tell of endless lives
    ui::OpenDailyAdsTVWindow();
    hand.Wait(1);
    // Taken once the window is open, since the offer is recorded then, and before the advert is
    // watched. The reward is compared while its overlay is still up, so it is the player's before
    // Take is tapped.
    const Stock before = StockOfPlayer();
    hand.Tap("DailyAdsTVWindow/Watch");
    hand.WaitUntil([] { return Hand::Find("AllGoalCompleteOverlay") != nullptr; }, 20);
    EXPECT_EQ(offered, std::vector<Stock>{Sum(StockOfPlayer(), before, -1)});
}

// At a day's first start the gift is there before any advert.
TEST_F(StockRecords, OfferTheAdvertOfTheDayOnceItHasCome) {
    const auto isThere = [] { return Hand::Find("DailyWindow/TakeMore") != nullptr; };
    // Starting offline keeps the advert away, so the window opens without its button; going online
    // later must bring the button and exactly one offer.
    engine::OnlineStatus::Instance()->Force(false);
    ui::OpenDailyWindow();
    hand.Wait(2);
    EXPECT_FALSE(isThere());
    engine::OnlineStatus::Instance()->Force(true);
    hand.WaitUntil(isThere, 20);
    ground.Hold(false);
    hand.Wait(1);
    EXPECT_TRUE(isThere());
    EXPECT_EQ(offered.size(), 1u);
    ui::WindowManager::Instance()->CloseAllWindows(true);
    ui::OpenDailyWindow();
    hand.Wait(2);
    // A new window tells of the advert again, this time when it opens and not when the advert
    // arrives.
    EXPECT_EQ(offered.size(), 2u) << "it was there before the window";
}

TEST_F(StockRecords, OfferTheAdvertForMoreTurns) {
    const auto& adverts = *game::meta::GameAdsController::Instance();
    // The advert has to be ready before the window opens, so that the one offer comes from the
    // opening itself.
    hand.WaitUntil([&] { return adverts.CanShowAds(game::shared::EAdsPlace::LevelFailTurns); }, 20);
    ui::OpenOutOfTurnsWindow({});
    hand.Wait(1);
    EXPECT_EQ(offered.size(), 1u);
}

TEST_F(StockRecords, TellOfAPaymentThatComesWhenNobodyWaitsForIt) {
    // Gives the records of the fixture's own drop time to arrive before the account is cleared.
    hand.Wait(1);
    told.clear();
    change = ListOf({});
    const Stock before = StockOfPlayer();
    // The success comes with no window open and no Buy tapped, so nothing claims it until TakeLate
    // hands it over. It must then be told like any purchase in the bank, payment first and goods
    // after.
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = "zembrel.pack.1", .storeId = "zembrel.pack.1", .transactionId = "late"}));
    EXPECT_TRUE(game::meta::Purchases::Instance()->TakeLate());
    hand.Wait(1);
    EXPECT_EQ(told, "MAIN_LOCATION_IN_APP meta, DROP_CHANGED_META market buy");
    EXPECT_EQ(change, Sum(StockOfPlayer(), before, -1));
}

}  // namespace
