/*
 * Ties a window to one special offer: it opens only while the offer is on sale, runs the purchases
 * and closes the window when the offer has ended. Load remembers which pack is sold, and an update
 * handler compares that with the current offer through IsOver. Buying locks the buttons and holds
 * back that closing until the store has answered.
 */
#include "ui/windows/offers/SpecialOfferBaseWindow.h"

#include "engine/scene/Fields.h"
#include "ui/windows/shop/BuyInStore.h"

namespace ui {

COMPONENT(SpecialOfferBaseWindow, OrientableWindow, _closesAtEnd, _buyButtons)

bool SpecialOfferBaseWindow::IsOnSale(game::shared::BankType type) {
    const auto* offer = game::meta::SpecialOffersController::Instance()->GetOffer(type);
    return offer && offer->CurrentMainBankItem() && offer->IsActive();
}

void SpecialOfferBaseWindow::Open(const std::string& templateName, game::shared::BankType type, core::Action onDone,
                                  bool useQueue) {
    if (!IsOnSale(type)) return onDone ? onDone() : void();
    SpecialOfferWindowArgs args(type);
    args.CloseCallback = std::move(onDone);
    GameWindowManager::OpenWindow<Window>(templateName, args, useQueue);
}

void SpecialOfferBaseWindow::Load(const IWindowArgs& args) {
    _offerType = dynamic_cast<const SpecialOfferWindowArgs&>(args).OfferType;
    // _offerType has to be set by now, since Offer() searches by it.
    _bankItemId = Offer()->CurrentMainBankItem()->id;
    _beginTime = Offer()->Data().beginShowTime;
    OrientableWindow::Load(args);
    SetClosedByHiderClick(_offerType == game::shared::BankType::Piggy);
    Offer()->OnShowSpecialWindow();
    // The offer may have gone before the window ends, so it is looked up again here.
    _end = OnEnded.Add([this](BaseWindow&) {
        if (Offer()) Offer()->OnSpecialOfferWindowClosed();
    });
    _frames = core::Juggler::AddUpdateHandler([this] {
        // While a payment runs the window stays, even if the offer is over.
        if (_isBuying || !IsOver()) return;
        // Close() resets _frames, the subscription of the very handler that is running. Moved into
        // a local, it lasts until the handler returns.
        const Subscription thisCall = std::move(_frames);
        Close();
    });
}

void SpecialOfferBaseWindow::Close() {
    _frames.reset();
    OrientableWindow::Close();
}

bool SpecialOfferBaseWindow::IsOver() const {
    const Controller* offer = Offer();
    const auto item = offer ? offer->CurrentMainBankItem() : nullptr;
    // The same item with another begin time is a new run of the offer, not the one this window was
    // opened for.
    if (!item || item->id != _bankItemId || offer->Data().beginShowTime != _beginTime || offer->IsBought()) return true;
    // A window that still waits to be shown goes when the time is up, even if _closesAtEnd would
    // let an open one stay.
    const bool isWaiting = State() == WindowState::Closed;
    return (_closesAtEnd || isWaiting) && !offer->IsActive();
}

void SpecialOfferBaseWindow::Buy(const game::player::Drops& reward) {
    if (!Offer()) return;
    Buy(Offer()->CurrentMainBankItem(), reward, [this](bool isBought) {
        if (isBought) Close();
    });
}

void SpecialOfferBaseWindow::Buy(const BankItem& item, const game::player::Drops& reward,
                                 std::function<void(bool)> onDone) {
    if (_isBuying) return;
    SetBuying(true);
    BuyInStore({.item = item, .place = "main_location", .reward = reward},
               While(this, [this, onDone = std::move(onDone)](bool isBought) {
                   // Unlocked before onDone, whether bought or not, so that after a failure the
                   // player can try again.
                   SetBuying(false);
                   onDone(isBought);
               }));
}

void SpecialOfferBaseWindow::SetBuying(bool isBuying) {
    _isBuying = isBuying;
    for (const auto& button : _buyButtons) isBuying ? button->Lock() : button->Unlock();
}

}  // namespace ui
