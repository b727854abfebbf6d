#pragma once
#include "game/library/BaseLibrary.h"

namespace game::library {

// Mails that suggest to invite friends (1), and to ask them (2).
struct FakeMailLibItem : BaseLibItem {
    std::string textBody, textButton;
    int platformAction = 0;
    FIELDS_AFTER(BaseLibItem, textBody, textButton, platformAction)
};

class FakeMailLibrary final : public BaseItemListLibrary<FakeMailLibrary, FakeMailLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
};

}  // namespace game::library
