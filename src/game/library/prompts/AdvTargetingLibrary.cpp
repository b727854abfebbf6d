/*
 * Picks the advert row for a place: among rows of that place whose targeting fits the player, the
 * highest order wins.
 */
#include "game/library/prompts/AdvTargetingLibrary.h"

#include <algorithm>

#include "game/shared/PlayerFacts.h"

namespace game::library {

Row<AdvTargetingLibItem> AdvTargetingLibrary::GetItemByTargeting(shared::EAdsPlace adsPlace) const {
    const Items suitable = FindItems([=](auto& item) {
        return item.type == adsPlace && shared::PlayerFacts::Instance()->CheckTargeting(item.targeting);
    });
    // Equal orders leave the first row of the list in front.
    auto best = std::ranges::max_element(suitable, {}, [](auto& item) { return item->order; });
    return best == suitable.end() ? nullptr : *best;
}

}  // namespace game::library
