#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "ui/framework/BaseButton.h"

namespace ui {

// A price: a currency's picture with how much of it.
class PriceGroup final : public engine::Component {
public:
    engine::Picture& CurrencyIcon() const { return *_currencyIcon; }
    engine::Label& CurrencyCountLabel() const { return *_currencyCountLabel; }

    void SetCurrency(int count) { _currencyCountLabel->SetText(std::to_string(count)); }
    void SetCurrency(engine::SpritePtr currencyIcon, int count);
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Picture> _currencyIcon;
    engine::Ref<engine::Label> _currencyCountLabel;
};

// Says what one gets, and for how much.
class TextPriceButton final : public BaseButton {
public:
    void SetPrice(int count) { _price->SetCurrency(count); }
    void SetText(std::string text) { _textLabel->SetText(std::move(text)); }
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<PriceGroup> _price;
    engine::Ref<engine::Label> _textLabel;
};

// Shows what one gets, perhaps with a word on it, and for how much.
class IconPriceButton final : public BaseButton {
public:
    void SetPrice(int value) { _price->SetCurrency(value); }
    void SetIconLabel(std::string labelText) { _iconLabel->SetText(std::move(labelText)); }
    void ShowIconLable() { _iconLabel->object.SetActive(true); }
    void HideIconLable() { _iconLabel->object.SetActive(false); }
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<PriceGroup> _price;
    engine::Ref<engine::Label> _iconLabel;
    engine::Ref<engine::Picture> _icon;
};

}  // namespace ui
