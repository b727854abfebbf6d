#pragma once
#include <cstdint>
#include <string>

#include "game/shared/EAdsPlace.h"
#include "services/ads/AdRevenueData.h"

namespace game::library {
struct BankLibItem;
}

namespace services {

class EventData;
struct PurchasedProductInfo;
struct StockChange;

// Where all of the game tells what happens in it:
//
//     GameAnalyticsController::LogEvent(CompasMetaData({.status = "location", .id = zone}));
//
// No call throws or waits; what comes while nobody listens is lost.
class GameAnalyticsController {
public:
    static void LogEvent(const EventData& eventData);

    static void LogAdsEvent(const StockChange& drop, game::shared::EAdsPlace place, EAdType adType, EAdStatus status);
    static void LogAdsPaidEvent(EAdStatus status, const StockChange& drop, game::shared::EAdsPlace place,
                                EAdType adType, const AdRevenueData& adRevenue);
    // For the purchase flow alone, once a purchase. The place is a GamePlaceTag; others are of no interest.
    static void LogBankEvent(const std::string& place, const PurchasedProductInfo& productInfo,
                             const game::library::BankLibItem* bankItem, uint32_t actionTime = 0);
};

}  // namespace services
