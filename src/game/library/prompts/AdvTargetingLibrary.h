#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/EAdsPlace.h"
#include "game/shared/Rewards.h"
#include "game/shared/Targeting.h"

namespace game::library {

// Who sees adverts at a place of the game, how often, and for what.
struct AdvTargetingLibItem : BaseLibItem {
    std::vector<shared::ResponseTargeting> targeting;
    shared::EAdsPlace type{};
    int maxViewCount = 0;
    int cooldown = 0;  // seconds since the last one between levels
    std::vector<shared::DropData> drop;
    int order = 0;  // of several rows that fit, the one with the highest order counts
    FIELDS_AFTER(BaseLibItem, targeting, type, maxViewCount, cooldown, drop, order)
};

class AdvTargetingLibrary final : public BaseItemListLibrary<AdvTargetingLibrary, AdvTargetingLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    // The row that holds for this player.
    Row<AdvTargetingLibItem> GetItemByTargeting(shared::EAdsPlace adsPlace) const;
};

}  // namespace game::library
