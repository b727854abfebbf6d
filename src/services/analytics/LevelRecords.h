#pragma once
#include "services/analytics/GameEventData.h"

namespace services {

// What happens in a level, with how far its round has come.
class LevelData : public GameEventData {
public:
    LevelData(const char* name, EBroadcastChannel channel, const char* status);
    void Fields(JsonFields& list) override;

    std::string status, subtype;
    uint32_t seed = 0;
    uint8_t level_cap = 0;  // 1: the player has won the last level that is offered
    uint8_t first_try = 1;
    std::string visual_difficulty;
    uint32_t turns_done = 0, turns_left = 0, turns_max = 0;
    uint32_t turns_tip = 0;                          // how many hinted moves the player made
    uint32_t matched_auto = 0, matched_special = 0;  // how many boost tiles came by themselves, and how many by a swap
    uint32_t reshuffles = 0;
    uint32_t event_currency_gain = 0;
    uint16_t lives_left = 0;
    uint32_t step = 0;

    // The level's goals, from 0 to 1.
    static constexpr float NoSuchGoal = -1000;
    float cond_tile_purple = NoSuchGoal, cond_tile_orange = NoSuchGoal, cond_tile_red = NoSuchGoal,
          cond_tile_yellow = NoSuchGoal, cond_tile_blue = NoSuchGoal, cond_tile_green = NoSuchGoal,
          cond_tile_blackberry = NoSuchGoal, cond_tile_salad = NoSuchGoal, cond_tile_turquoise = NoSuchGoal,
          cond_stripe = NoSuchGoal, cond_bomb = NoSuchGoal, cond_color_bomb = NoSuchGoal, cond_rune = NoSuchGoal,
          cond_bubble = NoSuchGoal, cond_shell = NoSuchGoal, cond_owl = NoSuchGoal, cond_owl_purple = NoSuchGoal,
          cond_owl_orange = NoSuchGoal, cond_owl_red = NoSuchGoal, cond_owl_yellow = NoSuchGoal,
          cond_owl_blue = NoSuchGoal, cond_owl_green = NoSuchGoal, cond_owl_blackberry = NoSuchGoal,
          cond_owl_salad = NoSuchGoal, cond_owl_turquoise = NoSuchGoal, cond_timer_bomb = NoSuchGoal,
          cond_snitch = NoSuchGoal, cond_mouse = NoSuchGoal, cond_sarcophagus = NoSuchGoal, cond_chest = NoSuchGoal;

    uint8_t boost_status = 0, boost_status_ads = 0;  // 1: with a booster's help; with one that cost nothing

    // What records of a level's end tell of its round.
    struct Round {
        // Boosters by their numbers in the inventory, each as often as it was used.
        std::vector<int> startBoosts, usedBoosts;
        uint32_t score = 0, stars = 0;
    } round;
};

struct StartLevelData final : LevelData {
    StartLevelData();
    void Fields(JsonFields& list) override;
    uint32_t spend_count, spend_amount;  // how many boosters were taken along, and what they are worth
};

struct FinishedLevelData : LevelData {
    FinishedLevelData(const char* name, const char* status);
    void Fields(JsonFields& list) override;
    uint32_t spend_count, spend_amount;  // the same, with the boosters that were used in the level
};
struct FailedLevelData final : FinishedLevelData {
    FailedLevelData() : FinishedLevelData("FAILED_LEVEL", "failed") {}
};
struct CompleteLevelData final : FinishedLevelData {
    CompleteLevelData() : FinishedLevelData("COMPLETE_LEVEL", "complete"), score(round.score), stars(round.stars) {}
    void Fields(JsonFields& list) override;
    uint32_t score, stars;
};

// Where in a level something is bought or used.
namespace LevelTradePlace {
inline constexpr const char Start[] = "start_level", Inside[] = "inside_level", Fail[] = "fail_level";
}

struct BoostBuyLevelData final : LevelData {
    BoostBuyLevelData(const char* place, int boostId, int buyCount, int moneySpend);
    void Fields(JsonFields& list) override;
    uint32_t boost_id, buy_count, hard_spend;
    std::string place;
};
struct BoostSpendLevelData final : LevelData {
    BoostSpendLevelData(const char* place, int boostId, uint32_t boostPrice);
    void Fields(JsonFields& list) override;
    uint32_t boost_id, hard_spend;
    std::string place;
};
struct BankBuyLevelData final : LevelData {
    BankBuyLevelData(std::string place, int bankId);
    void Fields(JsonFields& list) override;
    uint32_t bank_id;
    std::string place;
};

}  // namespace services
