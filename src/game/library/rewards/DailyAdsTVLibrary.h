#pragma once
#include "game/library/BaseLibrary.h"
#include "game/library/rewards/PickedDrop.h"
#include "game/shared/Targeting.h"

namespace game::library {

// Rewards for watching adverts, one after another.
struct DailyAdsTVLibItem : BaseLibItem {
    struct Reward {
        int weight = 0;
        int viewers = 0;  // how many adverts open a reward; the number in the first row counts for all
        std::vector<shared::DropData> drop;
        FIELDS(weight, viewers, drop)
    };

    int repeat = 0;  // what the timer shows while this reward is the next one
    std::vector<shared::ResponseTargeting> targeting;
    std::vector<Reward> rewards;
    FIELDS_AFTER(BaseLibItem, repeat, targeting, rewards)

    PickedDrop GetDropDataByWeight() const;
    const std::vector<shared::DropData>& GetDropDataById(int id) const {  // the reward at the index that was picked
        return rewards.at(static_cast<size_t>(id)).drop;
    }
};

class DailyAdsTVLibrary final : public BaseItemListLibrary<DailyAdsTVLibrary, DailyAdsTVLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Items GetItemsByIds(const std::vector<int>& ids) const;
    Items GetSuitableItems() const;  // the rewards for this player, three at most
};

}  // namespace game::library
