#pragma once
#include <deque>

#include "base/Json.h"
#include "game/shared/BankType.h"
#include "game/shared/EAdsPlace.h"

// What the player has bought, and which offers and adverts were shown.
namespace game::player {

struct BillingItem {
    int64_t timestamp = 0;
    std::string platform;
    int bankId = 0;
    double price = 0;
    std::string transaction;  // the store's number; older documents lack it
    FIELDS(timestamp, platform, bankId, price, transaction)

    bool IsSamePurchase(const BillingItem& other) const {
        if (!transaction.empty() && !other.transaction.empty()) return transaction == other.transaction;
        return timestamp == other.timestamp && bankId == other.bankId;
    }
};
struct BillingData {
    double paid = 0, max = 0;  // all prices together, and the highest one
    int count = 0;
    std::vector<BillingItem> items;
    FIELDS(paid, max, count, items)

    bool AddItem(const BillingItem& item);  // adds a purchase; false if it is already there
};

// How often something of an offer was bought and shown.
struct ItemState {
    int itemId = 0, buyCount = 0, showCount = 0;
    int fullBuyCount = 0;  // how many of these purchases belong to offers that were bought out
    FIELDS(itemId, buyCount, showCount, fullBuyCount)
};

struct SpecialOfferItem {
    enum class CounterType { Buy = 0, Show = 1 };

    SpecialOfferItem() = default;
    explicit SpecialOfferItem(shared::BankType offerType) : type(offerType) {}

    shared::BankType type{};
    int bankId = 0;
    std::vector<int> bankIds;
    int marketId = 0;
    int beginShowTime = 0, beginBuyTime = 0;
    bool windowShowed = false, wasMissed = false;
    std::vector<ItemState> boughtBankItems, boughtMarketItems;
    int bowsInPiggy = 0, prevBowsInPiggy = 0;  // hard currency in the piggy bank, and before it last grew
    FIELDS(type, bankId, bankIds, marketId, beginShowTime, beginBuyTime, windowShowed, wasMissed, boughtBankItems,
           boughtMarketItems, bowsInPiggy, prevBowsInPiggy)

    // Of either list of bought items. Reading adds nothing; a change adds what is missing and returns the new count.
    static int GetItemBuyOrShowCount(const std::vector<ItemState>& sourceList, int itemId, CounterType counterType);
    static bool TestItemBought(const std::vector<ItemState>& sourceList, int itemId, bool useFullBuyCount);
    static int ChangeItemBuyOrShowCount(std::vector<ItemState>& destList, int itemId, CounterType counterType,
                                        int count, bool deltaMode);
    static void ChangeItemBuyCountToFull(std::vector<ItemState>& destList, int itemId);
    static void ChangeItemFullBuyCount(std::vector<ItemState>& destList, int itemId, int count, bool deltaMode);
};

using SpecialOffers = std::deque<SpecialOfferItem>;  // an offer stays where it is while others are added
void Read(const Json& from, SpecialOffers& to);
Json Write(const SpecialOffers& from);

struct SpecialOfferData {
    SpecialOffers offers;
    FIELDS(offers)

    SpecialOfferItem& GetOffer(shared::BankType offerType);  // what is kept of the offer; a new record if there is none
};

// How often an offer was shown in the range of levels that the player is in.
struct LevelRangeShowItem {
    int bankId = 0, currentNumOfShows = 0, currentMin = 0, currentMax = 0;
    FIELDS(bankId, currentNumOfShows, currentMin, currentMax)
};
struct LevelRangeShowsData {
    std::vector<LevelRangeShowItem> levelRangeShowItems;
    FIELDS(levelRangeShowItems)

    LevelRangeShowItem* Find(int bankId);
    void AddNewLevelRangeShowItem(int bankId, int min, int max, int shows);
    void UpdateCurrentMinMax(int bankId, int min, int max);
    void UpdateRangeShowItemShowCount(int bankId);
    int GetBankShows(int bankId) const;  // how often the offer was shown; -1 if nothing is kept of it
};

struct AdvertismentData {  // kept from the old mobile game
    int timeStamp = 0, levelStartCounter = 0, levelFailCounter = 0, levelFailForcedCounter = 0, dailyAdsTVCounter = 0;
    bool adsCanceled = false;
    int countWatched = 0, currentDay = 0;
    FIELDS(timeStamp, levelStartCounter, levelFailCounter, levelFailForcedCounter, dailyAdsTVCounter, adsCanceled,
           countWatched, currentDay)
};

struct AdsInfo {
    shared::EAdsPlace place{};
    int showCount = 0, showInterstitialAdLastTimeStamp = 0;
    FIELDS(place, showCount, showInterstitialAdLastTimeStamp)
};
struct AdsData {
    std::vector<AdsInfo> ads;
    int lastDayTimestamp = 0, startLevelBoostId = 0, failLivesShowCount = 0, showroomFailLivesShowCount = 0;
    FIELDS(ads, lastDayTimestamp, startLevelBoostId, failLivesShowCount, showroomFailLivesShowCount)
};

struct DailyAdsTVData {
    std::vector<int> libItemsIds, takenDropsIds;
    int startStamp = 0, lastAdsShowingStamp = 0;
    FIELDS(libItemsIds, takenDropsIds, startStamp, lastAdsShowingStamp)
};

}  // namespace game::player
