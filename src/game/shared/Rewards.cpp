#include "game/shared/Rewards.h"

namespace game::shared {

namespace {

template <class Count>
int CountOf(const std::vector<Count>& counts, int Count::*key, int id) {
    auto found = std::ranges::find(counts, id, key);
    return found == counts.end() ? 0 : found->count;
}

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
            for (auto& [currency, count] : data.currency) currencies[currency] += count;
            for (auto& [boost, count] : data.boost) boosts[boost] += count;
            sum.lives += data.lives;
            sum.unlLives += data.unlLives;
        }
    std::vector<DropData> merged;
    for (auto& [currency, count] : currencies)
        merged.push_back({.id = CURRENCY, .data = {.currency = {{currency, count}}}});
    for (auto& [boost, count] : boosts) merged.push_back({.id = BOOST, .data = {.boost = {{boost, count}}}});
    merged.push_back({.id = LIVES, .data = {.lives = sum.lives}});
    merged.push_back({.id = INFINITE_LIVES, .data = {.unlLives = sum.unlLives}});
    return merged;
}

}  // namespace game::shared
