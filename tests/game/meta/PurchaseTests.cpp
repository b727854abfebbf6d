/*
 * Checks that a paid purchase reaches the player once, whatever is killed, full, slow or signed
 * out in between, and that the store gets its confirmation only after the goods are kept. A Start
 * is one run of the game on a folder that holds both the store's books and the player's document,
 * so several on the same folder act as successive starts. Payments come either through the test
 * store, answering as it is told, or as success events raised by hand. Those that no open purchase
 * is waiting for are handed over by TakeLate.
 */
#include "game/meta/purchases/Purchases.h"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>
#include <thread>

#include "LogLines.h"
#include "engine/device/OnlineStatus.h"
#include "game/player/PlayerRun.h"
#include "game/player/RecordedPlayer.h"
#include "game/player/TestDialogs.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/sync/SyncManager.h"
#include "game/server/ScriptedServer.h"
#include "services/Outside.h"
#include "services/analytics/AppsFlyerAnalyticsService.h"
#include "services/analytics/Records.h"
#include "services/analytics/providers/ProviderRecorder.h"
#include "services/purchases/PurchasingService.h"
#include "services/purchases/TestStore.h"

namespace {

using namespace game::meta;
using services::TestStore;
using enum TestStore::Answer;

// The amounts tell the items apart in a sum: item 1 brings 100 and item 2 brings 5. Item 2 has no
// price and the store doesn't know it, and the drop of item 3 is of a kind that this game can't
// read.
constexpr const char* PurchaseTables = R"({"bank":[
    {"id":1,"type":1,"identificator":"keys","usdPrice":0.99,"drop":[{"id":1,"data":{"currency":[{"currencyID":1,"count":100}]}}]},
    {"id":2,"type":1,"identificator":"unknown","drop":[{"id":1,"data":{"currency":[{"currencyID":1,"count":5}]}}]},
    {"id":3,"type":1,"identificator":"later","usdPrice":0.99,"drop":[{"_id":9}]}]})";

// A start of the game on that device, up to the moment when the player is on the map.
struct Start {
    // The store has to be in place before the run is built, because InitPurchasing is called
    // during the run's setup. That is why run is an optional filled in the body. The hub's three
    // turns let the store answer before a test goes on.
    Start(const std::filesystem::path& device, TestStore::Answer answer)
        : store(std::make_shared<TestStore>(device / "store.json", answer)) {
        outside.store = store;
        run.emplace(
            device / "user", PurchaseTables, [](auto&) { services::InitPurchasing(); },
            [] {
                game::player::Areas areas;
                areas.push_back(std::make_unique<Purchases>());
                return areas;
            });
        run->hub.Run(3);
    }
    // Gives up the service before the members go; outside itself is declared first and so would be
    // the last of them to be destroyed.
    ~Start() { outside.purchasing.reset(); }

