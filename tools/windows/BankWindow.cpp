/*
 * Opens the shop's windows with products from the bank's library. The large bank is opened only
 * when adverts can be shown, and may then be unfolded by a tap on its button; the small ones take
 * a single product each.
 */
#include "ui/windows/shop/BankWindow.h"

#include "game/library/shop/BoostLibrary.h"
#include "game/meta/ads/GameAdsController.h"
#include "ui/windows/shop/BoostBuyBankWindow.h"
#include "ui/windows/shop/TurnsBankActionWindow.h"
#include "windows/Sample.h"

namespace {

using game::library::BankLibrary;
using game::library::BoostLibrary;

// The static row keeps the item alive after the call, so the reference stays good. The next call
// overwrites it, so two results can't be held at once. The type must have at least one item.
const auto& First(game::shared::BankType type) {
    static game::library::Row<game::library::BankLibItem> row;
    return row = BankLibrary::Instance()->GetItemsByType(type).front();
}

// With an advert among them, which takes a moment to load.
template <bool withAll>
void Open() {
    auto& hand = windows::Ground::Instance()->hand;
    hand.WaitUntil([] { return game::meta::GameAdsController::Instance()->CanShowAds(game::shared::EAdsPlace::Bank); });
    ui::OpenBankWindow("main_location");
    if (!withAll) return;
    // The button can be tapped only after the window has had time to come in.
    hand.Wait(1.5f);
    hand.Tap("BankWindow/More/Button");
}

void SellTurns() { ui::OpenTurnsBankActionWindow(First(game::shared::BankType::TurnsAction), {}); }
// The booster comes first in the template and last in the call; the product is the bank item's id.
template <int boost, int product>
void SellBoosts() {
    ui::OpenBoostBuyBankWindow(BankLibrary::Instance()->GetItem(product), {}, boost);
}

const windows::Sample bankWindow[] = {
    {"BankWindow", Open<false>},
    {"BankWindow with all offers", Open<true>},
    {"BoostBuyBankWindow", SellBoosts<BoostLibrary::ID_CAT_BOMB, 31>},
    {"BoostBuyBankWindow with coins", SellBoosts<BoostLibrary::ID_COIN, 32>},
    {"TurnsBankActionWindow", SellTurns},
};

}  // namespace
