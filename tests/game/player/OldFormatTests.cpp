/*
 * Converts saved games of two older formats and compares the outcome, for the web game by parts of
 * its JSON text, for the mobile game mostly by fields.
 */
#include <gmock/gmock.h>

#include "game/player/document/OldFormats.h"

namespace {

using namespace game::player;

TEST(OldFormats, PlayersOfTheWebGameKeepWhatTheyHad) {
    // Level 41 completed makes 42 the current one, and the buff of item 9 ends at 1000 + 600 =
    // 1600. Old boost 6 becomes 2, while old boost 2 is dropped.
    const auto old = FromJson<WebPlayerOldData>(
        R"({"lives":{"count":3,"maxTemp":2},"levels":{"lastCompletedLevelOrder":41,"totalStars":5,"completed":[3,2]},
            "moneyData":{"currencyCounts":[{"currencyId":1,"count":70},{"currencyId":2,"count":5}]},
            "boostData":{"boosts":[{"boostId":6,"count":3},{"boostId":2,"count":5}]},
            "buffData":{"buffList":[{"itemId":2},{"itemId":9,"startStamp":1000,"duration":600},{"itemId":6}]},
            "frameData":{"list":[19,20,27]}})");
    const std::string player = ToJson(ConverOldWebData(old, "Vera"));
    for (const char* part :
         {R"("lives":{"count":3,"lastAutoIncrementStamp":0,"infiniteLivesEndStamp":1600,"bonusLives":2,)",
          R"("currentLevelOrder":42,)", R"("totalStars":5,"rating":0,"stars":[3,2])",
          R"([{"currencyId":1,"count":70},{"currencyId":2,"count":5}])", R"("boosts":[{"id":2,"count":3}])",
          R"("frames":[{"id":5,"isChosen":false},{"id":5,"isChosen":false}])", R"("nickname":"Vera")",
          R"("closedStepIds":[11])", R"("statuesCleaned":true)"})
        EXPECT_THAT(player, testing::HasSubstr(part));
}

TEST(OldFormats, PlayersOfTheMobileGameToo) {
    // Old boost 7 becomes 9 and 1 stays 1; 2, the key x and the count y are passed over. The money
    // is a number inside a quoted string, and the stars add up to 3 + 1 = 4.
    const auto player = ConvertOldMobileData(
        R"({"life":{"count":2,"tempMaxCount":1},"money":{"currency2":"\"205\""},"levelStatistics":{"currentLevel":3},
            "boosts":{"1":2,"7":4,"2":9,"x":1,"6":"y"},"buffs":{},"levels":[{"bestStarCount":3},{"bestStarCount":1}]})");
    EXPECT_EQ(json::Write(player.boostData).Write(), R"({"boosts":[{"id":1,"count":2},{"id":9,"count":4}]})");
    EXPECT_EQ(player.moneyData.currencyCounts.at(0).count, 205);
    EXPECT_EQ(player.levels.currentLevelOrder, 3u);
    EXPECT_EQ(player.levels.totalStars, 4u);
    // Boosts alone, without the entries that follow them above, give none.
    EXPECT_TRUE(ConvertOldMobileData(R"({"boosts":{"1":2}})").boostData.boosts.empty()) << "its end is missing";
}

}  // namespace
