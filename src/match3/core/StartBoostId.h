#pragma once

namespace match3 {

// What a player may take into a level.
enum class StartBoostId { ColorBomb = 0, Coin = 1, CatBomb = 2, LineAndBomb = 3 };

}  // namespace match3
