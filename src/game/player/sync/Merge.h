#pragma once
#include "game/player/document/PlayerData.h"

namespace game::player {

// Two copies of one player have gone apart, and one was chosen: takes over from the other what no copy may lose.
void MergeInto(PlayerData& chosen, const PlayerData& other);

// Whether the player has done something since then, or only what changes by itself has changed.
bool HasPlayed(const PlayerData& before, PlayerData now);

}  // namespace game::player
