#pragma once
#include "game/player/document/EventData.h"
#include "game/player/document/OfferData.h"
#include "game/player/document/ProgressData.h"
#include "game/player/document/ResourceData.h"
#include "game/player/document/SocialData.h"
#include "game/player/document/WebPlayerOldData.h"

namespace game::player {

// Everything that the game remembers of the player: one document, kept on the device and by the game server. A new one
// is what a new player begins with. Stamps are Unix time in seconds.
struct PlayerData {
    enum class Types { user = 0, admin = 1, system = 2 };

    int timeHack = 0;  // seconds by which developers are ahead of the clock
    bool fbRewardReceived = false;
    int stamp = -1;  // when the document was last changed
    // What `stamp` was when this device last exchanged copies with the server, or began to play without it. Stays here.
    int stampBeforeExchange = -1;
    // When the server had stored the last copy of another device whose place this document has taken; -1: none.
    int64_t decidedSyncStamp = -1;
    bool isConverted = false;
    int64_t registerStamp = 0, lastTimeSeen = 0;
    int daysGone = 0;   // since the player was last seen, says the server
    int sessionId = 1;  // how often the game was started
    bool fbAppIdChangeLogout = false;
    WebPlayerOldData oldData;
    LivesData lives;
    LevelData levels;
    MoneyData moneyData;
    BoostData boostData;
    StatuesData statuesData;
    FramesData framesData;
    AvatarsData avatarsData;
    TutorialData tutorialData;
    AdvertismentData advertismentData;
    BillingData billing;
    std::vector<std::string> handedOverPurchases;  // transactions of the store whose goods stand in this document
    SpecialOfferData specialOfferData;
    MeData meData;
    MailData mailData;
    ClansData clansData;
    std::vector<int> rewards;      // ids of the tables' gifts that were taken
    std::vector<int> serverGifts;  // ids of the server's gifts that were taken, in case it offers them again
    RateUsData rateUsData;
    ABTestData abTestData;
    AdsData adsData;
    DailyAdsTVData dailyAdsTVData;
    std::string firebaseNotificationToken;
    std::vector<int> experiencedStartBoostIds;  // ids of start boosts that the player has used at least once
    DailyData dailyData;
    PlatformGiftData platformGiftData;
    player::LevelRangeShowsData LevelRangeShowsData;
    ChestsData chestData;
    AutoEventItem autoEventItem;
    RouletteEventItem roulleteEventItem;
    std::string afAdset, afCampaign, afAttribution;  // where the player came from
    // The last level of the tables, as the player last saw them; after a place that of the place, until the next one's
    // comic has come.
    int lastEnabledLevelOnLib = 0;
    // Whether a new player still lacks the first rewards: the server gets the document before that.
    bool lacksInitialDrops = false;
    bool idfaRequested = false;
    FIELDS(timeHack, fbRewardReceived, stamp, isConverted, registerStamp, lastTimeSeen, daysGone, sessionId,
           fbAppIdChangeLogout, oldData, lives, levels, moneyData, boostData, statuesData, framesData, avatarsData,
           tutorialData, advertismentData, billing, handedOverPurchases, specialOfferData, meData, mailData, clansData,
           rewards, serverGifts, rateUsData, abTestData, adsData, dailyAdsTVData, firebaseNotificationToken,
           experiencedStartBoostIds, dailyData, platformGiftData, LevelRangeShowsData, chestData, autoEventItem,
           roulleteEventItem, afAdset, afCampaign, afAttribution, lastEnabledLevelOnLib, lacksInitialDrops,
           idfaRequested, stampBeforeExchange, decidedSyncStamp)
};

}  // namespace game::player

// Compiled once, in PlayerData.cpp: every source that did it again would take seconds longer.
extern template void json::Read(const Json& from, game::player::PlayerData& to);
extern template Json json::Write(const game::player::PlayerData& from);
