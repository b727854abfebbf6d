/*
 * Checks how the adverts are loaded, shown and reported when the network is slow, fails or forgets
 * to answer. The fixture puts a network in place that does nothing by itself: the controller's
 * requests gather in asked, and the test answers through tell. Time passes only in Wait, which
 * runs the hub. The tests then compare the requests, the statuses handed to the callbacks and the
 * lines in the log.
 */
#include "services/ads/AdsController.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "LogLines.h"
#include "core/Hub.h"
#include "core/log/Syslog.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/TestLibrary.h"
#include "services/Outside.h"

namespace {

using namespace services;
using What = AdNetwork::Report::What;

// It answers only when the test says so.
struct SlowAdverts final : AdNetwork {
    void Initialize(const std::string&, const std::string&, std::function<void()> onDone) override { onDone(); }
    // Keeps the controller's listener, so that a test can play the network by calling tell.
    void Listen(std::function<void(const Report&)> listener) override { tell = std::move(listener); }
    void Load(const std::string& unit, EAdType) override { asked.push_back(unit); }
    bool IsReady(const std::string&) const override { return true; }
    void Show(const std::string&) override {}
    void HideBanner(const std::string&) override {}

    std::function<void(const Report&)> tell;
    std::vector<std::string> asked;
};

// The network has to be in place before InitAdsApi, which is given the listener and the first
// chance to use it. The controller is the last member, so it is built after the things it works
// with and destroyed before them.
struct Ads : testing::Test {
    Ads() {
        online.Force(true);
        outside.adNetwork = network;
        adverts.InitAdsApi("", "");
    }
    ~Ads() override { adverts.Dispose(); }
    void Wait(int seconds) { hub.Run(seconds * 10); }

