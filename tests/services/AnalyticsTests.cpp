/*
 * Follows a game event from the static logging calls to the outside providers, and checks what the
 * device tells about itself. Records are built, turned into JSON and held against the server's
 * tables. In the provider tests a controller hands records to services that share one recorder,
 * and the text of its calls is compared. A controller has to exist before an event is logged, and
 * the player needs a mobile id before the providers hear of it. The device tests work on static
 * hardware state, so they pair Initialize with Dispose.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include "LogLines.h"
#include "Places.h"
#include "base/File.h"
#include "base/Text.h"
#include "core/Config.h"
#include "core/device/Hardware.h"
#include "core/device/OperatingSystem.h"
#include "engine/Screen.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/shop/BankLibrary.h"
#include "server/Records.h"
#include "services/Outside.h"
#include "services/analytics/AnalyticsFaces.h"
#include "services/analytics/AppsFlyerAnalyticsService.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/LevelRecords.h"
#include "services/analytics/ProviderServices.h"
#include "services/analytics/Records.h"
#include "services/purchases/PurchasedProductInfo.h"

namespace {

using namespace services;
using Channel = EBroadcastChannel;

// ---- Who gets what

std::string heard;

// Writes what reaches it into the shared text: a word for an event it lists as default, otherwise
// the number of its own channel. A missing, doubled or misplaced number thus shows who was
// skipped, called twice or called out of turn.
template <Channel Own>
struct Listener final : AnalyticsService {
    bool IsInitialized() const override { return true; }
    Channel BroadcastChannel() const override { return Own; }
    std::vector<std::string_view> DefaultEvents() const override { return {"usual"}; }
    void HandleDefault(const EventData&) override { heard += "usual "; }
    void HandleCustom(const EventData&) override {
        heard += std::to_string(static_cast<int>(Own)) + " ";
        // Thrown after the number is written, so the test sees that this listener was reached and
        // that those added after it still get the event.
        if (Own == Channel::Facebook) throw std::runtime_error("out of order");
    }
};

TEST(Analytics, ReachesEachServiceOfItsChannelsThoughOneFails) {
    AnalyticsController controller;
    controller.AddService(std::make_unique<Listener<Channel::Facebook>>());
    controller.AddService(std::make_unique<Listener<Channel::Orvex>>());
    controller.AddService(std::make_unique<Listener<Channel::Orvex>>());  // there already
    controller.AddService(std::make_unique<Listener<Channel::Dizoravad>>());
    controller.AddService(std::make_unique<Listener<Channel::AppsFlyer>>());
    // Each channel stands with the listeners that should hear it, in the order they were added:
    // Facebook writes 2, Orvex 8, Dizoravad 22, AppsFlyer 4. A channel may lead to a service of
    // another name, as Firebase does to Orvex and Yandex to AppsFlyer. The value 23 reaches
    // everyone, like Default. The doubled Orvex must not give "8 8 ".
    const std::pair<Channel, const char*> cases[] = {{Channel::Default, "2 8 22 4 "},
                                                     {Channel::Facebook, "2 "},
                                                     {Channel::Dizoravad, "2 22 4 "},
                                                     {Channel::Amplitude, "2 "},
                                                     {Channel::Firebase, "8 "},
                                                     {Channel::Yandex, "4 "},
                                                     {static_cast<Channel>(23), "2 8 22 4 "}};
    for (auto& [channel, expected] : cases) {
        heard.clear();
        GameAnalyticsController::LogEvent(EventData("any", channel));
        EXPECT_EQ(heard, expected) << static_cast<int>(channel);
    }
    heard.clear();
    // All the listeners call this event a default one, but the channel picks Facebook alone.
    // HandleDefault takes the place of HandleCustom, which would have added "2 ".
    GameAnalyticsController::LogEvent(EventData("usual", Channel::Facebook));
    EXPECT_EQ(heard, "usual ");
}

// ---- Records

PurchasedProductInfo Purchase(const std::string& currency) {
    // The receipt is JSON whose Payload is a text holding JSON again, hence the double quoting.
    // The local price of 4.5 differs from the pack's 4.99 dollars, so a test can tell which one
    // was reported.
    return {.TransactionId = "t1",
            .PurchaseToken = "p1",
            .IsoCurrencyCode = currency,
            .LocalizedPrice = 4.5,
            .Receipt = R"({"Payload": "{\"json\": \"data\", \"signature\": \"sign\"}"})"};
}
game::library::BankLibItem Pack() {
    game::library::BankLibItem pack;
    pack.id = 7;
    pack.usdPrice = 4.99f;
    pack.price = 300;
    return pack;
}

TEST(Records, HaveTheKeysOfTheServersTables) {
    std::string all;
    auto add = [&all](const GameEventData& record) { all += (all.empty() ? "" : ",") + record.GetJson(); };
    add(StartLevelData());
    add(FailedLevelData());
    add(CompleteLevelData());
    add(BoostBuyLevelData(LevelTradePlace::Fail, 1, 3, 900));
    add(BoostSpendLevelData(LevelTradePlace::Inside, 1, 300));
    add(BankBuyLevelData("start_level", 7));
    add(OpenWindowMetaData("mail"));
    add(SessionsData("return"));
    add(CompleteTutorialData(5));
    add(AdsData(game::shared::EAdsPlace::Lvl_Start, EAdStatus::Watched, EAdType::Rewarded, {}, {}));
    MainLocationPaymentData payment(Purchase("EUR"), Pack());
    payment.type = "meta";
    add(payment);
    const Json tables = Json::Parse(ReadFile(SourceDir() + "/tools/server/tables.json"));
    // A record whose keys don't fit would have a remark in brackets after its name, as in the
    // check below. Eleven names without remarks mean that the keys agree with the tables.
    EXPECT_EQ(devserver::DescribeRecords("[" + all + "]", tables),
              "11 records: levels start, levels failed, levels complete, levels boost_buy, levels boost_spend, "
              "levels bank_buy, meta open, sessions return, tutorial complete, ads watched, payments meta");
    EXPECT_EQ(devserver::DescribeRecords(R"([{"table": "sessions", "data": {"typ": 1}}])",
                                         Json::Parse(R"({"common": ["type"], "sessions": []})")),
              "1 record: sessions (lacks type, has an unknown typ)");
}

TEST(Records, CanBeCutApartWhateverTheirTextsSay) {
    const OpenWindowMetaData record("a {,} b");
    EXPECT_EQ(record.GetJson().find(GameEventData::SEPARATOR), std::string::npos);
    EXPECT_EQ(Json::Parse(record.GetJson()).Find("data")->Find("type")->Write(), R"("a {,} b")");
}

TEST(Records, CountWhatAPackChanges) {
    // Traced through: currency 1 gives 50 hard, lives and unlLives add up to 2 + 1 = 3, boost 11
    // gives 2 catbomb and boost 12 gives 5 turns. Boost 99 falls under none of these counts and
    // changes nothing.
    const auto drops = FromJson<std::vector<game::shared::DropData>>(
        R"([{"data": {"currency": [{"currencyID": 1, "count": 50}], "lives": 2, "unlLives": 1}},
            {"data": {"boost": [{"boostID": 11, "count": 2}, {"boostID": 12, "count": 5}, {"boostID": 99, "count": 1}]}}])");
    const StockChange stock = StockOf(drops);
    EXPECT_EQ(std::tuple(stock.hard, stock.lives, stock.catbomb, stock.turns, stock.coin), std::tuple(50, 3, 2, 5, 0));
}

// ---- Providers

struct TestPlayer final : AnalyticsPlayer {
    void Describe(GameEventData&) const override {}
    void DescribeLevel(LevelData&) const override {}
    int SessionId() const override { return 1; }
    // Empty until a test sets the id, as for a player without one yet. Setting it tells nobody, so
    // the test fires the change itself.
    std::string MobileId() const override { return id; }
    std::string PublicId() const override { return "12"; }
    Subscription OnMobileIdChanged(std::function<void()> handler) override { return changed.Add(std::move(handler)); }
    std::string PushToken() const override { return token; }
    void SetPushToken(const std::string& newToken) override { token = newToken; }
    void SetConversionData(const std::string& adset, const std::string& campaign, const std::string& kind) override {
        conversion = adset + "," + campaign + "," + kind;
    }
    std::string id, token, conversion;
    Event<> changed;
};

// The controller is declared last and so destroyed first, while the recorder that its services
// call still exists.
struct Providers : testing::Test {
    // What they were told since it was asked last.
    std::string Told() {
        // Copied before the list is emptied, so a second call right after gives an empty text.
        const std::vector<std::string> calls(recorder.calls.begin(), recorder.calls.end());
        recorder.calls.clear();
        return text::Join(calls, "\n");
    }
    TestPlayer player;
    ProviderRecorder recorder;
    AnalyticsController controller;
};

TEST_F(Providers, HearOfANewPlayerOnceTheServerHasGreetedHim) {
    recorder.answers = {.attribution = "summer", .push = "phone-1"};
    controller.AddService(std::make_unique<AppsFlyerAnalyticsService>(recorder, &recorder));
    controller.AddService(std::make_unique<FirebaseAnalyticsService>(recorder));
    // Without a mobile id nothing may go out. The event isn't made up for later either: the calls
    // listed below don't have it.
    GameAnalyticsController::LogEvent(CompleteLevelData());
    EXPECT_EQ(Told(), "");
    player.id = "mobile-1";
    // Fired twice, yet Initialize and Start stand in the list once each: a repeated change must
    // not start the providers again.
    player.changed();
    player.changed();
    for (int frame = 0; frame < 3; ++frame) engine::OnPollDevices()();
    EXPECT_EQ(Told(),
              "attribution: SetDebugLog false\nattribution: Initialize TODO\nattribution: SetCustomerUserId 12\n"
              "attribution: Start\nmobile analytics: EnableCollection\nattribution: UpdateUninstallToken phone-1");
    EXPECT_EQ(player.conversion, "summer,summer,paid");
    EXPECT_EQ(player.token, "phone-1");
    // A null adset becomes an empty text and the number 17 its digits, so the three parts keep
    // their places.
    recorder.OnConversionData(R"({"adset":null,"campaign":17})");
    EXPECT_EQ(player.conversion, ",17,paid");
}

TEST_F(Providers, GetTheirPartOfEachRecord) {
    player.id = "mobile-1";
    controller.AddService(std::make_unique<AppsFlyerAnalyticsService>(recorder, nullptr));
    controller.AddService(std::make_unique<FacebookAnalyticsService>(recorder));
    controller.AddService(std::make_unique<OrvexAnalyticsService>(recorder));
    // Drops what was said while the services started, which would otherwise stand before the first
    // record's calls.
    Told();
    auto told = [this](const GameEventData& record) {
        GameAnalyticsController::LogEvent(record);
        return Told();
    };
    EXPECT_EQ(told(BoostSpendLevelData(LevelTradePlace::Inside, 17, 300)),
              "attribution: BOOST_SPEND_LEVEL library=production boost_id=17 turns_done=0 turns_left=0 turns_max=0 "
              "turns_tip=0 matched_auto=0 matched_special=0 reshuffles=0 hard_spend=300 place=inside_level");
    EXPECT_EQ(told(SkipTutorialData(4)), R"(app events: SKIP_TUTORIAL {"library":"production","step":4})");
    EXPECT_EQ(told(LoadingProgressData(true, 0.5f, "x")),
              R"(app events: LOADING_PROGRESS {"library":"production","IsComplete":true,"GlobalProgress":0.5,)"
              R"("ProcessName":"x"})");
    // One record goes to all three providers, each with its own event name. Two have their own key
    // for level 3, while engine analytics gets it as a bare value.
    EXPECT_EQ(told(AchievedLevelData(3, 2, 1)),
              "attribution: af_level_achieved af_level=3 TW_LeftMoves=2 TW_TotalHardSpend=1\n"
              R"(app events: fb_mobile_level_achieved {"fb_level":3,"TW_LeftMoves":2,"TW_TotalHardSpend":1})"
              "\nengine analytics: LevelComplete 3 TW_LeftMoves=2 TW_TotalHardSpend=1");
    EXPECT_EQ(told(OpenWindowMetaData("mail")), "");
    const auto advert = [](const AdRevenueData& revenue) {
        return AdsData(game::shared::EAdsPlace::Bank, EAdStatus::Watched, EAdType::Rewarded, {}, revenue);
    };
    // Two records tell of the same advert, the later one with its revenue. Attribution must count
    // it once.
    EXPECT_EQ(told(advert({})), "attribution: monetization_rewardImpr value=1");
    EXPECT_EQ(told(advert({.ad_currency = "USD"})), "") << "the same one";

    const game::library::BankLibItem pack = Pack();
    // Three purchases make two calls. EUR goes out with its own 4.5. For XX, which has two letters
    // where a currency code has three, the pack's 4.99 USD is sent. The one at the Statue isn't
    // passed on.
    GameAnalyticsController::LogBankEvent(GamePlaceTag::LivesWindow, Purchase("EUR"), &pack);
    GameAnalyticsController::LogBankEvent(GamePlaceTag::LivesWindow, Purchase("XX"), &pack);
    GameAnalyticsController::LogBankEvent(GamePlaceTag::Statue, Purchase("EUR"), &pack);
    EXPECT_EQ(Told(),
              "attribution: purchase 4.5 EUR af_content_type=meta af_content_id=7\n"
              "attribution: purchase 4.99 USD af_content_type=meta af_content_id=7");
    // Created only now, so the single line expected below comes from the broken receipt and not
    // from the purchases before it.
    LogLines log;
    PurchasedProductInfo broken = Purchase("EUR");
    broken.Receipt = "{secret";
    GameAnalyticsController::LogBankEvent(GamePlaceTag::LivesWindow, broken, &pack);
    EXPECT_EQ(Told(), "");
    ASSERT_EQ(log.size(), 1u);
    EXPECT_EQ(log[0].find("secret"), std::string::npos) << log[0];
}

// ---- The device

TEST(DeviceFacts, ComeFromThePhonesPlugins) {
    auto phone = std::make_shared<engine::StandIn>();
    phone->answers = {
        {"GetBundleVersion", "1.2.3"}, {"GetVersionCode", "45"}, {"GetSystemVolume", "0.5"}, {"NetworkType", "3"}};
    Outside outside;
    // Has to be in place before Initialize, as registering is expected to be the first call this
    // phone gets.
    outside.plugins = phone;
    core::Hardware::Initialize();
    const core::IOperatingSystemInfo& system = core::OperatingSystem::Info();
    engine::Screen::Instance().SetSize({1080, 2340});
    EXPECT_EQ(system.GameVersion(), "1.2.3.45");
    EXPECT_EQ(system.Resolution(), "1080x2340");
    EXPECT_EQ(system.SystemVolume(), 0.5f);
    EXPECT_EQ(core::Hardware::Info().NetworkType(), core::ENetworkType::UMTS);
    EXPECT_EQ(phone->calls.front(), "DeviceInfoReceiver.Register()");
    std::string told;
    const Subscription network =
        core::Hardware::OnChanged_Connectivity.Add([&](bool isOnline) { told += isOnline ? "+" : "-"; });
    // The two spellings differ in their capital letter, and both have to be understood: False adds
    // a minus, true a plus.
    for (const char* text : {"False", "true"}) phone->OnMessage("DeviceInfoListiner", "OnChanged_Connectivity", text);
    EXPECT_EQ(told, "-+");
    core::Hardware::Dispose();
}

TEST(DeviceFacts, AreTrueOnAComputerToo) {
    Outside outside;
    engine::OnlineStatus network;
    // Online before Initialize, so that going offline later is a change that listeners are told
    // of.
    network.Force(true);
    core::Hardware::Initialize();
    EXPECT_EQ(core::OperatingSystem::Info().GameVersion(),
              fmt::format("{}.{}", core::CiConfig::Version, core::CiConfig::VersionCode));
    EXPECT_GT(text::ToNumber<int>(core::Hardware::Info().UsedRamMemory()).value_or(0), 0);
    bool isOnline = true;
    const Subscription listening = core::Hardware::OnChanged_Connectivity.Add([&](bool now) { isOnline = now; });
    network.Force(false);
    EXPECT_FALSE(isOnline);
    core::Hardware::Dispose();
}

}  // namespace
