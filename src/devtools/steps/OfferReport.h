#pragma once
#include <cstdint>
#include <string>

#include "game/meta/offers/SpecialOfferController.h"

namespace game::player {
class Player;
}

namespace devtools {

std::string MomentText(int64_t time);                        // "Tue 14 Nov 22:13", in UTC
std::string NameOf(const game::library::BankLibItem& pack);  // "Single 311 (bag)"
std::string ReportOffers(game::player::Player& player);      // a line for each pack, with what keeps it back

}  // namespace devtools
