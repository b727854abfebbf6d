/*
 * Keeps two sets of currency amounts: the real one, which lives in the player's document and is
 * reached through a pointer, and a copy of it for the screen. ReloadData sets both and has to come
 * before the real amounts are read or changed, since the pointer is null until then and again
 * after Clear. Afterwards each set changes on its own and tells its own listeners, until SyncDatas
 * brings the shown one back to the real one.
 */
#include "game/player/resources/MoneyController.h"

#include "base/Log.h"
#include "game/player/document/PlayerData.h"

namespace game::player {

// The sum is made in 64 bits, so a large reward on top of a large amount can't overflow before
// Within32Bits takes it.
static void Change(MoneyData& money, int currencyId, int delta) {
    for (auto& currency : money.currencyCounts)
        if (currency.currencyId == currencyId) currency.count = Within32Bits(int64_t{currency.count} + delta);
}

static int CountOf(const MoneyData& money, int currencyId) {
    int count = 0;
    for (auto& currency : money.currencyCounts)
        if (currency.currencyId == currencyId) count = currency.count;
    return count;
}

bool MoneyController::HasEnough(int currencyID, int delta) const {
    return std::ranges::all_of(_moneyData->currencyCounts, [&](auto& currency) {
        return currency.currencyId != currencyID || currency.count >= delta;
    });
}

int MoneyController::GetCurrencyCount(int currencyID) const { return CountOf(*_moneyData, currencyID); }
int MoneyController::GetFakeCurrencyCount(int currencyID) const { return CountOf(_fakeMoneyData, currencyID); }

void MoneyController::ChangeRealMoneyData(int currecyID, int delta) {
    Change(*_moneyData, currecyID, delta);
    DispatchInternalDataChanged();
}

void MoneyController::ChangeFakeMoneyData(int currecyID, int delta) {
    Change(_fakeMoneyData, currecyID, delta);
    OnFakeChanged();
}

void MoneyController::ChangeMoneyDatas(int currecyID, int delta) {
    ChangeRealMoneyData(currecyID, delta);
    ChangeFakeMoneyData(currecyID, delta);
}

void MoneyController::SyncDatas() {
    for (auto& real : _moneyData->currencyCounts) {
        auto fake = std::ranges::find(_fakeMoneyData.currencyCounts, real.currencyId, &CurrencyCounts::currencyId);
        // With 120 real and 100 shown, a delta of 20 is logged and 120 is shown. OnFakeChanged
        // isn't called here.
        if (fake == _fakeMoneyData.currencyCounts.end() || fake->count == real.count) continue;
        logs::Error("MoneyController : TrySyncDatas -> CurrencyID : {}, real-fake delta : {}", real.currencyId,
                    int64_t{real.count} - fake->count);
        fake->count = real.count;
    }
}

void MoneyController::TryFixData() {
    if (!_moneyData->currencyCounts.empty()) return;
    *_moneyData = {};
    _fakeMoneyData = {};
}

void MoneyController::ReloadData(PlayerData& newData) {
    // Points into the document instead of copying it, so newData has to outlive this use.
    _moneyData = &newData.moneyData;
    _fakeMoneyData = newData.moneyData;
}

}  // namespace game::player
