#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"

namespace game::library {

// What inviting friends through the social network (1), and asking them (2), brings.
struct PlatformActionLibItem : BaseLibItem {
    struct DropList {
        int limit = 0;                       // how many friends count
        std::vector<shared::DropData> drop;  // the reward for each friend
        FIELDS(limit, drop)
    };
    struct PlatformParam {
        std::string message, requestId;
        std::vector<DropList> dropList;
        FIELDS(message, requestId, dropList)
    };
    struct PlatformItem {
        int id = 0;
        std::string type;
        std::vector<PlatformParam> param;
        FIELDS(id, type, param)
    };

    PlatformItem action;
    FIELDS_AFTER(BaseLibItem, action)
};

class PlatformActionLibrary final : public BaseItemListLibrary<PlatformActionLibrary, PlatformActionLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
};

}  // namespace game::library
