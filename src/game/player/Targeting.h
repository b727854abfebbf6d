#pragma once
#include "game/player/document/PlayerData.h"
#include "game/shared/Targeting.h"

namespace game::library {
struct BankLibItem;
}

namespace game::player {

// Whether a row of a table or of the server is for this player.
bool CheckTargeting(const std::vector<shared::ResponseTargeting>& targeting, const PlayerData& player,
                    const std::string& locale);
// Whether `wide` admits everybody whom the other list admits.
bool IsTargetingAsWide(const std::vector<shared::ResponseTargeting>& wide,
                       const std::vector<shared::ResponseTargeting>& narrow);

// Offers that are shown so many times in a range of levels: brings the offer's counter to the range that the player is
// in. False if it is in none.
bool CheckAndUpdateLevelShowRange(const library::BankLibItem& bankLibItem, PlayerData& player);
// Gives a counter to an offer that stood there before it had ranges: it counts as shown once.
void CheckAndAddNewLevelRangeDataForOldOffer(const library::BankLibItem& bankLibItem, PlayerData& player);

}  // namespace game::player