    Purchases& Shop() { return *Purchases::Instance(); }
    int Keys() { return run->player.Money()->GetHardCount(); }
    Sale Offer(int id) { return {.item = game::library::BankLibrary::Instance()->GetItem(id)}; }
    // The callback adds to ends only when the purchase is over. With an answer of None it is still
    // open when this returns, and ends is unchanged.
    void Buy(int id = 1) {
        Shop().Buy(Offer(id), [this](SaleEnd end, int) { ends.push_back(end); });
        run->hub.Run(3);
    }
    // Also true for empty books, so tests that rely on it check as well that something was bought.
    bool IsAllConfirmed() {
        return std::ranges::all_of(store->Books(), [](auto& entry) { return entry.isConfirmed; });
    }
    // Gives up after 500 rounds of 10 milliseconds, about five seconds, without failing. The
    // caller has to check IsAllConfirmed itself.
    void WaitForStore() {  // the disk takes its time
        for (int i = 0; i < 500 && !IsAllConfirmed(); ++i) {
            run->hub.Run(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
    }

    services::Outside outside;
    std::shared_ptr<TestStore> store;
    std::optional<PlayerRun> run;
    std::vector<SaleEnd> ends;
};

// The kill function runs in a child process. It is a plain function pointer, so the lambdas can't
// capture anything and get the start as their argument.
struct Killing {
    const char* when;
    TestStore::Answer answer;
    void (*kill)(Start& start);
    int keys;     // that the player has in the end
    bool isLate;  // handed over on the map
};

// The cases follow a payment through its stages. Before it there is nothing to hand over; once it
// is in the books but not in the document, the next start hands it over late; once it is in the
// document, the goods are simply there, whether the store knows or not.
const Killing killings[] = {
    {"while the store asks", None, [](Start& start) { start.Buy(); }, 0, false},
    {"paid, but not yet in the document", PayAndKill, [](Start& start) { start.Buy(); }, 100, true},
    {"stored, the store not told yet", Pay,
     [](Start& start) { start.Shop().Buy(start.Offer(1), [](SaleEnd, int) { std::raise(SIGKILL); }); }, 100, false},
    {"confirmed", Pay,
     [](Start& start) {
         // Without the wait the child could die before the confirmation is in the books, and this
         // would be the case above once more.
         start.Buy();
         start.WaitForStore();
     },
     100, false},
};

TEST(Purchases, AKilledGameLosesNoneAndDoublesNone) {
    for (const Killing& killing : killings) {
        SCOPED_TRACE(killing.when);
        const TempFolder device;
        // The statement runs in a child of its own, so only the files in the folder are left of
        // it. SIGKILL runs no destructors, which means nothing can be saved on the way out. The
        // one at the end is for the cases that didn't kill themselves.
        EXPECT_EXIT(
            {
                Start start(device.path, killing.answer);
                killing.kill(start);
                start.run->hub.Run(5);
                std::raise(SIGKILL);
            },
            testing::KilledBySignal(SIGKILL), "");
        // The first start may hand over what was missing. The second shows that this was stored
        // and confirmed, since it finds nothing late and the same number of keys.
        for (int again = 0; again < 2; ++again) {
            Start next(device.path, Pay);
            EXPECT_EQ(next.Shop().TakeLate().has_value(), killing.isLate && again == 0);
            EXPECT_FALSE(next.Shop().TakeLate());
            next.WaitForStore();
            EXPECT_TRUE(next.IsAllConfirmed());
            EXPECT_EQ(next.Keys(), killing.keys);
            // One booking for each 100 keys: 100 / 100 is 1, and 0 / 100 is 0 where nothing was
            // paid.
            EXPECT_EQ(next.run->player.GetData().billing.count, killing.keys / 100);
        }
    }
}

// Goes through the ways in which a purchase can end without goods, on a single start, and then
// buys successfully to show that none of them blocks the next one.
TEST(Purchases, AlwaysAnswer) {
    const TempFolder device;
    Start start(device.path, Cancel);
    start.Buy();
    start.store->answer = Decline;
    start.Buy();
    start.Buy(2);
    EXPECT_EQ(start.Shop().PriceOf(*start.Offer(1).item), "$0.99");
    EXPECT_EQ(start.Shop().PriceOf(*start.Offer(2).item), "unavailable");
    // Sets up a new service that hasn't heard from the store, so even a known product has no price
    // until the hub has run.
    services::InitPurchasing();
    EXPECT_EQ(start.Shop().PriceOf(*start.Offer(1).item), "unavailable") << "the store hasn't answered yet";
    start.run->hub.Run(3);
    start.store->answer = None;
    start.Buy();
    start.Buy();  // the first one is still under way
    // The second purchase was refused at once while the first was still waiting, so its Canceled
    // stands before the NoAnswer that the first gets during these turns.
    start.run->hub.Run(600);
    using enum SaleEnd;
    EXPECT_THAT(start.ends, testing::ElementsAre(Canceled, Failed, Failed, Canceled, NoAnswer));
    EXPECT_EQ(start.Keys(), 0);
    start.store->answer = Pay;
    start.Buy();
    EXPECT_EQ(start.ends.back(), Bought);
    EXPECT_EQ(start.Keys(), 100);
}

// Two purchases of the same product have different transactions. Each has its own entry in the
// books, and confirming one must not stand for the other.
TEST(Purchases, OfOneRunAreAllConfirmed) {
    const TempFolder device;
    Start start(device.path, Pay);
    for (int i = 0; i < 2; ++i) start.Buy();
    start.WaitForStore();
    EXPECT_EQ(start.store->Books().size(), 2u);
    EXPECT_TRUE(start.IsAllConfirmed());
}

// Whatever else the store tells meanwhile is kept for the map, or isn't a purchase at all.
TEST(Purchases, OnlyTheirOwnPaymentEndsThemAndOnce) {
    const LogLines log;
    const TempFolder device;
    Start start(device.path, None);
    // Raises the store's event directly, so there is no entry in the books and the test chooses
    // product and transaction itself.
    const auto report = [](const char* product, const char* transaction) {
        services::IAP::Events::Instance().OnSuccess_Purchase(
            services::OrvexSuccessPurchase({.id = product, .storeId = product, .transactionId = transaction}));
    };
    start.Buy();
    // Neither ends the open purchase of keys: the first is another product, and the second has no
    // transaction.
    report("unknown", "1");
    report("keys", "");
    EXPECT_TRUE(start.ends.empty());
    // Transaction 2 ends the purchase, its repetition counts for nothing, and 3 is a payment of
    // its own that is kept for later.
    for (const char* transaction : {"2", "2", "3"}) report("keys", transaction);
    EXPECT_THAT(start.ends, testing::ElementsAre(SaleEnd::Bought));
    EXPECT_EQ(start.Keys(), 100);
    while (start.Shop().TakeLate()) continue;
    // 100 were bought in the window, and TakeLate added 100 for transaction 3 and 5 for the
    // unknown product. The empty and the repeated transaction added nothing.
    EXPECT_EQ(start.Keys(), 205);
    EXPECT_THAT(log, testing::Contains("W: TRYING TO RESTORE PENDING PURCHASE 1"));
}

// The store was silent for so long that the window waits no more, but is still open.
TEST(Purchases, TakeWhatIsPaidAlreadyAndAskTheStoreForNothing) {
    const TempFolder device;
    Start start(device.path, Pay);
    // The payment arrives before anybody has pressed Buy. The purchase then uses it up, so the
    // books stay empty and nothing is left for TakeLate.
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = "keys", .storeId = "keys", .transactionId = "1"}));
    start.Buy();
    EXPECT_THAT(start.ends, testing::ElementsAre(SaleEnd::Bought));
    EXPECT_TRUE(start.store->Books().empty());
    EXPECT_FALSE(start.Shop().TakeLate());
    EXPECT_EQ(start.Keys(), 100);
}

