/*
 * Reads a boost's named numbers, translates start boosts for the board and checks that the boosts
 * levels ask for exist.
 */
#include "game/library/shop/BoostLibrary.h"

#include "base/Log.h"

namespace game::library {

// A name that isn't listed gives 0, and so do GetCount and GetTurns then; of duplicates the first
// counts.
int BoostLibItem::Property(std::string_view field) const {
    auto found = std::ranges::find(properties, field, &Properties::field);
    return found == properties.end() ? 0 : found->value;
}

// The id decides here, not the type: 16 becomes LineAndBomb, while a row of START_TYPE with an id
// outside these four throws.
match3::StartBoostId BoostLibItem::ToStartBoostId() const {
    switch (id) {
        case BoostLibrary::ID_COIN: return match3::StartBoostId::Coin;
        case BoostLibrary::ID_COLOR_BOMB: return match3::StartBoostId::ColorBomb;
        case BoostLibrary::ID_CAT_BOMB: return match3::StartBoostId::CatBomb;
        case BoostLibrary::ID_BOMB_AND_LINE: return match3::StartBoostId::LineAndBomb;
        default: throw std::invalid_argument("invalid start boost id: " + std::to_string(id));
    }
}

bool BoostLibrary::IsValid(const std::vector<BoostLibItem>& items) const {
    // Start boosts, shovel, glove and broom may be absent. The check stops at the first gap, so
    // only one id is logged.
    for (int id : {ID_WHIP, ID_CRYSTALLIZATION, ID_PAW, ID_REVERT_TURN, ID_MAUL, EXTRA_TURNS_ON_LEVEL}) {
        if (std::ranges::count(items, id, &BoostLibItem::id) > 0) continue;
        logs::Error("boost: there is no {}, which levels ask for", id);
        return false;
    }
    return true;
}

BoostLibrary::Items BoostLibrary::GetStartBoostItems() const {
    return FindItems([](auto& item) { return item.IsStartBoost(); });
}

}  // namespace game::library
