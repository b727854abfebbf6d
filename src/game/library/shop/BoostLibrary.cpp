#include "game/library/shop/BoostLibrary.h"

namespace game::library {

int BoostLibItem::Property(std::string_view field) const {
    auto found = std::ranges::find(properties, field, &Properties::field);
    return found == properties.end() ? 0 : found->value;
}

match3::StartBoostId BoostLibItem::ToStartBoostId() const {
    switch (id) {
        case BoostLibrary::ID_COIN: return match3::StartBoostId::Coin;
        case BoostLibrary::ID_COLOR_BOMB: return match3::StartBoostId::ColorBomb;
        case BoostLibrary::ID_CAT_BOMB: return match3::StartBoostId::CatBomb;
        case BoostLibrary::ID_BOMB_AND_LINE: return match3::StartBoostId::LineAndBomb;
        default: throw std::invalid_argument("invalid start boost id: " + std::to_string(id));
    }
}

BoostLibrary::Items BoostLibrary::GetStartBoostItems() const {
    return FindItems([](auto& item) { return item.IsStartBoost(); });
}

}  // namespace game::library