// Kinds such as the wheel's spins draw their goods.
TEST(Purchases, ALateOneShowsWhatItHasBrought) {
    int draws = 0;
    const TempFolder device;
    Start start(device.path, None);
    // The amount grows with each draw. If one were drawn to give and another to show, the player
    // would have 1 and see 2; with a single draw both are 1.
    start.Shop().Tell(start.Offer(1).item->type,
                      {.reward = [&](auto&) { return game::player::Drops::CreateMoneyDrop(++draws); }});
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = "keys", .storeId = "keys", .transactionId = "1"}));
    const auto late = start.Shop().TakeLate();
    ASSERT_TRUE(late);
    EXPECT_EQ(late->reward.GetMoneyDropByCurrencyId(1).value, start.Keys());
}

// The goods come at once; the store hears of it when they are stored, so that the next start may ask again.
TEST(Purchases, AFullDiskTakesNothingBack) {
    const TempFolder device;
    const auto place = device.path / "user/settings", away = device.path / "away";
    {
        Start start(device.path, Pay);
        // With its folder gone the document can't be stored, while the goods are already in the
        // player's memory.
        std::filesystem::rename(place, away);
        start.Buy();
        EXPECT_EQ(start.Keys(), 100);
        EXPECT_FALSE(start.IsAllConfirmed());
        // The run ends while the folder is still away. Whatever it made in that place is removed,
        // and the old document returns, which knows nothing of the purchase.
        start.run.reset();
        std::filesystem::remove_all(place);
        std::filesystem::rename(away, place);
    }
    Start next(device.path, Pay);
    EXPECT_TRUE(next.Shop().TakeLate());
    EXPECT_EQ(next.Keys(), 100);
    next.WaitForStore();
    EXPECT_TRUE(next.IsAllConfirmed());

    // A directory of this name makes it impossible to write a file there, so the store can't note
    // the payment. The purchase fails and the player keeps the 100 from before without getting
    // more.
    std::filesystem::create_directory(device.path / "store.json.new");  // no room for the books
    next.Buy();
    EXPECT_EQ(next.ends.back(), SaleEnd::Failed);
    EXPECT_EQ(next.Keys(), 100);
}

