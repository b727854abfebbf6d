#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"

namespace game::library {

struct ZoneLibItem;

struct StatueLibItem : BaseLibItem {
    std::string description;
    std::vector<int> levels;  // ids of the levels that earn the statue
    std::vector<shared::DropData> drop;
    int art_main = 0;  // the bundle of the map on which the statue stands, like a zone's pictureMap
    FIELDS_AFTER(BaseLibItem, description, levels, drop, art_main)
};

class StatueLibrary final : public BaseItemListLibrary<StatueLibrary, StatueLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Items GetAllInMap(const ZoneLibItem& zone) const;
    Row<StatueLibItem> GetInZone(const ZoneLibItem& zone) const;
    Row<StatueLibItem> GetByLevel(int levelId) const;
};

}  // namespace game::library
