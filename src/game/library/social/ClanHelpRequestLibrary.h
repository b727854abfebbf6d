#pragma once
#include "game/library/BaseLibrary.h"

namespace game::library {

enum class ClanHelpRequestType { Lives = 1, Turns = 2 };

// What members of a clan may ask the others for.
struct ClanHelpRequestLibItem : BaseLibItem {
    ClanHelpRequestType mailId{};
    int maxCount = 0;  // how often members can help one request
    int lifetime = 0;  // seconds until the player may ask again
    FIELDS_AFTER(BaseLibItem, mailId, maxCount, lifetime)
};

class ClanHelpRequestLibrary final : public BaseItemListLibrary<ClanHelpRequestLibrary, ClanHelpRequestLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<ClanHelpRequestLibItem> GetItemByMailType(ClanHelpRequestType mailType) const {
        return FindItem([=](auto& item) { return item.mailId == mailType; });
    }
};

}  // namespace game::library
