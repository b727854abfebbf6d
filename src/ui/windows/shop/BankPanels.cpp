/*
 * Passes the button clicks of two shop parts on as events of their own, subscribed in Created, so
 * whoever shows a part needs to know only its event.
 */
#include "ui/windows/shop/BankPanels.h"

#include "base/Text.h"
#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(MoreOffersBankItem, Component, _titleLabel, _expandButton)
COMPONENT(BankWindowActionPanel, Component, _title, _price, _preview, _dropPlace, _dropItem, _buyButton)

void MoreOffersBankItem::Created() {
    _click = _expandButton->OnClick.Add([this](auto&) { OnExpandClick(); });
}

void BankWindowActionPanel::Created() {
    _click = _buyButton->OnClick.Add([this](auto&) { OnBuyClick(); });
}

void BankWindowActionPanel::SetTitle(const std::string& title) { _title->SetText(text::Upper(title)); }

}  // namespace ui
