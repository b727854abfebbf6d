#pragma once
#include <map>

#include "base/InstanceOf.h"
#include "base/Life.h"
#include "game/library/shop/BankLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/rewards/Drops.h"

namespace game::meta {

struct Sale {
    library::Row<library::BankLibItem> item;
    std::string place = {};     // where it is sold, for analytics
    player::Drops reward = {};  // empty: what its kind gives
};

enum class SaleEnd {
    Bought,
    Canceled,  // by the player
    Failed,
    NoAnswer,  // so far: what is paid later is handed over on the map
};

// What is bought for real money. The goods are the player's before anybody hears of the end.
class Purchases final : public player::PlayerSubcontroller {
public:
    using BankLibItem = library::BankLibItem;

    // What a kind of product gives, and what else has to be noted once it is sold. Whoever owns the kind tells so once,
    // in his Init: a payment may arrive when no window waits for it any more, and that is `late`.
    struct Kind {
        std::function<player::Drops(const BankLibItem&)> reward = {};  // none: what the table says
        std::function<void(const BankLibItem&, bool late)> note = {};
    };

    static Purchases* Instance() { return InstanceOf<Purchases>::Current(); }

    void Tell(shared::BankType type, Kind kind) { _kinds[type] = std::move(kind); }

    bool IsReady() const;
    std::string PriceOf(const BankLibItem& item) const;  // in the player's money, as text
    player::Drops RewardOf(const Sale& sale) const;
    // One at a time. The transaction is that of the reward, for whoever shows it.
    void Buy(const Sale& sale, std::function<void(SaleEnd, int transaction)> onDone);

    void ReloadData(player::PlayerData&) override {}
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

    Life life;

private:
    InstanceOf<Purchases> _instance{this};
    std::map<shared::BankType, Kind> _kinds;
};

}  // namespace game::meta
