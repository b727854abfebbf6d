/*
 * Draws a reward from a row, and selects rows by id or by the player's targeting.
 */
#include "game/library/rewards/DailyAdsTVLibrary.h"

#include "game/shared/PlayerFacts.h"

namespace game::library {

PickedDrop DailyAdsTVLibItem::GetDropDataByWeight() const {
    // A lone reward skips the draw, which could miss it: with weight 1 the draw starts at 1, and 1
    // - 1 isn't below 0.
    if (rewards.size() == 1) return {rewards.front().drop, 0};
    return PickedDrop::From(rewards);
}

DailyAdsTVLibrary::Items DailyAdsTVLibrary::GetItemsByIds(const std::vector<int>& ids) const {
    return FindItems([&](auto& item) { return std::ranges::count(ids, item.id) > 0; });
}

DailyAdsTVLibrary::Items DailyAdsTVLibrary::GetSuitableItems() const {
    constexpr size_t MaxCount = 3;
    Items suitable;
    for (auto& item : EnumerateItems())
        if (suitable.size() < MaxCount && shared::PlayerFacts::Instance()->CheckTargeting(item->targeting))
            suitable.push_back(item);
    return suitable;
}

}  // namespace game::library
