#pragma once
#include <vector>

#include "game/shared/Rewards.h"

namespace services {

// What the player gets, or gives where it is below 0.
struct StockChange {
    int hard = 0, lives = 0, turns = 0;
    int coin = 0, color_bomb = 0, catbomb = 0, whiplash = 0, maul = 0, crystallization = 0, cats_paw = 0,
        cancel_turn = 0, broom = 0, rocket_bomb = 0;  // boosters

    StockChange WithBoost(int boostId, int count) const;  // by its number in the inventory; an unknown one adds nothing
};

// Of a reward as tables have it, where each minute of endless lives counts as a life.
StockChange StockOf(const std::vector<game::shared::DropData>& drops);

}  // namespace services
