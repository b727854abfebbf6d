/*
 * Works out the hard-currency price of boosters from the first price of the shop item that drops
 * them.
 */
#include "services/analytics/BoostPrices.h"

#include "game/library/shop/MarketLibrary.h"

namespace services {

uint32_t HardPriceOf(int boostId) {
    constexpr int HardCurrency = 1, BoostsInPack = 3;
    const auto* market = game::library::MarketLibrary::Instance();
    const auto pack = market ? market->GetItemWithBoostDrop(boostId) : nullptr;
    if (!pack || pack->price.empty()) return 0;
    // A negative count becomes 0, and the division drops the remainder: a pack at 100 gives 33.
    return static_cast<uint32_t>(std::max(0, pack->price.front().GetCurrencyCount(HardCurrency)) / BoostsInPack);
}

uint32_t HardPriceOf(const std::vector<int>& boostIds) {
    uint32_t sum = 0;
    for (int id : boostIds) sum += HardPriceOf(id);
    return sum;
}

}  // namespace services
