/*
 * Counts what rewards and boosters change in the player's stock. One table ties booster numbers to
 * fields, and both functions go through it, so a new booster needs a field and a row here.
 */
#include "services/analytics/StockChange.h"

namespace services {

static constexpr std::pair<int, int StockChange::*> Boosts[] = {
    {1, &StockChange::whiplash},    {2, &StockChange::crystallization},
    {3, &StockChange::cats_paw},    {4, &StockChange::cancel_turn},
    {8, &StockChange::broom},       {9, &StockChange::coin},
    {10, &StockChange::color_bomb}, {11, &StockChange::catbomb},
    {12, &StockChange::turns},      {16, &StockChange::rocket_bomb},
    {17, &StockChange::maul}};

// Works on a copy, so calls can be chained. A count below 0 takes away: WithBoost(9, -2) lowers
// coin by 2.
StockChange StockChange::WithBoost(int boostId, int count) const {
    StockChange changed = *this;
    for (auto& [id, field] : Boosts)
        if (id == boostId) changed.*field += count;
    return changed;
}

StockChange StockOf(const std::vector<game::shared::DropData>& drops) {
    StockChange stock;
    for (const game::shared::DropData& drop : drops) {
        stock.hard += drop.GetCurrencyCount(game::shared::HardCurrency);
        // Each part is cut off at 0 by itself, so a negative one can't eat up the other: -1 and 30
        // give 30, not 29.
        stock.lives += std::max(drop.data.lives, 0) + std::max(drop.data.unlLives, 0);
        for (auto& [id, field] : Boosts) stock.*field += drop.GetBoostCount(id);
    }
    return stock;
}

}  // namespace services
