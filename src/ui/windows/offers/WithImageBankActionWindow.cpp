/*
 * Runs an offer of three cards: one sold for hard currency and two bank items sold for money. Taps
 * in either twin go to the shared base window, which buys the item, keeps in _isSold what has gone
 * and turns the card in both twins. The offer's bought event only sets _showComplete; the next
 * TurnCard reads it and starts the closing animation. So a purchase must be reported to the offer
 * before its card is turned.
 */
#include "ui/windows/offers/WithImageBankActionWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/OfferTexts.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/rewards/Price.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/gifts/RewardGetOverlay.h"
#include "ui/windows/shop/BankWindow.h"

namespace ui {

using game::meta::WithImageSpecialOfferController;
using game::player::Player;

COMPONENT(WithImageBankActionBaseWindow)
COMPONENT(WithImageBankActionWindow, Window, _title, _timerLabel, _firstItem, _secondItem, _thirdItem, _fullImage,
          _timer, itemsAnim)

// ---- Both twins

void WithImageBankActionBaseWindow::Load(const IWindowArgs& args) {
    SpecialOfferBaseWindow::Load(args);
    // While it still waits for other windows nobody sees that, and it only has to go.
    _purchases = game::meta::SpecialOffersController::Instance()->OfferBoughtEvent.Add([this](const auto& offer) {
        // IsBuying() also lets the event through when it comes in the middle of a payment started
        // here.
        if (&offer == Offer() && (IsShown() || IsBuying())) _showComplete = true;
    });
}

void WithImageBankActionBaseWindow::ClearOnDestroy() {
    // The delayed call holds this, so it must not outlive the window.
    _showTween.Kill();
    SpecialOfferBaseWindow::ClearOnDestroy();
}

std::array<std::pair<WithImageBankActionWindow*, bool>, 2> WithImageBankActionBaseWindow::Twins() const {
    const auto twin = [this](Window& window) {
        // The flag tells which twin the player sees; it decides who plays an animation and who
        // jumps to its end.
        return std::pair(static_cast<WithImageBankActionWindow*>(&window), &window == &CurrentActiveWindow());
    };
    return {twin(VerticalWindow()), twin(HorizontalWindow())};
}

void WithImageBankActionBaseWindow::OnBuyBankOfferClick(size_t index) {
    const auto* offer = Offer<WithImageSpecialOfferController>();
    // index counts only the bank items, card counts all three: the second card on the screen is
    // bank item 0.
    const size_t card = FIRST_BANK_CARD + index;
    // A tap on a card that is sold, or that has no item behind it, does nothing.
    if (!offer || _isSold[card] || offer->CurrentBankItems().size() <= index) return;
    const auto item = offer->CurrentBankItems()[index];
    // Its payment may have come late, while nobody waited for it.
    if (_showComplete || offer->TestSubItemBought(WithImageSpecialOfferController::OfferSubItemType::Bank, item->id))
        return TurnCard(card);
    Buy(item, {}, [this, card](bool isBought) {
        if (isBought) TurnCard(card);
    });
}

void WithImageBankActionBaseWindow::OnTryMarketItemBuy() {
    auto* offer = Offer<WithImageSpecialOfferController>();
    const auto item = offer ? offer->CurrentMarketItem() : nullptr;
    if (!item || _isSold[MARKET_CARD]) return;
    const int price = game::player::Price(item->price).GetHard();
    // Up to here nothing has changed, so a refusal leaves the card and the money as they were.
    if (!MayTakeKeys(price, [] { OpenBankWindow("withImage_offer", {}, false); })) return;
    Player& player = *Player::Instance();

    // Marked before the reward is shown, while the card turns only after that overlay. A second
    // tap in between ends at the check above and isn't paid for again.
    _isSold[MARKET_CARD] = true;
    player.Money()->ChangeHardCount(-price);
    services::StockChange stock = services::StockOf(item->drop);
    // The record holds what the item gives, but its hard currency is set to the price as a loss:
    // -50 for a price of 50.
    stock.hard = -price;
    services::GameAnalyticsController::LogEvent(
        services::DropChangedMetaData({.type = "sale", .status = "buy", .place = "action_3_slots", .stock = stock}));
    const game::player::Drops reward(item->drop);
    const int transaction = player.Drop()->ApplyAnimatedDrop(reward);
    // Comes before the overlay, whose callback turns the card and reads _showComplete.
    offer->OnSubItemBought(WithImageSpecialOfferController::OfferSubItemType::Market, item->id);
    ShowRewardGetOverlay(reward, transaction, While(this, [this] { TurnCard(MARKET_CARD); }));
}

void WithImageBankActionBaseWindow::TurnCard(size_t card) {
    _isSold[card] = true;
    // The hidden twin changes too, or a turn of the screen would show the card as unsold.
    for (const auto& [twin, isSeen] : Twins()) twin->SetCardBuying(card, isSeen);
    if (_showComplete) ShowAllCompleteAnim();
}

void WithImageBankActionBaseWindow::ShowAllCompleteAnim() {
    constexpr float AFTER = 0.5f;  // the last card has turned
    // If another card turns within the delay, the wait starts again, and the animation plays once.
    _showTween.Kill();
    _showTween = engine::DelayedCall(AFTER, [this] {
                     // The twins are asked for when the delay is over, so a screen turned
                     // meanwhile still animates the right one.
                     for (const auto& [twin, isSeen] : Twins()) twin->BuyingFullContent(isSeen);
                 }).SetUnscaled();
}

// ---- Each

void WithImageBankActionWindow::Load(const IWindowArgs&) {
    const auto& offer = *Base().Offer<WithImageSpecialOfferController>();
    _title->SetText(Texts<game::library::OfferTexts>().withImageBankAction.title);
    _firstItem->Load(offer);
    _secondItem->Load(offer, 0);
    _thirdItem->Load(offer, 1);
    // Without a factory or that sprite, the template's picture stays.
    if (const auto pictures = offer.Factory())
        if (const auto picture = pictures->GetSprite("fullArt", true)) _fullImage->SetSprite(picture);
    ShowTime();
}

void WithImageBankActionWindow::AttachListeners() {
    // The numbers are places in the offer's bank items and must match those given to the cards in
    // Load.
    listeners += _firstItem->OnBuyClick.Add([this] { Base().OnTryMarketItemBuy(); });
    listeners += _secondItem->OnBuyClick.Add([this] { Base().OnBuyBankOfferClick(0); });
    listeners += _thirdItem->OnBuyClick.Add([this] { Base().OnBuyBankOfferClick(1); });
    listeners += core::Juggler::AddUpdateHandler([this] { ShowTime(); });
}

void WithImageBankActionWindow::ShowTime() { _time.Show(*_timerLabel, Base().LeftTime(), true); }

void WithImageBankActionWindow::SetCardBuying(size_t card, bool showAnim) {
    // The order is that of the card numbers, with the market card first, then the bank cards.
    WithImageBankActionItem* const cards[] = {&*_firstItem, &*_secondItem, &*_thirdItem};
    cards[card]->SetBuying(showAnim);
}

void WithImageBankActionWindow::BuyingFullContent(bool showAnim) {
    _timer->SetActive(false);
    // The seen twin plays from the start; the other begins at 1, the end, and Evaluate puts it
    // into that pose at once.
    itemsAnim->Play("action_card_art_all", showAnim ? 0.f : 1.f);
    if (!showAnim) itemsAnim->Evaluate();
}

void OpenWithImageBankActionWindowWindow(core::Action onDone, bool useQueue) {
    SpecialOfferBaseWindow::Open("WithImageBankActionWindow", game::shared::BankType::WithImage, std::move(onDone),
                                 useQueue);
}

}  // namespace ui
