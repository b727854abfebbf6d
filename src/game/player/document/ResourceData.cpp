/*
 * Brings 64-bit sums back to int by clamping, not wrapping: two boosts of 2,000,000,000 total
 * 2,147,483,647.
 */
#include "game/player/document/ResourceData.h"

#include <algorithm>
#include <limits>

namespace game::player {

int Within32Bits(int64_t value) {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<int64_t>(value, Limits::min(), Limits::max()));
}

int BoostData::TotalCount() const {
    int64_t sum = 0;
    for (auto& boost : boosts) sum += boost.count;
    return Within32Bits(sum);
}

}  // namespace game::player
