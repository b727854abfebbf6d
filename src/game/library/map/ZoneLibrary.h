#pragma once
#include "game/library/BaseLibrary.h"
#include "game/shared/Rewards.h"

namespace game::library {

struct ZoneLibItem : BaseLibItem {
    std::vector<int> levels;  // ids of usual and event levels
    int pictureMap = 0;       // the bundle of the map on which the zone is drawn; other zones may be on it, too
    std::vector<shared::DropData> drop;  // the reward for finishing the zone
    int order = 0;                       // the zone's place among all zones
    FIELDS_AFTER(BaseLibItem, levels, pictureMap, drop, order)
};

class ZoneLibrary final : public BaseItemListLibrary<ZoneLibrary, ZoneLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;

    Row<ZoneLibItem> FirstZone() const;
    Row<ZoneLibItem> LastZone() const;
    Row<ZoneLibItem> GetItemByOrder(int order) const;
    Row<ZoneLibItem> GetZoneByLevel(int levelId) const;
    // The zones up to the player's next level, with or without the one that it is in.
    Items GetAllZonesBeforeLevel(bool inclusive) const;

    // All zones of the map on which this zone is.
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
