#pragma once
#include "engine/draw/Sprite.h"
#include "game/shared/Rewards.h"

namespace game::player {

// One thing of a cost: so many of a currency, or lives.
struct PriceItem {
    static constexpr int CURRENCY = shared::DropData::CURRENCY, LIVES = shared::DropData::LIVES;

    int type = 0, id = 0, value = 0;

    engine::SpritePtr GetPreview() const;  // the picture of what is to be paid; null if there is none
};
inline PriceItem MoneyPriceItem(int currencyID, int count) { return {PriceItem::CURRENCY, currencyID, count}; }
inline PriceItem LivesPriceItem(int count) { return {PriceItem::LIVES, 1, count}; }

// A cost. Its parts can be taken out one by one, as they leave the player.
struct Price {
    std::vector<PriceItem> moneyPriceItems;  // the parts to be paid in currencies, one for each
    PriceItem lives = LivesPriceItem(0);

    Price() = default;
    explicit Price(const std::vector<shared::PriceData>& priceDatas);

    int GetHard() const { return GetCurrencyCount(shared::HardCurrency); }
    int GetCurrencyCount(int currencyID) const;
    bool IsEmpty() const;
    void AddUpPricePart(const PriceItem& part) { ChangeItem(part, part.value); }
    void SubstractPricePart(const PriceItem& part) { ChangeItem(part, -part.value); }

private:
    void ChangeItem(const PriceItem& part, int delta);
};

}  // namespace game::player
