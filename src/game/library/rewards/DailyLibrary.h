#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"
#include "game/shared/Targeting.h"

namespace game::library {

// A week of the daily bonus.
struct DailyLibItem : BaseLibItem {
    struct Day {
        std::vector<shared::DropData> dayDrop;
        FIELDS(dayDrop)
    };

    int typeId = 0;
    std::vector<shared::ResponseTargeting> targeting;
    std::vector<Day> days;
    FIELDS_AFTER(BaseLibItem, typeId, targeting, days)
};

class DailyLibrary final : public BaseItemListLibrary<DailyLibrary, DailyLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
    static constexpr int FIRST_WEEK = 1, CYCLICAL = 2;  // ids: the player's first week, and all others

    bool IsValid(const std::vector<DailyLibItem>& items) const override;  // whether both weeks have all their days
};

}  // namespace game::library
