#pragma once
#include <cstdint>
#include <string>

namespace game::shared {

// How a player is called on the screen: by the name he has typed, or by his number as "Player_12".
std::string NameOf(const std::string& nick, int64_t uid);

inline constexpr size_t LongestClanName = 30;
std::string ClanNameOf(const std::string& title);  // how a clan is called on the screen

}  // namespace game::shared
