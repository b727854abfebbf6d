/*
 * Fills the shop's cards from library rows and reports their clicks. The SetInfo of a pack calls
 * that of its base class first, so a newcomers' pack gets its picture, price and keys, then title,
 * discount and boosters, and last its ribbon. Product cards hand their row to whoever listens and
 * buy nothing themselves. The advert card runs the advert on its own, gives the keys and then
 * tells its listener.
 */
#include "ui/windows/shop/BankItems.h"

#include <numeric>

#include "engine/Random.h"
#include "engine/scene/Fields.h"
#include "game/library/texts/ShopTexts.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/shop/WatchAdvert.h"

namespace ui {

using game::library::Row;
using game::player::Drops;

COMPONENT(ShineLoop)
COMPONENT(BankBoostItem, Component, _border, _background, _boostIco, _count)
COMPONENT(BankSingleItem, Component, _designSetIcons, _setImage, _currencyLabel, _buyButton)
COMPONENT(BankSetItem, BankSingleItem, Optional(_designBg), _bgImage, _setTitle, _stampText, _stampCount, _discount,
          _boostsContent, _boostItem, _boostBorder)
COMPONENT(BankNewbieItem, BankSetItem, _ribbonText)
COMPONENT(BankAdsItem, Component, _currencyLabel, _watchButton)

static game::library::ShopTexts::Bank BankTexts() { return game::library::Texts<game::library::ShopTexts>()->bank; }

// ---- What shines

void ShineLoop::Enabled() { _loop = core::Juggler::StartCoroutine(this, Shine()); }
void ShineLoop::Disabled() { core::Juggler::StopCoroutine(_loop); }

engine::Routine ShineLoop::Shine() {
    // The first pause lasts 1 to 1.5 s, each later one 2 to 5 s. They are drawn anew each time, so
    // objects enabled together do not keep in step.
    for (float shortest = 1, longest = 1.5f;; shortest = 2, longest = 5) {
        co_await engine::Seconds(engine::random::Between(shortest, longest));
        object.Get<engine::Animator>()->Play("shine");
    }
}

// ---- Cards

void BankBoostItem::Load(const game::player::DropItem& boost, size_t borderIndex) {
    _boostIco->SetSprite(boost.GetPreview(game::player::DropItem::PreviewSize::Normal));
    _count->SetText("x" + std::to_string(boost.value));
    // at() throws for an index without a border, so the caller's number has to fit the list.
    _background->SetSprite(_border.at(borderIndex));
}

void BankSingleItem::Created() {
    _click = _buyButton->OnClick.Add([this](auto&) { OnBuyClick(Row<BankLibItem>(_bankItem)); });
}

void BankSingleItem::SetInfo(const Row<BankLibItem>& bankItem, size_t index) {
    _bankItem = bankItem;
    // Cards beyond the list share its last picture: with three pictures, index 5 takes number 2.
    // The list must not be empty, as size() - 1 would wrap round.
    _setImage->SetSprite(_designSetIcons[std::min(index, _designSetIcons.size() - 1)]);
    const auto& purchases = *game::meta::Purchases::Instance();
    _buyButton->SetText(purchases.PriceOf(*bankItem));
    // The button is locked only once Purchases is ready; before that the product stays open to a
    // click.
    if (purchases.IsReady() && !purchases.IsForSale(*bankItem)) _buyButton->Lock();
    const Drops reward(bankItem->drop);
    // Adds up all money entries of the drop: 100 and 20 are shown as 120.
    const int keys = std::accumulate(reward.money.begin(), reward.money.end(), 0,
                                     [](int sum, auto& money) { return sum + money.value; });
    _currencyLabel->SetText(std::to_string(keys));
}

void BankSetItem::SetInfo(const Row<BankLibItem>& bankItem, size_t index) {
    BankSingleItem::SetInfo(bankItem, index);
    if (!_designBg.empty()) _bgImage->SetSprite(_designBg[std::min(index, _designBg.size() - 1)]);
    SetTitle(bankItem->title);
    _discount->SetActive(bankItem->discount > 0);
    _stampText->SetText(BankTexts().discount);
    _stampCount->SetText(std::to_string(bankItem->discount) + "%");
    // Boosters are added without clearing the row, so a second SetInfo on the same card would show
    // them twice.
    for (auto& boost : Drops(bankItem->drop).boosts)
        _boostItem->Instantiate(*_boostsContent).Get<BankBoostItem>()->Load(boost, static_cast<size_t>(_boostBorder));
}

void BankNewbieItem::SetInfo(const Row<BankLibItem>& bankItem, size_t index) {
    BankSetItem::SetInfo(bankItem, index);
    _ribbonText->SetText(BankTexts().ribbonText);
}

// ---- The advert

void BankAdsItem::Created() {
    _click = _watchButton->OnClick.Add([this](auto&) { Watch(); });
}

void BankAdsItem::SetInfo() {
    // Kept in the card, so that Watch gives from the same drop the label was filled from.
    _advDrop = game::meta::GameAdsController::Instance()->GetDrops(game::shared::EAdsPlace::Bank);
    _currencyLabel->SetText(std::to_string(_advDrop.GetHard()));
    _watchButton->SetText(BankTexts().free);
}

void BankAdsItem::Watch() {
    // The card may go meanwhile, the keys come all the same.
    WatchAdvert(game::shared::EAdsPlace::Bank, _advDrop,
                [drop = _advDrop, tell = While(this, [this] { OnAdsClick(); })](bool isWatched) mutable {
                    // An advert broken off, or a drop without money, gives nothing and tells
                    // nobody.
                    if (!isWatched || drop.money.empty()) return;
                    const Drops keys(std::vector{drop.money.front()});
                    // The keys are booked first, because the overlay is handed the number of their
                    // transaction.
                    const int transaction = game::player::Player::Instance()->Drop()->ApplyAnimatedDrop(keys);
                    ShowRewardGetOverlay(keys, transaction, {});
                    tell();
                });
}

}  // namespace ui
