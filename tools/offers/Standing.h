#pragma once
#include <functional>
#include <vector>

#include "game/player/document/OfferData.h"

// Special offers as if the player had met them a while ago, whatever the scheduler would say: to be looked at, and
// tried out.
namespace offers {

struct Standing {
    game::shared::BankType kind;
    int left = 0;      // seconds until the offer ends; 0: it has just begun
    size_t first = 0;  // which of the kind's packs is sold; for the offer with a picture the first of two
    std::function<void(game::player::SpecialOfferItem&)> change = {};
};

// Lets these offers stand and no others. Their pictures come some frames later.
void Stand(const std::vector<Standing>& all);
bool AreReady();  // whether all of them can be shown

}  // namespace offers
