#pragma once
#include "game/library/BaseLibrary.h"

namespace game::library {

// Limits of the gifts that friends send each other.
struct MailLibItem : BaseLibItem {
    int incomingLimit = 0;    // how many gifts a player can take in a day
    bool uniqueSend = false;  // whether each friend can get only one a day
    FIELDS_AFTER(BaseLibItem, incomingLimit, uniqueSend)
};

class MailLibrary final : public BaseItemListLibrary<MailLibrary, MailLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
    static constexpr int LivesLibItem = 1, TurnsLibItem = 2;  // ids
};

}  // namespace game::library
