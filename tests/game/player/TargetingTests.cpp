/*
 * Checks which players an offer's targeting admits, whether one targeting covers another, and how
 * the shows of an offer are counted by level range. The first two tests run tables of JSON
 * conditions through CheckTargeting and IsTargetingAsWide; the last one leads a player through
 * levels and compares the stored counters as JSON.
 */
#include <gtest/gtest.h>

#include "engine/device/Outside.h"
#include "game/library/shop/BankLibrary.h"
#include "game/player/Targeting.h"

namespace {

using namespace game::player;

TEST(Targeting, AdmitsWhoFitsAllThatIsSet) {
    PlayerData player;
    player.levels.currentLevelOrder = 10;
    player.levels.failStreak = 2;
    player.boostData.boosts = {{1, 4}, {2, 3}};
    player.billing.AddItem({.timestamp = 1, .bankId = 1, .price = 4.99});
    player.afAttribution = "shop";
    player.afCampaign = "Big_Winter_sale";
    const auto phone = std::make_shared<engine::StandIn>();
    phone->answers = {{"GetBundleVersion", "1.10"}, {"GetVersionCode", "1"}};
    const engine::Outside outside(phone);
    struct Case {
        const char* targeting;
        bool admitted;
    };
    // Both ends of a range belong to it, and a min of -1 switches the range off: -1 to 5 admits
    // level 10. Of several entries the first decides. All conditions in an entry must hold, such
    // as 7 boosts (4 + 3) and 2 failures. Version 1.10 is above 1.3, since parts are numbers, and
    // an unreadable version admits nobody. The campaigns are a comma list of which one must occur
    // in the player's, here "Winter" in "Big_Winter_sale"; without an attribution they aren't
    // looked at.
    for (auto [targeting, admitted] : std::initializer_list<Case>{
             {R"([])", true},
             {R"([{"data":{"level":{"min":5,"max":10}}}])", true},
             {R"([{"data":{"level":{"min":11,"max":20}}}])", false},
             {R"([{"data":{"level":{"min":-1,"max":5}}}])", true},
             {R"([{"data":{"all":true}},{"data":{"level":{"min":1,"max":2}}}])", true},
             {R"([{"data":{"level":{"min":1,"max":2}}},{"data":{"all":true}}])", false},
             {R"([{"data":{"totalBoostsCount":{"min":7,"max":7},"levelsFailedInARow":{"min":2,"max":2}}}])", true},
             {R"([{"data":{"paidMax":{"min":5,"max":100}}}])", false},
             {R"([{"data":{"paidTotal":{"min":1,"max":4.99},"countPaid":{"min":1,"max":1}}}])", true},
             {R"([{"data":{"daysInARow":{"min":1,"max":1},"balance":{"min":0,"max":0}}}])", true},
             {R"([{"data":{"localeList":[{"locale":"de"},{"locale":"en"}],"platform":[{"platform":"and"}]}}])", true},
             {R"([{"data":{"localeList":[{"locale":"de"}]}}])", false},
             {R"([{"data":{"platform":[{"platform":"ios"}]}}])", false},
             {R"([{"data":{"appVersion":{"min":"1.3"}}}])", true},
             {R"([{"data":{"appVersion":{"min":"99.1"}}}])", false},
             {R"([{"data":{"appVersion":{"max":"1.10"}}}])", true},
             {R"([{"data":{"appVersion":{"max":"0.99"}}}])", false},
             {R"([{"data":{"appVersion":{"min":"x"}}}])", false},
             {R"([{"data":{"afAttribution":"shop","afCampaign":"Summer,Winter"}}])", true},
             {R"([{"data":{"afAttribution":"shop","afCampaign":"Spring"}}])", false},
             {R"([{"data":{"afCampaign":"Spring"}}])", true},
             {R"([{"data":{"afAttribution":"friends"}}])", false}})
        EXPECT_EQ(CheckTargeting(FromJson<std::vector<game::shared::ResponseTargeting>>(targeting), player, "en"),
                  admitted)
            << targeting;
}

TEST(Targeting, IsAsWideIfItAdmitsAllOfAnother) {
    const char* const level = R"([{"data":{"level":{"min":10,"max":30}}}])";
    const char* const both = R"([{"data":{"level":{"min":10,"max":20},"balance":{"min":0,"max":5}}}])";
    const char* const english = R"([{"data":{"localeList":[{"locale":"en"}]}}])";
    struct Case {
        const char *wide, *narrow;
        bool isAsWide;
    };
    // Wide must admit everybody whom narrow admits. Levels 10 to 30 cover 10 to 20, whatever else
    // narrow demands, but not the other way round. A condition that only wide has makes it fail:
    // narrow says nothing of the language, so it may admit players who don't read English.
    for (auto [wide, narrow, isAsWide] : std::initializer_list<Case>{{"[]", level, true},
                                                                     {level, "[]", false},
                                                                     {level, both, true},
                                                                     {both, level, false},
                                                                     {english, english, true},
                                                                     {english, both, false},
                                                                     {R"([{"data":{"all":true}}])", both, true}}) {
        using Targeting = std::vector<game::shared::ResponseTargeting>;
        EXPECT_EQ(IsTargetingAsWide(FromJson<Targeting>(wide), FromJson<Targeting>(narrow)), isAsWide)
            << wide << " " << narrow;
    }
}

TEST(OfferRanges, CountShowsInTheRangeOfThePlayersLevel) {
    PlayerData player;
    auto& counters = player.LevelRangeShowsData;
    // Sets the level and returns the same player, so the counters carry over from one call to the
    // next.
    auto atLevel = [&](uint32_t level) -> PlayerData& { return player.levels.currentLevelOrder = level, player; };
    game::library::BankLibItem offer;
    offer.id = 7;
    EXPECT_TRUE(CheckAndUpdateLevelShowRange(offer, atLevel(1)));
    offer.showRanges = {{1, 10}, {11, 20}};
    EXPECT_TRUE(CheckAndUpdateLevelShowRange(offer, atLevel(3)));
    // One show is counted at level 3. Level 10 is still in the range 1 to 10 and keeps it; level
    // 15 enters 11 to 20, where the count starts again at 0. Level 25 is in neither range, so the
    // offer isn't shown.
    counters.UpdateRangeShowItemShowCount(7);
    EXPECT_TRUE(CheckAndUpdateLevelShowRange(offer, atLevel(10)));
    EXPECT_EQ(counters.GetBankShows(7), 1);
    EXPECT_TRUE(CheckAndUpdateLevelShowRange(offer, atLevel(15)));
    EXPECT_EQ(json::Write(counters.levelRangeShowItems).Write(),
              R"([{"bankId":7,"currentNumOfShows":0,"currentMin":11,"currentMax":20}])");
    EXPECT_FALSE(CheckAndUpdateLevelShowRange(offer, atLevel(25)));

    offer.showRanges = {{20, 30}, {1, 5}};
    // Level 3 lies in the range 1 to 5 and level 10 in none, yet both end with that range and one
    // show. The second call, at level 25, must neither add an entry nor replace the first,
    // although 20 to 30 would fit.
    for (uint32_t level : {3, 10}) {
        counters = {};
        CheckAndAddNewLevelRangeDataForOldOffer(offer, atLevel(level));
        CheckAndAddNewLevelRangeDataForOldOffer(offer, atLevel(25));
        EXPECT_EQ(json::Write(counters.levelRangeShowItems).Write(),
                  R"([{"bankId":7,"currentNumOfShows":1,"currentMin":1,"currentMax":5}])");
    }
}

}  // namespace