// Until then a power cut may take them.
TEST(Purchases, AreConfirmedOnceTheyAreOnTheDiskForGood) {
    const TempFolder device;
    // A directory stands where the new document would be written, so storing fails although the
    // settings folder itself is there.
    const auto inTheWay = device.path / "user/settings/PlayerData.txt.new";
    std::filesystem::create_directories(inTheWay);
    Start start(device.path, Pay);
    start.Buy();
    EXPECT_EQ(start.Keys(), 100);
    EXPECT_FALSE(start.IsAllConfirmed());
    std::filesystem::remove(inTheWay);
    // The second purchase stores the document that already has the goods of the first, so from
    // then on both entries can be confirmed.
    start.Buy();
    start.WaitForStore();
    EXPECT_TRUE(start.IsAllConfirmed());
}

// The disk has room for short texts alone: the store's books, and none of a game.
struct FullDisk {
    // Only the soft limit is lowered, to 1000 bytes. The hard one stays as it was, so that the
    // destructor may raise the soft one again.
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &normal);
        const rlimit small{1000, normal.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
    }
    // The limit goes back before the handler does. The other way round, a write in between that is
    // too long would end the process.
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &normal);
        std::signal(SIGXFSZ, handler);
    }
    // A write beyond the limit raises SIGXFSZ, which ends a process by default. Ignored, it lets
    // the write fail with an error instead. As a member initializer this runs before the
    // constructor's body sets the limit.
    void (*const handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
    rlimit normal{};
};

// What lies there is still the document of whoever has signed out.
TEST(Purchases, OfAGuestWhoseGameFindsNoRoomComeAgain) {
    const TempFolder device;
    // Two short runs: the first goes from the guest to ada and the second back to the guest. Each
    // is over at the end of its statement.
    for (const char* next : {"ada", ""}) Start(device.path, None).run->player.ChangeHands(next);
    {
        // Declared before start and so destroyed after it, which keeps the limit in force while
        // the run ends too.
        const FullDisk disk;
        Start start(device.path, Pay);
        start.Buy();
        start.run->hub.Run(5);
        EXPECT_EQ(start.Keys(), 100);
    }
    Start next(device.path, Pay);
    EXPECT_TRUE(next.Shop().TakeLate());
    EXPECT_EQ(next.Keys(), 100);
    next.WaitForStore();
    EXPECT_TRUE(next.IsAllConfirmed());
}

TEST(Purchases, AreToldToTheAttribution) {
    const TempFolder device;
    Start start(device.path, Pay);
    start.run->player.Settings().SetMobileId("phone");
    const game::player::RecordedPlayer player(start.run->player);
    services::ProviderRecorder providers;
    services::AnalyticsController analytics;
    analytics.AddService(std::make_unique<services::AppsFlyerAnalyticsService>(providers, nullptr));
    Sale sale = start.Offer(1);
    // Offer fills in the item alone, so the place of the sale is set by hand for the line that the
    // attribution gets.
    sale.place = services::GamePlaceTag::MainLocation;
    start.Shop().Buy(sale, [](SaleEnd, int) {});
    start.run->hub.Run(3);
    EXPECT_EQ(providers.calls.back(), "attribution: purchase 0.99 USD af_content_type=meta af_content_id=1");
}

