#pragma once
#include <functional>
#include <vector>

#include "game/player/document/OfferData.h"

// Special offers as if the player had met them a while ago, whatever the scheduler would say: to be looked at, and
// tried out.
namespace offers {

struct Standing {
    game::shared::BankType kind;
    int left = 0;      // seconds; 0: it has just begun
    size_t first = 0;  // among the kind's packs, the one that is sold; of a picture the first of two
    std::function<void(game::player::SpecialOfferItem&)> change = {};
};

// These and no others. Their pictures come some frames later.
void Stand(const std::vector<Standing>& all);
bool AreReady();  // to be shown

}  // namespace offers
