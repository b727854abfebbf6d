#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"
#include "game/shared/Targeting.h"

namespace game::library {

// Gifts that each player gets once, on the map.
struct RewardLibItem : BaseLibItem {
    std::string text;
    std::vector<shared::ResponseTargeting> targeting;
    std::vector<shared::DropData> drop;
    FIELDS_AFTER(BaseLibItem, text, targeting, drop)
};

class RewardLibrary final : public BaseItemListLibrary<RewardLibrary, RewardLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
};

}  // namespace game::library
