#pragma once
#include <optional>
#include <string>

#include "core/Action.h"
#include "game/player/rewards/Drops.h"

namespace ui {

// Hands over what was given from outside: by the server, or by a store that had been paid. With the number of a
// transaction it is the player's already; else it becomes so when it is taken.
void OpenAdminDropWindow(const std::string& title, const std::string& text, const game::player::Drops& drops,
                         std::optional<int> transaction, core::Action onClosed);

}  // namespace ui
