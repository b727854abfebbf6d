/*
 * Accepts the daily bonus only if the first and the cyclical week both have at least seven days;
 * the first week that fails is logged and ends the check.
 */
#include "game/library/rewards/DailyLibrary.h"

#include "base/Log.h"

namespace game::library {

bool DailyLibrary::IsValid(const std::vector<DailyLibItem>& items) const {
    constexpr size_t DaysPerWeek = 7;
    for (int id : {FIRST_WEEK, CYCLICAL}) {
        auto week = std::ranges::find(items, id, &DailyLibItem::id);
        if (week != items.end() && week->days.size() >= DaysPerWeek) continue;
        logs::Error("daily: week {} needs {} days", id, DaysPerWeek);
        return false;
    }
    return true;
}

}  // namespace game::library