    Hub hub;
    // These two names come back in asked, and reports have to carry them: "film" for rewarded
    // adverts and "page" for interstitials.
    TestLibrary library{
        R"({"control":{"client":{"applovin":{"adUnitIdRewarded":"film","adUnitIdInterstitial":"page"}}}})"};
    engine::OnlineStatus online;
    Outside outside;
    std::shared_ptr<SlowAdverts> network = std::make_shared<SlowAdverts>();
    AdsController adverts;
};

TEST_F(Ads, OneThatNeverLoadsKeepsNoOtherBack) {
    Wait(2);
    ASSERT_EQ(network->asked.size(), 1u);
    const std::string first = network->asked[0];
    // The first request is never answered. By now the controller must have given up waiting and
    // asked for the other unit.
    Wait(63);
    ASSERT_EQ(network->asked.size(), 2u);
    EXPECT_NE(network->asked[1], first);
}

TEST_F(Ads, ThoseThatFailAreTriedAgainByTurnsThoughTheNetworkComesAndGoes) {
    for (int second = 0; second < 140; ++second) {
        const size_t before = network->asked.size();
        // Off for the last second of every twenty. Each request fails in the second it was made,
        // and the two units must still take turns.
        online.Force(second % 20 != 19);
        Wait(1);
        if (network->asked.size() > before) network->tell({What::LoadFailed, network->asked.back(), "no"});
    }
    EXPECT_THAT(network->asked, testing::ElementsAre("film", "page", "film", "page", "film", "page"));
}

// The game's time may go on behind it.
TEST_F(Ads, OneThatHasBegunMayTakeItsTime) {
    const LogLines log;
    std::vector<EAdStatus> heard;
    const auto watch = [&] {
        adverts.ShowAd("shop", EAdType::Rewarded, [&](ShowAdResult result) { heard.push_back(result.Status); }, {});
        Wait(1);
    };
    using enum EAdStatus;
    watch();
    // Nothing is reported as displayed, so the show fails within this time. The second show is
    // displayed at once and then lasts 90 seconds, longer than the first was given, without
    // failing.
    Wait(61);
    EXPECT_THAT(heard, testing::ElementsAre(Failed));
    watch();
    network->tell({What::Displayed, "film"});
    Wait(90);
    for (const What what : {What::RewardReceived, What::Hidden}) network->tell({what, "film"});
    Wait(1);
    EXPECT_THAT(heard, testing::ElementsAre(Failed, Started, Watched));
    for (const char* line : {"FailedToShow cId=shop_Rewarded adType=Rewarded status=Failed",
                             "Opening cId=shop_Rewarded adType=Rewarded status=Started",
                             "Closed cId=shop_Rewarded adType=Rewarded status=Watched"})
        EXPECT_THAT(log, testing::Contains(std::string("W:  AdsController HandleAd") + line));
    EXPECT_THAT(core::Syslog::GetLog(), testing::HasSubstr("Ad Rewarded show\n"));
}

TEST_F(Ads, TellHowFarAShowWasWhenItEarned) {
    std::vector<std::pair<std::string, EAdStatus>> heard;
    // The status paid out is the one reached when the revenue comes: begun, then rewarded, then
    // closed without a reward. In the last case the next advert has already loaded, yet the
    // revenue still belongs to the place that showed the old one.
    for (const auto& reports :
         std::vector<std::vector<What>>{{What::Displayed, What::RevenuePaid, What::Hidden},
                                        {What::Displayed, What::RewardReceived, What::RevenuePaid, What::Hidden},
                                        {What::Displayed, What::Hidden, What::Loaded, What::RevenuePaid}}) {
        adverts.ShowAd("shop", EAdType::Rewarded, {},
                       [&](const PaidAdResult& paid) { heard.emplace_back(paid.Source, paid.Status); });
        Wait(1);
        for (const What what : reports) network->tell({what, "film"});
        Wait(1);
    }
    using enum EAdStatus;
    EXPECT_THAT(heard, testing::ElementsAre(std::pair("shop", Started), std::pair("shop", Watched),
                                            std::pair("shop", Skipped)));
    EXPECT_THAT(core::Syslog::GetLog(), testing::HasSubstr("Ad Rewarded request\n"));
}

// Whoever asks for the next one sees the game again.
TEST_F(Ads, OneThatTheNetworkDoesntEndMakesWay) {
    std::string heard;
    const auto watch = [&](const char* name) {
        // The callback is kept after this lambda has returned, so it holds its own copy of name.
        adverts.ShowAd(name, EAdType::Rewarded,
                       [&heard, name](ShowAdResult result) {
                           heard += fmt::format("{} {}, ", name, static_cast<int>(result.Status));
                       },
                       {});
        Wait(1);
    };
    const auto tell = [&](What what) {
        network->tell({what, "film"});
        Wait(1);
    };
    watch("first");
    tell(What::Displayed);
    tell(What::RewardReceived);
    // No Hidden has come for the first show. Asking again closes the matter: the first counts as
    // watched, as its reward was received, and the second fails.
    watch("second");
    EXPECT_EQ(heard, "first 2, first 5, second 3, ") << "begun, watched; failed";
    tell(What::Loaded);
    // Belongs to the first show, which is already settled. It must neither be reported again nor
    // use up the advert that has just loaded.
    tell(What::Hidden);  // late
    EXPECT_TRUE(adverts.IsAdLoaded(EAdType::Rewarded));
    watch("third");
    tell(What::Displayed);
    EXPECT_EQ(heard, "first 2, first 5, second 3, third 2, ");
}

TEST_F(Ads, TheirLoadsAreTold) {
    std::string heard;
    // Declared after heard and so destroyed before it, which ends the subscriptions while the
    // string they write to is still there.
    Subscriptions listening;
    listening += adverts.OnAdLoaded.Add([&](EAdType) { heard += "loaded "; });
    listening += adverts.OnAdFailedToLoad.Add([&](EAdType) { heard += "failed "; });
    Wait(2);
    network->tell({What::LoadFailed, network->asked.back(), "no"});
    Wait(2);
    network->tell({What::Loaded, network->asked.back()});
    Wait(1);
    EXPECT_EQ(heard, "failed loaded ");
}

TEST_F(Ads, OneThatHangsCanBeEndedByHand) {
    std::vector<EAdStatus> heard;
    adverts.ShowAd("shop", EAdType::Rewarded, [&](ShowAdResult result) { heard.push_back(result.Status); }, {});
    adverts.ForceInvokeOnAdClosed("map", {EAdType::Rewarded, EAdStatus::Watched});
    EXPECT_THAT(heard, testing::IsEmpty()) << "another place";
    // The place and the type have to match the running show. The second call finds it already
    // ended, so the callback hears of it only once.
    for (int i = 0; i < 2; ++i) adverts.ForceInvokeOnAdClosed("shop", {EAdType::Rewarded, EAdStatus::Skipped});
    EXPECT_THAT(heard, testing::ElementsAre(EAdStatus::Skipped));
}

}  // namespace
