/*
 * Finds statues by what they have in common with a zone or level: the same map bundle, or a level
 * id in their list. Where one statue is asked for, sharing a single level is enough.
 */
#include "game/library/map/StatueLibrary.h"

#include <algorithm>

#include "game/library/map/ZoneLibrary.h"

namespace game::library {

StatueLibrary::Items StatueLibrary::GetAllInMap(const ZoneLibItem& zone) const {
    return FindItems([&](auto& statue) { return statue.art_main == zone.pictureMap; });
}
Row<StatueLibItem> StatueLibrary::GetInZone(const ZoneLibItem& zone) const {
    return FindItem(
        [&](auto& statue) { return std::ranges::find_first_of(statue.levels, zone.levels) != statue.levels.end(); });
}
Row<StatueLibItem> StatueLibrary::GetByLevel(int levelId) const {
    return FindItem([=](auto& statue) { return std::ranges::count(statue.levels, levelId) > 0; });
}

}  // namespace game::library
