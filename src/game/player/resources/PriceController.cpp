/*
 * Takes a price in two steps that can lie apart: the real amounts of the money and life
 * controllers, and the shown ones. An instant price does both at once. An animated one takes the
 * real amounts first and opens a transaction, whose number comes back with each part given to
 * PayPricePart; that lowers the shown amounts and closes the transaction bit by bit.
 */
#include "game/player/resources/PriceController.h"

#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"

namespace game::player {

static MoneyController& Money() { return *Player::Instance()->Money(); }
static LiveController& Lives() { return *Player::Instance()->Lives(); }

static std::vector<PriceItem> AllItems(const Price& price) {
    std::vector<PriceItem> items = price.moneyPriceItems;
    items.push_back(price.lives);
    return items;
}

bool PriceController::CheckCanPayPrice(const Price& price) const {
    // Asks for the real amounts, so what still flies on the screen doesn't matter.
    return std::ranges::all_of(price.moneyPriceItems, [](auto& item) { return Money().HasEnough(item); }) &&
           Lives().HasEnough(price.lives);
}

void PriceController::ShowCantPayPrice(const Price& price) const {
    // Only a lack of the hard currency calls for the shop; too few lives or too little of another
    // currency does nothing here.
    if (Money().GetHardCount() < price.GetHard()) OnBankWanted();
}

void PriceController::PayInstantPrice(const Price& price) {
    for (auto& item : AllItems(price)) PayPriceItem(item);
    PayRealPrice(price);
}

void PriceController::PayRealPrice(const Price& price) {
    for (auto& item : price.moneyPriceItems) Money().ChangeRealMoneyData(item.id, -item.value);
    Lives().ChangeRealLivesData(-price.lives.value);
}

int PriceController::PayAnimatedPrice(const Price& price) {
    PayRealPrice(price);
    const int id = _transactions.Open(AllItems(price));
    // A price of nothing but zeros opens no transaction, so no part would ever land to report the
    // end.
    if (_transactions.AreDone()) Player::Instance()->OnTransactionsDone();
    return id;
}

void PriceController::PayPricePart(const PriceItem& partItem, int transactionID) {
    PayPriceItem(partItem);
    // With two prices in flight, the end is told once, when the last part of both has landed.
    if (_transactions.Land(partItem, transactionID)) Player::Instance()->OnTransactionsDone();
}

void PriceController::PayPriceItem(const PriceItem& item) {
    if (item.type == PriceItem::LIVES) Lives().ChangeFakeLivesData(-item.value);
    if (item.type == PriceItem::CURRENCY) Money().ChangeFakeMoneyData(item.id, -item.value);
}

}  // namespace game::player
