/*
 * Fills a window that sells one pack for real money, and settles who tells the caller that the
 * player is back. Load splits the pack's drop over the currency label, the main icon and two
 * smaller icons. The caller's callback lives in a slot shared by the window and its close
 * callback: whoever empties the slot first owns the call. Buying closes the window and leaves the
 * slot to the close callback, while going to the bank empties it beforehand and hands the callback
 * on.
 */
#include "ui/windows/shop/BoostBuyBankWindow.h"

#include "base/Log.h"
#include "engine/device/OnlineStatus.h"
#include "engine/scene/Fields.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/library/texts/ShopTexts.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/BuyInStore.h"

namespace ui {

using game::player::DropItem;
using game::player::Drops;

COMPONENT(BoostBuyBankWindow, Window, _title, _description, _currencyDropCount, _buyButton, _bankButton, _mainIcon,
          _firstIcon, _secondIcon, _catImage, _chestImage, _catCoinImage, _catBombImage, _chesCoinImage, _chesBombImage)

void BoostBuyBankWindow::Load(const IWindowArgs& args) {
    const auto& sale = dynamic_cast<const BoostBuyBankWindowArgs&>(args);
    _item = sale.Item;
    _mainBoostID = sale.MainBoostID;
    _onLeft = sale.OnLeft;
    Root().SetClosedByHiderClick(false);
    _title->SetText(Texts<game::library::ShopTexts>().boostBankBuy.title);
    _description->SetText(_item->description);
    _buyButton->SetText(game::meta::Purchases::Instance()->PriceOf(*_item));
    _bankButton->SetText(Texts<game::library::ShopTexts>().boostBankBuy.bankBtn);
    const bool isCoin = _mainBoostID == game::library::BoostLibrary::ID_COIN;
    _catImage->SetSprite(isCoin ? _catCoinImage : _catBombImage);
    _chestImage->SetSprite(isCoin ? _chesCoinImage : _chesBombImage);
    LoadDrop();
}

void BoostBuyBankWindow::LoadDrop() {
    std::vector<DropItem> others;
    for (const DropItem& item : Drops(_item->drop).Items())
        if (item.type == DropItem::CURRENCY_DROP)
            _currencyDropCount->SetText(std::to_string(item.value));
        else if (item.type == DropItem::BOOST_DROP && item.id == _mainBoostID)
            _mainIcon->Load(item, false);
        else
            others.push_back(item);
    // Two icons take what is neither currency nor the main boost, in the order of the drop. With
    // one such item the first icon is filled and the second switched off; with three the last is
    // left out and a warning is logged.
    DropGroup* const icons[] = {_firstIcon.Get(), _secondIcon.Get()};
    for (size_t i = 0; i < std::size(icons); ++i) {
        icons[i]->object.SetActive(i < others.size());
        if (i < others.size()) icons[i]->Load(others[i], true, "x");
    }
    if (others.size() > std::size(icons)) logs::Warning("too much drop in BoostBuyBankWindow, bank id = {}", _item->id);
}

void BoostBuyBankWindow::AttachListeners() {
    listeners += _buyButton->OnClick.Add([this](auto&) { Buy(); });
    listeners += _bankButton->OnClick.Add([this](auto&) { GoToBank(); });
}

void BoostBuyBankWindow::Buy() {
    BuyInStore({.item = _item, .place = "start_level"}, While(this, [this](bool isBought) {
                   if (isBought) Close();
               }));
}

void BoostBuyBankWindow::GoToBank() {
    // The slot must be emptied before Close, or the close callback would find the action there and
    // call it while the player is still on the way to the bank.
    core::Action onLeft = std::exchange(*_onLeft, {});
    Close();
    OpenBankWindow("start_level", {}, false, nullptr, std::move(onLeft));
}

void OpenBoostBuyBankWindow(const game::library::Row<game::library::BankLibItem>& bankItem, core::Action callback,
                            int mainBoostID, bool useQueue) {
    if (!engine::OnlineStatus::Instance()->IsOnline()) {
        // Offline the callback goes to the alert instead, since no window of ours will open to
        // call it.
        OpenInternetAlertWindow(std::move(callback), true, {}, useQueue);
        return;
    }
    BoostBuyBankWindow::BoostBuyBankWindowArgs args;
    args.Item = bankItem;
    args.MainBoostID = mainBoostID;
    *args.OnLeft = std::move(callback);
    args.CloseCallback = [onLeft = args.OnLeft] {
        // Exchanging before the call leaves the slot empty, so a second run does nothing.
        if (*onLeft) std::exchange(*onLeft, {})();
    };
    GameWindowManager::OpenWindow<BoostBuyBankWindow>("BoostBuyBankWindow", args, useQueue);
}

}  // namespace ui
