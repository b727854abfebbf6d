#pragma once
#include <vector>

#include "game/shared/Rewards.h"

namespace services {

// What the player gets, or gives where it is below 0.
struct StockChange {
    int hard = 0, lives = 0, turns = 0;
    int coin = 0, color_bomb = 0, catbomb = 0, whiplash = 0, maul = 0, crystallization = 0, cats_paw = 0,
        cancel_turn = 0, broom = 0, rocket_bomb = 0;  // boosters

    // This change and so many of a booster, by its number in the inventory; an unknown one adds nothing.
    StockChange WithBoost(int boostId, int count) const;
};

// What a reward of the tables brings; each minute of endless lives counts as a life.
StockChange StockOf(const std::vector<game::shared::DropData>& drops);

}  // namespace services
