#pragma once
#include <set>

#include "game/library/shop/MarketLibrary.h"
#include "game/meta/offers/SpecialOfferController.h"

namespace game::meta {

// Two packs for money and one for keys, side by side: each covers a part of a picture, and shows it once it is bought.
// With all three bought the offer is over; until then it forgets with each new beginning what was bought of it.
//
// Those that belong together share a bundle of pictures.
class WithImageSpecialOfferController final : public SpecialOfferController {
public:
    static constexpr shared::BankType TYPE = shared::BankType::WithImage;
    enum class OfferSubItemType { Bank = 0, Market = 1 };

    WithImageSpecialOfferController() : SpecialOfferController(TYPE) {}

    std::vector<Pack> CurrentBankItems() const;                      // the two packs for money, while the offer stands
    library::Row<library::MarketLibItem> CurrentMarketItem() const;  // the pack for keys; null if there is none
    // Whether this part was bought since the offer last began.
    bool TestSubItemBought(OfferSubItemType subItemType, int subItemId) const;
    // Notes that a part was bought, and says whether it was the last one.
    bool OnSubItemBought(OfferSubItemType subItemType, int subItemId);

    void ActivatePrepared(int64_t time) override;
    void AutoBuyBankItemForPendingPurchase(const BankLibItem& bankItem) override;

private:
    struct Trio {
        Pack first, second;
        library::Row<library::MarketLibItem> market;
    };

    Pack PrepareNextMainBankItemForActivation() override;
    bool IsWithinLimits(const Trio& trio) const;
    static bool IsKnown(const Trio& trio);
    bool TestDataIsConsistent(int64_t time) override;
    void ResetDataConsistency() override;
    void AddShowCount() override;
    void ReturnToFullBuyCount() override;
    bool IsPartOfIt(OfferSubItemType subItemType, int subItemId) const;
    bool IsAllBought() const;
    void CloseAfter(OfferSubItemType subItemType, int subItemId);
    void ComplainOnce(const char* what, const BankLibItem& bankItem);

    Trio _prepared;
    std::set<int> _complainedOf;  // ids of packs about which the log has been told
};

}  // namespace game::meta
