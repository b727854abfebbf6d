/*
 * Answers questions about zones: their order, the map they share and the levels they hold. Zones
 * on one map are those with the same pictureMap, and the methods about a map build on
 * GetAllZonesInMapByZone. Those about usual levels go through UsualLevelsOf, which needs the
 * LevelLibrary to be loaded, since a zone only has ids. GetAllZonesBeforeLevel also needs the
 * player's progress.
 */
#include "game/library/map/ZoneLibrary.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Ordered.h"
#include "game/library/map/LevelLibrary.h"
#include "game/shared/PlayerFacts.h"

namespace game::library {

namespace {

bool HasLevel(const ZoneLibItem& zone, int levelId) { return std::ranges::count(zone.levels, levelId) > 0; }

Row<ZoneLibItem> FirstOf(const ZoneLibrary::Items& zones) {
    // Compares the order of each zone, so the list needn't be sorted. An empty one gives null.
    auto first = std::ranges::min_element(zones, {}, [](auto& zone) { return zone->order; });
    return first == zones.end() ? nullptr : *first;
}
Row<ZoneLibItem> LastOf(const ZoneLibrary::Items& zones) {
    auto last = std::ranges::max_element(zones, {}, [](auto& zone) { return zone->order; });
    return last == zones.end() ? nullptr : *last;
}

LevelLibrary::Items UsualLevelsOf(const ZoneLibItem& zone) {
    LevelLibrary::Items levels;
    // Ids without a row are passed over like event levels, and the rest keep the zone's own
    // sequence.
    for (int id : zone.levels)
        if (auto level = LevelLibrary::Instance()->GetItem(id); level && level->IsUsual()) levels.push_back(level);
    return levels;
}

}  // namespace

Row<ZoneLibItem> ZoneLibrary::FirstZone() const { return FirstOf(EnumerateItems()); }
Row<ZoneLibItem> ZoneLibrary::LastZone() const { return LastOf(EnumerateItems()); }

Row<ZoneLibItem> ZoneLibrary::GetItemByOrder(int order) const {
    return FindItem([=](auto& zone) { return zone.order == order; });
}
Row<ZoneLibItem> ZoneLibrary::GetZoneByLevel(int levelId) const {
    return FindItem([=](auto& zone) { return HasLevel(zone, levelId); });
}

ZoneLibrary::Items ZoneLibrary::GetAllZonesBeforeLevel(bool inclusive) const {
    const auto& levels = LevelLibrary::Instance()->LevelsByOrder();
    const auto order = static_cast<size_t>(shared::PlayerFacts::Instance()->CurrentLevelOrder());
    // A number past the end or a place without a level gives no current zone, and so an empty
    // result. A negative number becomes a huge one in the cast and ends the same way.
    const auto current = order < levels.size() && levels[order] ? GetZoneByLevel(levels[order]->id) : nullptr;
    Items before;
    if (!current) return before;
    for (auto& zone : EnumerateItems()) {
        const bool isBefore = zone->order < current->order;
        if (isBefore || inclusive) before.push_back(zone);
        // Counts on the zones coming by rising order, as it stops at the first that isn't before
        // the current one. With zones 1 to 4 and the player in 3, the result is 1 and 2, or 1, 2
        // and 3 if inclusive.
        if (!isBefore) break;
    }
    return before;
}

ZoneLibrary::Items ZoneLibrary::GetAllZonesInMapByZone(const ZoneLibItem& zone) const {
    return FindItems([&](auto& other) { return other.pictureMap == zone.pictureMap; });
}
Row<ZoneLibItem> ZoneLibrary::GetFirstZoneOfMap(const ZoneLibItem& zone) const {
    return FirstOf(GetAllZonesInMapByZone(zone));
}
Row<ZoneLibItem> ZoneLibrary::GetLastZoneOfMap(const ZoneLibItem& zone) const {
    return LastOf(GetAllZonesInMapByZone(zone));
}
std::vector<int> ZoneLibrary::GetAllLevelsInMapByZone(const ZoneLibItem& zone) const {
    std::vector<int> levels;
    // Event levels are included here, unlike in the methods below.
    for (auto& other : GetAllZonesInMapByZone(zone))
        levels.insert(levels.end(), other->levels.begin(), other->levels.end());
    return levels;
}

std::vector<int> ZoneLibrary::GetUsualLevelsInZone(const ZoneLibItem& zone) const {
    std::vector<int> ids;
    for (auto& level : UsualLevelsOf(zone)) ids.push_back(level->id);
    return ids;
}
int ZoneLibrary::GetMinLevelInZone(const ZoneLibItem& zone) const {
    const auto levels = UsualLevelsOf(zone);
    // Compares places on the map but returns an id: if level 57 is at point 3 and level 12 at
    // point 4, the result is 57.
    return levels.empty() ? 0 : (*std::ranges::min_element(levels, {}, [](auto& level) { return level->pointId; }))->id;
}
int ZoneLibrary::GetMaxLevelInZone(const ZoneLibItem& zone) const {
    const auto levels = UsualLevelsOf(zone);
    return levels.empty() ? 0 : (*std::ranges::max_element(levels, {}, [](auto& level) { return level->pointId; }))->id;
}

bool ZoneLibrary::IsValid(const std::vector<ZoneLibItem>& items) const {
    OrderedSet<int> orders;
    for (auto& zone : items) {
        // Two zones with one order would leave it open which of them is first, last or found by
        // GetItemByOrder.
        if (orders.insert(zone.order)) continue;
        logs::Error("zone {}: another one has order {} already", zone.id, zone.order);
        return false;
    }
    return true;
}

}  // namespace game::library
