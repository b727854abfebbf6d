/*
 * Checks that merging two copies of a player's document changes just the keys that are meant to be
 * joined. One document is filled and merged into a new one, and the JSON text of each key before
 * and after is compared with the table Keys. The loop goes by what the document writes, so a key
 * that the table lacks ends the test.
 */
#include <gtest/gtest.h>

#include <map>

#include "game/player/sync/Merge.h"

namespace {

using namespace game::player;

enum class Of { Chosen, Both };  // a copy of the player that loses against another one: what of it lives on?

// Each key of the document. Who adds one decides here what becomes of it, and if of both, merges it.
const std::map<std::string, Of> Keys{
    {"fbRewardReceived", Of::Both},
    {"fbAppIdChangeLogout", Of::Both},
    {"sessionId", Of::Both},
    {"billing", Of::Both},
    {"timeHack", Of::Chosen},
    {"stamp", Of::Chosen},
    {"stampBeforeExchange", Of::Chosen},
    {"decidedSyncStamp", Of::Chosen},
    {"isConverted", Of::Chosen},
    {"registerStamp", Of::Chosen},
    {"lastTimeSeen", Of::Chosen},
    {"daysGone", Of::Chosen},
    {"oldData", Of::Chosen},  // goes once it has been converted
    {"lives", Of::Chosen},
    {"levels", Of::Chosen},
    {"moneyData", Of::Chosen},
    {"boostData", Of::Chosen},
    {"statuesData", Of::Chosen},
    {"framesData", Of::Chosen},
    {"avatarsData", Of::Chosen},
    {"tutorialData", Of::Chosen},
    {"advertismentData", Of::Chosen},
    {"handedOverPurchases", Of::Chosen},  // their goods stand in that copy alone
    {"specialOfferData", Of::Chosen},
    {"meData", Of::Chosen},
    {"mailData", Of::Chosen},
    {"clansData", Of::Chosen},
    {"rewards", Of::Chosen},
    {"serverGifts", Of::Chosen},  // like purchases
    {"rateUsData", Of::Chosen},
    {"abTestData", Of::Chosen},
    {"adsData", Of::Chosen},
    {"dailyAdsTVData", Of::Chosen},
    {"firebaseNotificationToken", Of::Chosen},
    {"experiencedStartBoostIds", Of::Chosen},
    {"dailyData", Of::Chosen},
    {"platformGiftData", Of::Chosen},
    {"LevelRangeShowsData", Of::Chosen},
    {"chestData", Of::Chosen},
    {"autoEventItem", Of::Chosen},
    {"roulleteEventItem", Of::Chosen},
    {"afAdset", Of::Chosen},
    {"afCampaign", Of::Chosen},
    {"afAttribution", Of::Chosen},
    {"lastEnabledLevelOnLib", Of::Chosen},
    {"lacksInitialDrops", Of::Chosen},
    {"idfaRequested", Of::Chosen},
};

// Splits the document into its top-level keys, each with its value as text, so two states can be
// compared without knowing the types.
std::map<std::string, std::string> Written(const PlayerData& document) {
    std::map<std::string, std::string> keys;
    // Held by name because the loop walks through its inside, which a temporary might not outlast.
    const Json written = json::Write(document);
    for (auto& [key, value] : std::get<Json::Record>(written.value)) keys[key] = value.Write();
    return keys;
}

TEST(Merge, TakesOverWhatNoCopyMayLoseAndNothingElse) {
    PlayerData other;
    // The four fields marked Both get values a new document doesn't have, as each of them is
    // expected to change. stamp, rewards and handedOverPurchases differ, too, and must not come
    // across.
    other.fbRewardReceived = other.fbAppIdChangeLogout = true;
    other.sessionId = 7;
    other.billing.AddItem({.timestamp = 1, .bankId = 2, .price = 3});
    other.stamp = 900;
    other.rewards = {4};
    other.handedOverPurchases = {"a"};
    PlayerData chosen;
    const auto before = Written(chosen);
    MergeInto(chosen, other);
    const auto after = Written(chosen);
    for (auto& [key, value] : before) {
        ASSERT_TRUE(Keys.contains(key)) << key << ": which copy has it after a merge?";
        // Reads both ways: unchanged has to mean Chosen, and changed has to mean Both.
        EXPECT_EQ(value == after.at(key), Keys.at(key) == Of::Chosen) << key;
    }
}

}  // namespace
