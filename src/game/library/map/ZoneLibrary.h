#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"

namespace game::library {

struct ZoneLibItem : BaseLibItem {
    std::vector<int> levels;             // ids of usual and event levels
    int pictureMap = 0;                  // the bundle of the map that it is drawn on; other zones may be on it too
    std::vector<shared::DropData> drop;  // for finishing it
    int order = 0;                       // its place among the zones
    FIELDS_AFTER(BaseLibItem, levels, pictureMap, drop, order)
};

class ZoneLibrary final : public BaseItemListLibrary<ZoneLibrary, ZoneLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<ZoneLibItem> FirstZone() const;
    Row<ZoneLibItem> LastZone() const;
    Row<ZoneLibItem> GetItemByOrder(int order) const;
    Row<ZoneLibItem> GetZoneByLevel(int levelId) const;
    Items GetAllZonesBeforeLevel(bool inclusive) const;  // the player's current one

    // Of the map that the zone is on.
    Items GetAllZonesInMapByZone(const ZoneLibItem& zone) const;
    Row<ZoneLibItem> GetFirstZoneOfMap(const ZoneLibItem& zone) const;
    Row<ZoneLibItem> GetLastZoneOfMap(const ZoneLibItem& zone) const;
    std::vector<int> GetAllLevelsInMapByZone(const ZoneLibItem& zone) const;

    // Ids of usual levels; 0 if the zone has none.
    std::vector<int> GetUsualLevelsInZone(const ZoneLibItem& zone) const;
    int GetMinLevelInZone(const ZoneLibItem& zone) const;
    int GetMaxLevelInZone(const ZoneLibItem& zone) const;

    bool IsValid(const std::vector<ZoneLibItem>& items) const override;
};

}  // namespace game::library
