/*
 * Fills the cards of an offer from its controller and turns a bought card into its part of the
 * picture. Both Load methods write the price and rewards first and end in LoadState, which picks
 * the picture part and puts a card bought earlier straight into its bought state. A tap only
 * raises OnBuyClick, so the purchase itself is up to whoever listens.
 */
#include "ui/windows/offers/WithImageCards.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/OfferTexts.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/rewards/Price.h"

namespace ui {

COMPONENT_FIELDS(WithImageBankActionItem, Component, _buyButton, _buyContent, _image, _anim, _isVertical)
COMPONENT(WithImageBankActionMarketItem, WithImageBankActionItem, _title, _dropItem)
COMPONENT(WithImageBankActionBankItem, WithImageBankActionItem, _sale, _saleCountLabel, _saleLabel, _moneyDropItem,
          _dropPlace)

// ---- Both

void WithImageBankActionItem::Created() {
    _click = _buyButton->OnClick.Add([this](auto&) { OnBuyClick(); });
}

// Without its picture a card keeps the template's.
void WithImageBankActionItem::LoadState(const Offer& offer, SubItem type, int id, int part) {
    if (const auto pictures = offer.Factory()) {
        const std::string name = "comics_" + std::to_string(part) + (_isVertical ? "_ver" : "_hor");
        if (const auto sprite = pictures->GetSprite(name, true)) _image->SetSprite(sprite);
    }
    if (offer.TestSubItemBought(type, id)) SetBuying(false);
}

void WithImageBankActionItem::SetBuying(bool showAnim) {
    _buyButton->Lock();
    // The last argument is where the clip starts: 0 plays the whole turn, 1 begins at its end, and
    // Evaluate then applies that end pose at once.
    _anim->Play("action_card_on_art", showAnim ? 0.f : 1.f);
    if (!showAnim) _anim->Evaluate();
}

// ---- Each

void WithImageBankActionMarketItem::Load(const Offer& offer) {
    const auto item = offer.CurrentMarketItem();
    const auto texts = game::library::Texts<game::library::OfferTexts>();
    _title->SetText(texts->withImageBankAction.marketTitle);
    _buyButton->SetText(std::to_string(game::player::Price(item->price).GetHard()));
    _dropItem->LoadOneDrop(game::player::Drops(item->drop));
    LoadState(offer, SubItem::Market, item->id, 1);
}

void WithImageBankActionBankItem::Load(const Offer& offer, size_t index) {
    const auto item = offer.CurrentBankItems().at(index);
    const auto texts = game::library::Texts<game::library::OfferTexts>();
    _buyButton->SetText(game::meta::Purchases::Instance()->PriceOf(*item));
    game::player::Drops things(item->drop);
    // The exchange leaves things.money empty, so _dropPlace below gets only the other rewards and
    // no currency appears twice.
    for (const auto& money : std::exchange(things.money, {})) _moneyDropItem->Load(money);
    _dropPlace->Load(things);
    _sale->SetActive(item->discount > 0);
    _saleCountLabel->SetText(std::to_string(item->discount) + "%");
    _saleLabel->SetText(texts->withImageBankAction.sale);
    // Part 1 is the market card's, so bank index 0 takes part 2 and index 1 part 3.
    LoadState(offer, SubItem::Bank, item->id, static_cast<int>(index) + 2);
}

}  // namespace ui
