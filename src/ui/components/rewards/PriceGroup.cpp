/*
 * Registers the fields of the price widgets and sets a price's picture and count.
 */
#include "ui/components/rewards/PriceGroup.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(PriceGroup, Component, _currencyIcon, _currencyCountLabel)
COMPONENT(TextPriceButton, BaseButton, _price, _textLabel)
COMPONENT(IconPriceButton, BaseButton, _price, _iconLabel, _icon)

void PriceGroup::SetCurrency(engine::SpritePtr currencyIcon, int count) {
    // Null keeps the present picture; the count changes all the same.
    if (currencyIcon) _currencyIcon->SetSprite(std::move(currencyIcon));
    SetCurrency(count);
}

}  // namespace ui
