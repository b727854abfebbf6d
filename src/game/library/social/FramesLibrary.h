#pragma once
#include "game/library/BaseLibrary.h"

namespace game::library {

// Frames for avatars. Sold by the market if marketId is above 0, else by the bank if bankId is.
struct FramesLibItem : BaseLibItem {
    std::string fileName;
    int marketId = 0, bankId = 0;
    int order = 0;
    FIELDS_AFTER(BaseLibItem, fileName, marketId, bankId, order)
};

class FramesLibrary final : public BaseItemListLibrary<FramesLibrary, FramesLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
};

}  // namespace game::library
