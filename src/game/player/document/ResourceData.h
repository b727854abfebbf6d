#pragma once
#include "base/Json.h"

// The player's lives, currencies and boosters. Stamps are Unix time in seconds.
namespace game::player {

// Counts and stamps come from outside: they are reckoned in 64 bits and stored within 32.
int Within32Bits(int64_t value);

struct LivesData {
    int count = 5;
    int lastAutoIncrementStamp = 0;  // from when on the time of the next life runs
    int infiniteLivesEndStamp = 0;
    int bonusLives = 0;            // how many lives the player may have above the usual maximum
    bool hasReservedLife = false;  // whether a life is reserved for the level in play
    FIELDS(count, lastAutoIncrementStamp, infiniteLivesEndStamp, bonusLives, hasReservedLife)
};

struct CurrencyCounts {
    int currencyId = 0, count = 0;
    FIELDS(currencyId, count)
};
struct MoneyData {
    std::vector<CurrencyCounts> currencyCounts{{1, 0}};  // 1 is the hard currency
    FIELDS(currencyCounts)
};

struct BoostItem {
    int id = 0, count = 0;
    FIELDS(id, count)
};
struct BoostData {
    std::vector<BoostItem> boosts;
    FIELDS(boosts)

    int TotalCount() const;
};

}  // namespace game::player
