#pragma once
#include <cstdint>
#include <vector>

#include "services/analytics/LevelRecords.h"

// Boosters by their numbers in the inventory.
namespace services {

// What a booster costs in the shop, in hard currency: a third of its pack, nothing if no pack has it.
uint32_t HardPriceOf(int boostId);
uint32_t HardPriceOf(const std::vector<int>& boostIds);  // the price of all of them together

// These write two records each: one of the level, one of the player's stock.
void LogBoostBought(const char* tradePlace, int boostId, int count, int price);
void LogBoostUsed(const char* tradePlace, int boostId, int price);  // `price` is what the booster is worth
void LogBoostUsed(const char* tradePlace, int boostId);             // the same, by its price in the shop
void LogBoostTaken(int boostId);                                    // writes only the record of the player's stock

}  // namespace services
