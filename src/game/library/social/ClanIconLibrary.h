#pragma once
#include "game/library/BaseLibrary.h"

namespace game::library {

struct ClanIconLibItem : BaseLibItem {
    struct Colors {
        std::string bg, icon;  // colours of background and icon, as six hexadecimal digits
        FIELDS(bg, icon)
    };

    std::string fileName;
    std::vector<Colors> colors;  // the emblem's colours; only the first entry counts
    FIELDS_AFTER(BaseLibItem, fileName, colors)
};

class ClanIconLibrary final : public BaseItemListLibrary<ClanIconLibrary, ClanIconLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
};

}  // namespace game::library
