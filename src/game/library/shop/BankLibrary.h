#pragma once
#include "game/library/BundleLibrary.h"
#include "game/shared/BankType.h"
#include "game/shared/Rewards.h"
#include "game/shared/Targeting.h"

namespace game::library {

struct LevelShowRange {  // the numbers of the first and last level; -1 leaves an end open
    int min = 0, max = 0;
    FIELDS(min, max)
};

// Products for real money: packs of the shop, and offers of all kinds.
struct BankLibItem : BaseLibItem {
    std::vector<shared::ResponseTargeting> targeting;
    float price = 0, usdPrice = 0;
    std::string identificator;  // the store's id of the product
    std::vector<shared::DropData> drop;
    shared::BankType type{};
    int bundle = 0;    // the bundle with the product's pictures; 0: none
    int discount = 0;  // how many percent off the product claims

    // Offers: how often they can be bought and shown (0: always), and for how many seconds they stand, and rest after
    // a purchase, or without one.
    int limitShop = 0, limitShow = 0;
    int duration = 0, cdShop = 0, cdTimeout = 0;
    int sequence = 0;  // the product's place among those of its kind
    std::vector<LevelShowRange> showRanges;

    // The piggy bank: keys that it has to hold to be opened, that it can hold, and that each turn left over brings.
    int minCurrency = 0, maxCurrency = 0, coef = 0;
    std::string description;
    FIELDS_AFTER(BaseLibItem, targeting, price, usdPrice, identificator, drop, type, bundle, discount, limitShop,
                 limitShow, duration, cdShop, cdTimeout, sequence, showRanges, minCurrency, maxCurrency, coef,
                 description)

    Row<shared::BundleLibItem> Bundle() const { return BundleLibrary::Instance()->GetItem(bundle); }
};

class BankLibrary final : public BaseItemListLibrary<BankLibrary, BankLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<BankLibItem> GetItemByStoreId(const std::string& storeId) const;
    Items GetItemsByType(shared::BankType type) const;
};

// What holds for all offers of a kind.
struct BankTypeLibItem : BaseLibItem {  // the row's id is the kind of offer
    int displayVariant = 0;
    std::vector<shared::BankType> incompatibility;  // kinds that may not be offered at the same time
    FIELDS_AFTER(BaseLibItem, displayVariant, incompatibility)
};

class BankTypeLibrary final : public BaseItemListLibrary<BankTypeLibrary, BankTypeLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    using BaseItemListLibrary::GetItem;
    Row<BankTypeLibItem> GetItem(shared::BankType type) const { return GetItem(static_cast<int>(type)); }
};

}  // namespace game::library
