#pragma once
#include <map>
#include <optional>

#include "base/InstanceOf.h"
#include "base/Life.h"
#include "game/library/shop/BankLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/rewards/Drops.h"

namespace services {
struct PurchasedProductInfo;
struct PurchasingResult;
}  // namespace services

namespace game::meta {

struct Sale {
    library::Row<library::BankLibItem> item;
    std::string place;     // where in the game it is sold, for analytics; empty: where such things usually are
    player::Drops reward;  // what the purchase brings; empty: what its kind gives
};

enum class SaleEnd {
    Bought,
    Canceled,  // the player has changed his mind, or another purchase is under way
    Failed,
    NoAnswer,  // the store hasn't answered yet; what is paid later is handed over on the map
};

// What is bought for real money. Whatever the store answers, late, twice or never, the player has what was paid for,
// once: a purchase is the player's and stored before anybody hears of it, and the store is told only after that.
class Purchases final : public player::PlayerSubcontroller {
public:
    using BankLibItem = library::BankLibItem;

    // What a kind of product gives, and what else has to be noted once it is sold. Whoever owns the kind tells so once,
    // in his Init: a payment may arrive when no window waits for it any more, and that is `late`.
    struct Kind {
        // What such a purchase brings; without a function what the table says.
        std::function<player::Drops(const BankLibItem&)> reward;
        std::function<void(const BankLibItem&, bool late)> note;
        // Whether the tables have what the product stands for.
        std::function<bool(const library::BankLibItem& item)> isThere = {};
    };

    static Purchases* Instance() { return InstanceOf<Purchases>::Current(); }

    Event<const BankLibItem&> OnSold;  // told when a purchase has become the player's

    void Tell(shared::BankType type, Kind kind) { _kinds[type] = std::move(kind); }

    bool IsReady() const;
    std::string PriceOf(const BankLibItem& item) const;  // the price in the player's money, as a text
    bool IsForSale(const BankLibItem& item) const;       // whether the store knows the product
    bool HasGoods(const Sale& sale) const;               // whether this version can hand over what the purchase brings
    player::Drops RewardOf(const Sale& sale) const;
    // Whether nothing can be bought now: there is no store yet, or it has left a purchase without an answer for some
    // seconds.
    bool IsClosed() const { return !IsReady() || (_waiting && _waiting->left < Patience - 2); }
    // One at a time. The transaction is that of the reward, for whoever shows it. An answer comes in any case, at the
    // latest a minute after the store has left the screen.
    void Buy(const Sale& sale, std::function<void(SaleEnd, int transaction)> onDone);

    // The next thing that was paid without anybody waiting for it: it is the player's now, and still has to be shown.
    struct Late {
        player::Drops reward;
        int transaction = 0;
    };
    std::optional<Late> TakeLate();

    void ReloadData(player::PlayerData& newData) override { _data = &newData; }
    void Clear() override;
    void Init() override;
    void Dispose() override;

    Life life;

private:
    static constexpr float Patience = 60;  // seconds after which a silent store counts as no answer
    struct Waiting {
        Sale sale;
        std::function<void(SaleEnd, int)> onDone;
        float left = Patience;
    };

    void OnCompleted(const services::PurchasingResult& result);
    void End(SaleEnd end, int transaction = 0);
    void Wait(float seconds);
    int HandOver(const services::PurchasedProductInfo& product, const Sale& sale, bool isLate);
    static void Record(const services::PurchasedProductInfo& product, const Sale& sale);
    static void RecordReward(const BankLibItem& item, const player::Drops& reward, bool isLate);
    bool Book(const BankLibItem& item, const std::string& transactionId, bool isLate);  // false: it was booked already
    void Remember(const std::string& transactionId);
    bool IsHandedOver(const std::string& transactionId) const;
    void ConfirmStored();
    const Kind* KindOf(const BankLibItem& item) const;

    InstanceOf<Purchases> _instance{this};
    player::PlayerData* _data = nullptr;
    std::map<shared::BankType, Kind> _kinds;
    std::optional<Waiting> _waiting;
    Subscriptions _listeners;
};

}  // namespace game::meta
