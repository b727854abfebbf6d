#include "game/library/rewards/PickedDrop.h"

#include <algorithm>
#include <climits>
#include <numeric>

#include "engine/Random.h"

namespace game::library {

// The draw begins at 1, so the first reward of a list is a little rarer than its weight says. It picks a weight; among
// the rewards of that weight chance decides.
int PickedDrop::PickIndex(const std::vector<int>& weights) {
    const int64_t total = std::accumulate(weights.begin(), weights.end(), int64_t{0});
    int64_t draw = 1 + engine::random::Below(static_cast<int>(std::clamp<int64_t>(total - 1, 1, INT_MAX)));
    auto hit = std::ranges::find_if(weights, [&](int weight) { return (draw -= weight) < 0; });
    if (hit == weights.end()) return -1;
    std::vector<int> equals;
    for (size_t i = 0; i < weights.size(); ++i)
        if (weights[i] == *hit) equals.push_back(static_cast<int>(i));
    return equals[static_cast<size_t>(engine::random::Below(static_cast<int>(equals.size())))];
}

}  // namespace game::library
