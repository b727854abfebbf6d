#include "game/library/shop/MarketLibrary.h"

namespace game::library {

Row<MarketLibItem> MarketLibrary::GetItemWithBoostDrop(int boostId) const {
    return FindItem([=](auto& item) {
        for (auto& drop : item.drop)
            if (std::ranges::find(drop.data.boost, boostId, &shared::BoostCount::boostID) != drop.data.boost.end())
                return true;
        return false;
    });
}

Row<MarketLibItem> MarketLibrary::GetItemByBundle(const shared::BundleLibItem* bundle) const {
    if (!bundle) return nullptr;
    return FindItem([=](auto& item) { return item.bundle == bundle->id && item.Bundle(); });
}

}  // namespace game::library
