#pragma once
#include "game/shared/Rewards.h"

namespace game::library {

// One of several rewards, by chance, and which of them it is; -1: none could be picked.
struct PickedDrop {
    std::vector<shared::DropData> drop;
    int index = -1;

    template <class Reward>
    static PickedDrop From(const std::vector<Reward>& rewards) {
        std::vector<int> weights;
        weights.reserve(rewards.size());
        for (auto& reward : rewards) weights.push_back(reward.weight);
        const int index = PickIndex(weights);
        if (index < 0) return {};
        return {rewards[static_cast<size_t>(index)].drop, index};
    }

private:
    static int PickIndex(const std::vector<int>& weights);
};

}  // namespace game::library
