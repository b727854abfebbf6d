#pragma once
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ResourceData.h"
#include "game/player/rewards/Price.h"

namespace game::player {

// The currencies: what the player has, and what the screen shows while rewards and costs still fly. A currency without
// an entry in the document is always enough, and can't change.
class MoneyController final : public PlayerSubcontroller {
public:
    Event<> OnFakeChanged;  // told when the shown amounts have changed

    bool HasEnough(const PriceItem& moneyPrice) const { return HasEnough(moneyPrice.id, moneyPrice.value); }
    bool HasEnough(int currencyID, int delta) const;
    int GetCurrencyCount(int currencyID) const;
    int GetHardCount() const { return GetCurrencyCount(shared::HardCurrency); }
    int GetFakeCurrencyCount(int currencyID) const;
    int GetFakeHardCount() const { return GetFakeCurrencyCount(shared::HardCurrency); }

    void ChangeRealMoneyData(int currecyID, int delta);
    void ChangeFakeMoneyData(int currecyID, int delta);
    void ChangeMoneyDatas(int currecyID, int delta);
    void ChangeHardCount(int delta) { ChangeMoneyDatas(shared::HardCurrency, delta); }
    void DispatchFakeChanged() { OnFakeChanged(); }
    void SyncDatas();   // lets the screen show what the player really has
    void TryFixData();  // adds a missing entry for the hard currency

    void ReloadData(PlayerData& newData) override;
    void Clear() override { _moneyData = nullptr; }
    void Init() override {}
    void Dispose() override { Clear(); }

private:
    MoneyData* _moneyData = nullptr;
    MoneyData _fakeMoneyData;
};

}  // namespace game::player
