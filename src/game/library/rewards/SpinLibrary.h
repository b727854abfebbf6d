/*
 * Describes the spins of the roulette. Free spins are found by day number and paid ones by slot,
 * and both draw from their rewards by weight through PickedDrop. A paid spin also leads to the
 * bank product as which it is sold.
 */
#pragma once
#include "game/library/rewards/PickedDrop.h"
#include "game/library/shop/BankLibrary.h"

namespace game::library {

// What a spin of the roulette can bring.
struct BaseSpinLibItem : BaseLibItem {
    // PickedDrop::From uses the names weight and drop, so both must stay.
    struct Reward {
        int weight = 0;
        std::vector<shared::DropData> drop;
        FIELDS(weight, drop)
    };
    // An empty list makes the draw return index -1 and no drop.
    std::vector<Reward> rewards;
    FIELDS_AFTER(BaseLibItem, rewards)

    PickedDrop GetDropDataByWeight() const { return PickedDrop::From(rewards); }
};

struct FreeSpinLibItem : BaseSpinLibItem {
    int dayNumber = 0;
    FIELDS_AFTER(BaseSpinLibItem, dayNumber)
};

class FreeSpinLibrary final : public BaseItemListLibrary<FreeSpinLibrary, FreeSpinLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    // The index is compared with dayNumber, not with the row's place in the table.
    Row<FreeSpinLibItem> GetByIndex(int index) const {
        return FindItem([=](auto& item) { return item.dayNumber == index; });
    }
};

struct PaidSpinLibItem : BaseSpinLibItem {
    int slot = 0;
    int bankId = 0;  // the product as which the spin is sold
    // Belongs to the row itself; the draw by weight reads only rewards.
    std::vector<shared::DropData> drop;
    FIELDS_AFTER(BaseSpinLibItem, slot, bankId, drop)

    Row<library::BankLibItem> BankLibItem() const { return BankLibrary::Instance()->GetItem(bankId); }
};

class PaidSpinLibrary final : public BaseItemListLibrary<PaidSpinLibrary, PaidSpinLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<PaidSpinLibItem> GetBySlot(int slot) const {
        return FindItem([=](auto& item) { return item.slot == slot; });
    }
};

}  // namespace game::library
