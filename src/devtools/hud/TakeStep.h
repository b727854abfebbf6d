#pragma once
#include <fmt/format.h>

#include "devtools/steps/Step.h"

namespace devtools {

// What the tool `player` does, done from a panel: TakeStep("win", 3, 12) is its "win:3:12".
template <class... Numbers>
Refusal TakeStep(std::string step, const Numbers&... numbers) {
    auto* player = game::player::Player::Instance();
    if (!player) return "there is no player now";
    ((step += fmt::format(":{}", numbers)), ...);
    return Step::Take(*player, step);
}

}  // namespace devtools
