#pragma once
#include <cstdint>
#include <vector>

namespace services {

// What one booster costs in the shop, in hard currency: a third of its pack, nothing if there is none.
uint32_t HardPriceOf(int boostId);
uint32_t HardPriceOf(const std::vector<int>& boostIds);  // together

}  // namespace services
