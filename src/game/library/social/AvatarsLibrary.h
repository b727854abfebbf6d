#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Targeting.h"

namespace game::library {

struct AvatarsLibItem : BaseLibItem {
    struct TypeOfReceipt {
        std::string type;  // "purchase", "empty" if everybody has it; any other is earned
        int purchase = 0;  // the row of the market that sells it
        std::vector<shared::ResponseTargeting> achievement;
        FIELDS(type, purchase, achievement)
    };

    std::string fileName;  // the picture's file; "ava_fb" is the player's own picture from the social network
    int order = 0;
    TypeOfReceipt typeOfReceipt;
    FIELDS_AFTER(BaseLibItem, fileName, order, typeOfReceipt)
};

class AvatarsLibrary final : public BaseItemListLibrary<AvatarsLibrary, AvatarsLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
};

}  // namespace game::library
