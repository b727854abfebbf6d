#pragma once
#include "game/library/BundleLibrary.h"
#include "game/shared/Rewards.h"

namespace game::library {

// Goods for the game's own currency.
struct MarketLibItem : BaseLibItem {
    std::vector<shared::PriceData> price;
    std::vector<shared::DropData> drop;
    int bundle = 0;  // the bundle with the pictures of the goods; 0: none
    FIELDS_AFTER(BaseLibItem, price, drop, bundle)

    Row<shared::BundleLibItem> Bundle() const { return BundleLibrary::Instance()->GetItem(bundle); }
};

class MarketLibrary final : public BaseItemListLibrary<MarketLibrary, MarketLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
    // What is for sale to whoever is out of turns: the first time in a level, the second time, and from then on.
    static constexpr int OUT_OF_TURNS_IDS[] = {12, 14, 15};
    // Whether these are there, and what saves a level.
    bool IsValid(const std::vector<MarketLibItem>& items) const override;

    // What saves a level that a timer bomb or a snitch has lost, by inventory ids.
    static constexpr int ID_TIMER_BOMB_LOSE = 5, ID_GLOVE = 7;

    Row<MarketLibItem> GetItemWithBoostDrop(int boostId) const;
    Row<MarketLibItem> GetItemByBundle(const shared::BundleLibItem* bundle) const;
};

}  // namespace game::library