TEST(Purchases, ComeOnceWhateverFailsBesideThem) {
    const TempFolder device;
    Start start(device.path, Pay);
    // Thrown both from the note for this kind and from a listener of OnSold. Neither may turn a
    // paid purchase into a failed one or leave it to be handed over a second time.
    const auto fail = [](auto&&...) { throw std::runtime_error("no room"); };
    start.Shop().Tell(start.Offer(1).item->type, {.note = fail});
    const Subscription sold = start.Shop().OnSold.Add(fail);
    start.Buy();
    EXPECT_THAT(start.ends, testing::ElementsAre(SaleEnd::Bought));
    EXPECT_FALSE(start.Shop().TakeLate());
    EXPECT_EQ(start.Keys(), 100);
}

TEST(Purchases, NobodyPaysForWhatTheTablesLack) {
    const TempFolder device;
    Start start(device.path, Pay);
    // The check is made before the store is asked: isThere says no, the purchase fails, and the
    // books have no entry although this store would have let the player pay.
    start.Shop().Tell(game::shared::BankType{1}, {.note = [](auto&, bool) {}, .isThere = [](auto&) { return false; }});
    start.Buy();
    EXPECT_THAT(start.ends, testing::ElementsAre(SaleEnd::Failed));
    EXPECT_TRUE(start.store->Books().empty());
}

// Its tables may come to this one.
TEST(Purchases, WhatALaterVersionSellsHoldsNothingBack) {
    const TempFolder device;
    Start start(device.path, Pay);
    start.Buy(3);
    EXPECT_THAT(start.ends, testing::ElementsAre(SaleEnd::Failed));
    // The payment that can't be handed over arrives first. TakeLate has to pass over it to reach
    // the keys, and then it has nothing more to offer.
    for (const char* product : {"later", "keys"})
        services::IAP::Events::Instance().OnSuccess_Purchase(
            services::OrvexSuccessPurchase({.id = product, .storeId = product, .transactionId = product}));
    EXPECT_TRUE(start.Shop().TakeLate());
    EXPECT_FALSE(start.Shop().TakeLate());
    EXPECT_EQ(start.Keys(), 100);
    start.run->hub.Run(5);
    // The payment is neither confirmed nor dropped but stays pending with the service.
    EXPECT_EQ(services::Outside::Instance()->purchasing->PendingProducts.front().Id, "later");
}

// The copy of the game that the player goes on with may lack the goods, but it has the booking.
TEST(Purchases, AreBookedOnceInWhicheverCopyOfTheGame) {
    const TempFolder device;
    Start start(device.path, None);
    auto& data = start.run->player.GetData();
    // The transaction is booked while the goods are missing, so the booking alone must not keep
    // TakeLate from giving them. It only prevents a second entry, and count stays 1.
    data.billing.AddItem({.timestamp = 5, .bankId = 1, .price = 0.99, .transaction = "1"});
    services::IAP::Events::Instance().OnSuccess_Purchase(
        services::OrvexSuccessPurchase({.id = "keys", .storeId = "keys", .transactionId = "1"}));
    EXPECT_TRUE(start.Shop().TakeLate());
    EXPECT_EQ(start.Keys(), 100);
    EXPECT_EQ(data.billing.count, 1);
}

