/*
 * Chooses the rating window for a trigger. A row checks its own triggers against the player's
 * current level; the library adds the targeting and takes the lowest order of what is left.
 */
#include "game/library/prompts/RateUsWindowLibrary.h"

#include <algorithm>

#include "base/Text.h"
#include "game/shared/PlayerFacts.h"

namespace game::library {

using shared::PlayerFacts;

int RateUsWindowLibItem::GetIDByType(std::string_view type) {
    using Type = ConstWindowType;
    // The position in this list is the number returned, so reordering changes the numbers: STARS
    // is 1, GIFT_BEFORE is 6.
    constexpr std::string_view types[] = {
        "", Type::STARS, Type::STARS_AND_DROPS, Type::THUMBS_UP, Type::STARLESS, Type::NATIVE, Type::GIFT_BEFORE};
    auto found = std::ranges::find(types, type);
    return found == std::end(types) ? 0 : static_cast<int>(found - types);
}

const RateUsWindowLibItem::ShowTriggerData* RateUsWindowLibItem::GetSuitableTriggerData(
    std::string_view triggerType) const {
    if (triggerType != ConstShowTriggerType::WIN_LEVEL) return nullptr;
    // A value that isn't a number counts as level order 0. The pointer returned leads into
    // showTrigger and is good only as long as that list is unchanged.
    auto found = std::ranges::find_if(showTrigger, [&](auto& trigger) {
        return trigger.triggerType == triggerType &&
               text::ToNumber<int>(trigger.value).value_or(0) == PlayerFacts::Instance()->CurrentLevelOrder();
    });
    return found == showTrigger.end() ? nullptr : &*found;
}

Row<RateUsWindowLibItem> RateUsWindowLibrary::GetSuitableItem(std::string_view triggerType) const {
    // A window without targeting entries suits each player, as all_of holds for an empty list.
    const Items suitable = FindItems([&](auto& item) {
        return item.GetSuitableTriggerData(triggerType) && std::ranges::all_of(item.showTargeting, [](auto& entry) {
                   return PlayerFacts::Instance()->CheckTargeting(entry.targeting);
               });
    });
    auto best = std::ranges::min_element(suitable, {}, [](auto& item) { return item->order; });
    return best == suitable.end() ? nullptr : *best;
}

}  // namespace game::library
