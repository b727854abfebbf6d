#pragma once
#include <cstdint>
#include <vector>

#include "services/analytics/LevelRecords.h"

// Boosters by their numbers in the inventory.
namespace services {

// What one costs in the shop, in hard currency: a third of its pack, nothing if there is none.
uint32_t HardPriceOf(int boostId);
uint32_t HardPriceOf(const std::vector<int>& boostIds);  // together

// Each is told by two records: one of the level, one of the player's stock.
void LogBoostBought(const char* tradePlace, int boostId, int count, int price);
void LogBoostUsed(const char* tradePlace, int boostId, int price);  // what it is worth
void LogBoostUsed(const char* tradePlace, int boostId);             // the same, by its price in the shop
void LogBoostTaken(int boostId);                                    // only the stock's

}  // namespace services
