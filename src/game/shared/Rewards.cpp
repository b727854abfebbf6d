/*
 * Reads single amounts out of a reward or a price, and folds any number of reward lists into one
 * flat list. The lookups share one search by id. The merge adds every amount through a sum that
 * stops at the limits of int instead of wrapping round.
 */
#include "game/shared/Rewards.h"

#include <algorithm>
#include <climits>

namespace game::shared {

namespace {

template <class Count>
int CountOf(const std::vector<Count>& counts, int Count::*key, int id) {
    // The first entry with the id decides and later ones are ignored: {1, 5} and {1, 7} answer 5
    // for id 1, where the merge makes 12 of them.
    auto found = std::ranges::find(counts, id, key);
    return found == counts.end() ? 0 : found->count;
}

// The amounts come from a server too.
void Add(int& sum, int count) { sum = static_cast<int>(std::clamp<int64_t>(int64_t{sum} + count, INT_MIN, INT_MAX)); }

}  // namespace

int DropData::GetCurrencyCount(int currencyId) const {
    return CountOf(data.currency, &CurrencyCount::currencyID, currencyId);
}
int DropData::GetBoostCount(int boostId) const { return CountOf(data.boost, &BoostCount::boostID, boostId); }
int PriceData::GetCurrencyCount(int currencyId) const {
    return CountOf(data.currency, &CurrencyCount::currencyID, currencyId);
}

std::vector<DropData> DropData::MergeDropDatas(const std::vector<std::vector<DropData>>& lists) {
    OrderedMap<int, int> currencies, boosts;
    Data sum;
    for (auto& list : lists)
        for (auto& [id, _id, data] : list) {
            for (auto& [currency, count] : data.currency) Add(currencies[currency], count);
            for (auto& [boost, count] : data.boost) Add(boosts[boost], count);
            Add(sum.lives, data.lives);
            Add(sum.unlLives, data.unlLives);
        }
    std::vector<DropData> merged;
    for (auto& [currency, count] : currencies)
        merged.push_back({.id = CURRENCY, .data = {.currency = {{currency, count}}}});
    for (auto& [boost, count] : boosts) merged.push_back({.id = BOOST, .data = {.boost = {{boost, count}}}});
    // The last two records are added even when their sums are 0, so the result is never empty.
    merged.push_back({.id = LIVES, .data = {.lives = sum.lives}});
    merged.push_back({.id = INFINITE_LIVES, .data = {.unlLives = sum.unlLives}});
    return merged;
}

}  // namespace game::shared
