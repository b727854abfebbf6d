/*
 * Builds a cost from the tables and lets parts be added or taken out as they fly. The constructor
 * merges the currencies, so that each has one item at most and a lookup by id finds its whole
 * amount. Items stay when they reach 0, which is why IsEmpty checks values.
 */
#include "game/player/rewards/Price.h"

#include "base/Log.h"
#include "game/assets/GameAssetsController.h"

namespace game::player {

engine::SpritePtr PriceItem::GetPreview() const {
    // Lives have one picture whatever their id; of the currencies only 1 and 2 have one.
    const char* name = type == LIVES ? "lives" : id == 1 ? "ico_key" : id == 2 ? "ico_coin_cut" : nullptr;
    return name ? assets::GameAssetsController::Instance()->MainUi()->GetSprite(name) : nullptr;
}

Price::Price(const std::vector<shared::PriceData>& priceDatas) {
    for (auto& price : priceDatas) {
        if (price._id == PriceItem::LIVES) lives.value = price.data.lives;  // the last one counts
        // Kinds other than lives and currencies are passed over without an error.
        if (price._id != PriceItem::CURRENCY) continue;
        for (auto& [id, count] : price.data.currency) {
            auto found = std::ranges::find(moneyPriceItems, id, &PriceItem::id);
            if (found == moneyPriceItems.end())
                moneyPriceItems.push_back(MoneyPriceItem(id, count));
            else
                found->value += count;
        }
    }
}

int Price::GetCurrencyCount(int currencyID) const {
    auto found = std::ranges::find(moneyPriceItems, currencyID, &PriceItem::id);
    return found == moneyPriceItems.end() ? 0 : found->value;
}
bool Price::IsEmpty() const {
    return lives.value == 0 && std::ranges::all_of(moneyPriceItems, [](auto& item) { return item.value == 0; });
}

// What falls below 0 stays there, and is told of: more was taken out than there was.
void Price::ChangeItem(const PriceItem& part, int delta) {
    // The id of a lives part isn't looked at.
    if (part.type == PriceItem::LIVES) {
        lives.value += delta;
        if (lives.value < 0) logs::Error("Price : ChangeLivesItem -> {}", lives.value);
    }
    if (part.type != PriceItem::CURRENCY) return;
    for (PriceItem& item : moneyPriceItems) {
        if (item.id != part.id) continue;
        item.value += delta;
        if (item.value < 0) logs::Error("Price : ChangeMoneyItem -> CurrencyID : {}, {}", item.id, item.value);
    }
}

}  // namespace game::player
