/*
 * Sells a pack with turns for real money and passes the number bought to the level. LoadDrop
 * divides the pack into turns, which are summed for the label and the callback, and other items,
 * which each get an icon of their own. Leaving for the bank closes this window without calling
 * back, so the caller hears only of turns bought here.
 */
#include "ui/windows/shop/TurnsBankActionWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/ShopTexts.h"
#include "ui/components/rewards/DropGroup.h"
#include "ui/windows/shop/BankWindow.h"
#include "ui/windows/shop/BuyInStore.h"

namespace ui {

using game::player::DropItem;

COMPONENT(TurnsBankActionWindow, Window, _title, _additionalTurns, _turnsAddCount, _buyButton, _bankButton, _dropItem,
          _dropPlace)

void TurnsBankActionWindow::Load(const IWindowArgs& args) {
    const auto& sale = dynamic_cast<const TurnsBankActionWindowArgs&>(args);
    _item = sale.Item;
    _onTurnsBuy = sale.InternalCloseCallback;
    Root().SetClosedByHiderClick(false);
    const auto& texts = Texts<game::library::ShopTexts>().turnsBankAction;
    _title->SetText(texts.title);
    _additionalTurns->SetText(texts.additionalTurns);
    _bankButton->SetText(texts.bankBtn);
    _buyButton->SetText(game::meta::Purchases::Instance()->PriceOf(*_item));
    LoadDrop();
}

void TurnsBankActionWindow::LoadDrop() {
    // Items with 5 turns, 3 turns and some currency give "+8" and one icon. The sum is added to
    // the field, which starts at 0, so this must run once per window.
    for (const DropItem& item : game::player::Drops(_item->drop).Items())
        if (const int turns = item.Turns(); turns > 0)
            _turns += turns;
        else
            _dropItem->Instantiate(*_dropPlace).Get<DropGroup>()->Load(item, true, "x");
    _turnsAddCount->SetText("+" + std::to_string(_turns));
}

void TurnsBankActionWindow::AttachListeners() {
    listeners += _buyButton->OnClick.Add([this](auto&) { Buy(); });
    listeners += _bankButton->OnClick.Add([this](auto&) {
        Close();
        OpenBankWindow("fail_level", {}, false);
    });
}

// The turns are for this level, whichever twin is seen by then.
void TurnsBankActionWindow::Buy() {
    // The callback and the turns are copied into the answer instead of being read through the
    // window, which may be gone when the store answers.
    BuyInStore(
        {.item = _item, .place = "fail_level"},
        [close = While(this, [this] { Close(); }), onTurnsBuy = _onTurnsBuy, turns = _turns](bool isBought) mutable {
            if (!isBought) return;
            close();
            // Comes after close, so the level gets its turns once this window has been told to go.
            if (onTurnsBuy) onTurnsBuy(turns);
        });
}

void OpenTurnsBankActionWindow(const game::library::Row<game::library::BankLibItem>& bankItem,
                               std::function<void(int)> callback, bool useQueue) {
    TurnsBankActionWindow::TurnsBankActionWindowArgs args;
    args.Item = bankItem;
    args.InternalCloseCallback = std::move(callback);
    GameWindowManager::OpenWindow<TurnsBankActionWindow>("TurnsBankActionWindow", args, useQueue);
}

}  // namespace ui
