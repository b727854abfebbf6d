#pragma once
#include <algorithm>

#include "base/Json.h"

namespace game::shared {

constexpr int HardCurrency = 1;  // the id of the currency that players see as keys

struct CurrencyCount {
    int currencyID = 0, count = 0;
    FIELDS(currencyID, count)
};
struct BoostCount {
    int boostID = 0, count = 0;
    FIELDS(boostID, count)
};

// One kind of reward, as tables and the server write it.
struct DropData {
    enum Kind { CURRENCY = 1, BOOST = 2, LIVES = 3, INFINITE_LIVES = 4 };
    struct Data {
        std::vector<CurrencyCount> currency;
        std::vector<BoostCount> boost;
        int lives = 0;
        int unlLives = 0;  // minutes in which no life is lost
        FIELDS(currency, boost, lives, unlLives)
    };

    int id = 0, _id = 0;  // the kind: some tables write it as `id`, others as `_id`
    Data data;
    FIELDS(id, _id, data)

    int Id() const { return std::max(id, _id); }  // the kind of reward
    // False for kinds that only later versions have.
    bool IsOfKnownKind() const { return Id() >= CURRENCY && Id() <= INFINITE_LIVES; }
    int GetCurrencyCount(int currencyId) const;
    int GetBoostCount(int boostId) const;

    // All of them in one: a record for each currency and each boost, then the lives, then the minutes.
    static std::vector<DropData> MergeDropDatas(const std::vector<std::vector<DropData>>& lists);
};

// One kind of cost: of a DropData's kinds, currency and lives.
struct PriceData {
    struct Data {
        std::vector<CurrencyCount> currency;
        int lives = 0;
        FIELDS(currency, lives)
    };

    int _id = 0;  // the kind of cost
    Data data;
    FIELDS(_id, data)

    int GetCurrencyCount(int currencyId) const;
};

}  // namespace game::shared
