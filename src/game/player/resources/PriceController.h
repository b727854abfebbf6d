#pragma once
#include "game/player/PlayerSubcontroller.h"
#include "game/player/resources/Transactions.h"
#include "game/player/rewards/Price.h"

namespace game::player {

// Takes what something costs: at once, or with parts that fly to it. Whoever asks for it looks first whether the player
// can pay.
class PriceController final : public PlayerSubcontroller {
public:
    Event<> OnBankWanted;  // there is too little of the hard currency: the shop is wanted

    bool CheckCanPayPrice(const Price& price) const;
    void ShowCantPayPrice(const Price& price) const;
    void PayInstantPrice(const Price& price);
    int PayAnimatedPrice(const Price& price);  // takes the price, and returns the number that its flying parts carry
    void PayPricePart(const PriceItem& partItem, int transactionID);
    bool IsFlying() const { return !_transactions.AreDone(); }

    void ReloadData(PlayerData&) override {}
    void Clear() override { _transactions.Clear(); }
    void Init() override {}
    void Dispose() override { Clear(); }

private:
    static void PayRealPrice(const Price& price);
    static void PayPriceItem(const PriceItem& item);  // lets the screen take away one part of a price

    Transactions _transactions;
};

}  // namespace game::player
