/*
 * Prices boosters by their shop packs and writes the records of buying and using them. Buying and
 * using each write a level record and a stock record; the latter goes through LogBoostTaken for a
 * use.
 */
#include "services/analytics/BoostRecords.h"

#include "game/library/shop/MarketLibrary.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace services {

uint32_t HardPriceOf(int boostId) {
    constexpr int BoostsInPack = 3;
    const auto* market = game::library::MarketLibrary::Instance();
    const auto pack = market ? market->GetItemWithBoostDrop(boostId) : nullptr;
    if (!pack || pack->price.empty()) return 0;
    return static_cast<uint32_t>(std::max(0, pack->price.front().GetCurrencyCount(game::shared::HardCurrency)) /
                                 BoostsInPack);
}

// Each price is rounded down before it is added: three boosters from packs at 100 make 99, not
// 100. An id listed twice counts twice.
uint32_t HardPriceOf(const std::vector<int>& boostIds) {
    uint32_t sum = 0;
    for (int id : boostIds) sum += HardPriceOf(id);
    return sum;
}

// `price` is not multiplied by `count`, so it must be the total: 3 boosters for 90 change the
// stock by -90 and +3.
void LogBoostBought(const char* tradePlace, int boostId, int count, int price) {
    GameAnalyticsController::LogEvent(BoostBuyLevelData(tradePlace, boostId, count, price));
    GameAnalyticsController::LogEvent(DropChangedMetaData(
        {.type = "boost_buy", .place = tradePlace, .stock = StockChange{.hard = -price}.WithBoost(boostId, count)}));
}

// The price must not be negative, as it is cast to unsigned.
void LogBoostUsed(const char* tradePlace, int boostId, int price) {
    GameAnalyticsController::LogEvent(BoostSpendLevelData(tradePlace, boostId, static_cast<uint32_t>(price)));
    LogBoostTaken(boostId);
}
void LogBoostUsed(const char* tradePlace, int boostId) {
    LogBoostUsed(tradePlace, boostId, static_cast<int>(HardPriceOf(boostId)));
}

void LogBoostTaken(int boostId) {
    GameAnalyticsController::LogEvent(DropChangedMetaData(
        {.type = "boost_use", .place = "boost_use", .stock = StockChange().WithBoost(boostId, -1)}));
}

}  // namespace services