// A game that is killed before has to tell the server again.
TEST(Purchases, AreConfirmedOnceTheGamesServerHasHeardOfThem) {
    struct SlowServer final : services::PurchasingService {
        void LogPurchase(const std::string&, const std::string&, const std::string&, bool,
                         core::Action onDone) override {
            // Keeps the server's answer back until the test gives it. It is set only once a
            // purchase has been logged, so the call further down has to come after Buy.
            answer = std::move(onDone);
        }
        core::Action answer;
    };
    const TempFolder device;
    Start start(device.path, Pay);
    const auto service = std::make_shared<SlowServer>();
    // Takes the place of the service that Start has set up. It knows no products yet, so it is
    // initialized with the keys and gets a few turns before the purchase.
    start.outside.purchasing = service;
    service->Initialize({services::BillingProduct::Builder().WithId("keys")});
    start.run->hub.Run(3);
    start.Buy();
    // About 300 milliseconds, in which the document has time to reach the disk. What is still
    // missing for the confirmation is the answer held back above.
    for (int i = 0; i < 30; ++i) {
        start.run->hub.Run(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_EQ(start.Keys(), 100);
    EXPECT_FALSE(start.IsAllConfirmed());
    service->answer();
    start.WaitForStore();
    EXPECT_TRUE(start.IsAllConfirmed());
}

// The store tells of them until it is told itself, and somebody may sign out before.
TEST(Purchases, OfAnAccountArentTheGuestsToo) {
    const TempFolder device;
    // Always the same transaction, as a store repeats a payment that wasn't confirmed.
    const auto report = [] {
        services::IAP::Events::Instance().OnSuccess_Purchase(
            services::OrvexSuccessPurchase({.id = "keys", .storeId = "keys", .transactionId = "1"}));
    };
    Start(device.path, None).run->player.ChangeHands("ada");
    {
        Start ada(device.path, None);
        report();
        EXPECT_TRUE(ada.Shop().TakeLate());
        // Signs out after the goods were handed over to the account. The guest is then told of the
        // same payment and must not get it as well.
        ada.run->player.ChangeHands({});
    }
    Start guest(device.path, None);
    report();
    EXPECT_FALSE(guest.Shop().TakeLate());
}

// Another device has gone on meanwhile, and the player chooses its game.
TEST(Purchases, AreInTheGameThatStays) {
    const TempFolder device;
    engine::OnlineStatus online;
    online.Force(true);
    TestDialogs dialogs;
    ScriptedServer server;
    // The server's game was last synced by another device and has a stamp but no keys, so the two
    // games differ and one has to be chosen.
    server.Says("sync.getData",
                {R"({"response":{"game":{"lastSyncDevice":"tablet","lastSyncStamp":9,"syncData":{"stamp":5}}}})"});
    game::server::RequestController requests{
        {"game", "0123456789abcdef01234567", "77", "and", server.host, "", "", "", "en"}};
    Start phone(device.path, Pay);
    phone.run->player.Settings().SetMobileId("phone");
    const game::player::RecordedPlayer player(phone.run->player);
    services::ProviderRecorder providers;
    services::AnalyticsController analytics;
    analytics.AddService(std::make_unique<services::AppsFlyerAnalyticsService>(providers, nullptr));
    game::player::SyncManager sync(phone.run->player);
    sync.Activate();
    phone.Buy();
    // While it is open which game will stay, the purchase must not be confirmed. Otherwise the
    // store would no longer tell of it after the other game was taken. This has to hold after
    // Dispose as well as after a new Activate.
    for (const bool signsOut : {true, false}) {  // at once, and then stays
        signsOut ? sync.Dispose() : sync.Activate();
        for (int i = 0; i < 30; ++i) {
            phone.run->hub.Run(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        EXPECT_EQ(phone.Keys(), 100);
        EXPECT_FALSE(phone.IsAllConfirmed());
    }
    sync.Finalize({}, [] {});
    ASSERT_TRUE(dialogs.choose);
    // Takes the server's game. The keys go with the phone's own, and as the payment is still
    // unconfirmed, TakeLate can give them again.
    dialogs.choose(false);
    EXPECT_EQ(phone.Keys(), 0);
    EXPECT_TRUE(phone.Shop().TakeLate());
    phone.WaitForStore();
    EXPECT_TRUE(phone.IsAllConfirmed());
    EXPECT_FALSE(phone.Shop().TakeLate());
    EXPECT_EQ(phone.Keys(), 100);
    // The goods were handed over twice, once in each game, but it was a single payment, so the
    // attribution may hear of it only once.
    EXPECT_THAT(providers.calls, testing::Contains(testing::StartsWith("attribution: purchase")).Times(1));
}

}  // namespace
