/*
 * Checks that the market's goods hold what levels rely on, and finds goods by the boost they bring
 * or by the bundle that pictures them. The check and the search by boost share one test, so both
 * agree on what bringing a boost means.
 */
#include "game/library/shop/MarketLibrary.h"

#include "base/Log.h"

namespace game::library {

// One matching entry in one of the item's drops is enough; only the boost's id is compared, not
// how many come with it.
static bool Brings(const MarketLibItem& item, int boostId) {
    return std::ranges::any_of(item.drop, [=](const shared::DropData& drop) {
        return std::ranges::count(drop.data.boost, boostId, &shared::BoostCount::boostID) > 0;
    });
}

bool MarketLibrary::IsValid(const std::vector<MarketLibItem>& items) const {
    for (int id : OUT_OF_TURNS_IDS)
        if (std::ranges::count(items, id, &MarketLibItem::id) == 0) {
            logs::Error("market: there is no {}, which levels ask for", id);
            return false;
        }
    // One item may cover both boosts, or each may come from another.
    for (int boostId : {ID_TIMER_BOMB_LOSE, ID_GLOVE})
        if (std::ranges::none_of(items, [=](auto& item) { return Brings(item, boostId); })) {
            logs::Error("market: nothing brings boost {}, which levels ask for", boostId);
            return false;
        }
    return true;
}

Row<MarketLibItem> MarketLibrary::GetItemWithBoostDrop(int boostId) const {
    return FindItem([=](auto& item) { return Brings(item, boostId); });
}

Row<MarketLibItem> MarketLibrary::GetItemByBundle(const shared::BundleLibItem* bundle) const {
    if (!bundle) return nullptr;
    // An item has to match the id and also find its bundle's row, so an id that leads to no row is
    // never a match.
    return FindItem([=](auto& item) { return item.bundle == bundle->id && item.Bundle(); });
}

}  // namespace game::library
