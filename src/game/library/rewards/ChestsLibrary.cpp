/*
 * Finds a chest by its type and checks that the table has a usable chest for stars and one for
 * levels.
 */
#include "game/library/rewards/ChestsLibrary.h"

#include "base/Log.h"

namespace game::library {

Row<ChestsLibItem> ChestsLibrary::GetItemByType(EChestType type) const {
    return FindItem([=](auto& item) { return item.type.type == type; });
}

bool ChestsLibrary::IsValid(const std::vector<ChestsLibItem>& items) const {
    // The member pointer says which number must be above 0: rating for stars, count for levels.
    // Only the first row of a type is judged, and a missing row fails like an empty one.
    auto canOpen = [&](EChestType type, int ChestsLibItem::ChestType::*step) {
        auto found = std::ranges::find(items, type, [](auto& item) { return item.type.type; });
        return found != items.end() && found->type.*step > 0 && !found->arrayDrop.empty();
    };
    const bool forStars = canOpen(EChestType::stars, &ChestsLibItem::ChestType::rating);
    const bool forLevels = canOpen(EChestType::levelProgress, &ChestsLibItem::ChestType::count);
    if (!forStars) logs::Error("chests: the one for stars needs a rating above 0 and something in it");
    if (!forLevels) logs::Error("chests: the one for levels needs a count above 0 and something in it");
    return forStars && forLevels;
}

}  // namespace game::library
