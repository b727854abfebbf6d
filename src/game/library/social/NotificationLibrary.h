#pragma once
#include "game/library/BaseLibrary.h"

namespace game::library {

// Texts that the device shows while the game is closed.
struct NotificationLibItem : BaseLibItem {
    struct NotificationText {
        int uniqId = 0;
        std::string title, message;
        FIELDS(uniqId, title, message)
    };

    std::string name;                    // "lives.respawn"; "offline.7d" after seven days away
    std::vector<NotificationText> text;  // texts of which one is shown, by chance
    int priority = 0;
    bool clearFlag = false;
    FIELDS_AFTER(BaseLibItem, name, text, priority, clearFlag)
};

class NotificationLibrary final : public BaseItemListLibrary<NotificationLibrary, NotificationLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<NotificationLibItem> GetItemByIdentifier(const std::string& identifier) const {
        return FindItem([&](auto& item) { return item.name == identifier; });
    }
};

}  // namespace game::library
