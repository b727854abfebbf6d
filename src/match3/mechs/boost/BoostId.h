#pragma once
#include <array>
#include <utility>

namespace match3 {

// The boosters that a player may use in a level.
struct BoostId {
    static constexpr int WHIP = 1;
    static constexpr int MAUL = 2;
    static constexpr int LINE_TRANSFORMER = 6;
    static constexpr int PAW = 11;
    static constexpr int REVERT_TURN = 14;
    static constexpr int BROOM = 31;

    static constexpr std::array allList{WHIP, MAUL, LINE_TRANSFORMER, PAW, REVERT_TURN, BROOM};

    // Each with the id of the same booster in the player's inventory and in the configuration.
    static constexpr std::array<std::pair<int, int>, 6> convertedBoosts{
        {{WHIP, 1}, {MAUL, 17}, {LINE_TRANSFORMER, 2}, {PAW, 3}, {REVERT_TURN, 4}, {BROOM, 8}}};
    static constexpr int InventoryIdOf(int boostId) {  // that other id; 0 if there is no such booster
        for (const auto& [id, inventoryId] : convertedBoosts)
            if (id == boostId) return inventoryId;
        return 0;
    }
};

}  // namespace match3
