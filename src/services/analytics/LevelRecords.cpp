/*
 * Makes the records of a level's start, its end and the purchases in it. The common values are
 * filled first, then LevelData has the player and the round add those of the level, and last the
 * derived class works out its own from what is in `round` by then. Their Fields call each other
 * from the derived class down to the base, so the common values are listed first.
 */
#include "services/analytics/LevelRecords.h"

#include "engine/Guard.h"
#include "services/analytics/AnalyticsFaces.h"
#include "services/analytics/BoostRecords.h"

namespace services {

LevelData::LevelData(const char* name, EBroadcastChannel channel, const char* levelStatus)
    : GameEventData(name, channel, "levels"), status(levelStatus) {
    // Copies what the base constructor's descriptions left in level_type. DescribeLevel comes
    // later: it can still replace type, but a change to level_type there doesn't reach type by
    // itself.
    type = level_type;
    // The base's guard has ended by now, so this step needs its own. What isn't filled keeps its
    // default, such as NoSuchGoal for a goal.
    engine::Guarded([this] {
        if (auto* player = AnalyticsPlayer::Instance()) player->DescribeLevel(*this);
        if (auto* current = AnalyticsRound::Instance()) current->DescribeLevel(*this);
    });
}

// The base is complete before these members are set, so `round` can be read here. A booster taken
// twice counts twice: the numbers {3, 3, 5} give a spend_count of 3.
StartLevelData::StartLevelData()
    : LevelData("START_LEVEL", EBroadcastChannel::Default, "start"),
      spend_count(static_cast<uint32_t>(round.startBoosts.size())),
      spend_amount(HardPriceOf(round.startBoosts)) {}

// Adds up both lists: two boosters taken along and three used in the level give a spend_count of
// 5.
FinishedLevelData::FinishedLevelData(const char* name, const char* levelStatus)
    : LevelData(name, EBroadcastChannel::Default, levelStatus),
      spend_count(static_cast<uint32_t>(round.startBoosts.size() + round.usedBoosts.size())),
      spend_amount(HardPriceOf(round.startBoosts) + HardPriceOf(round.usedBoosts)) {}

// The numbers must not be below zero, as the members are unsigned: -1 would become 4294967295.
BoostBuyLevelData::BoostBuyLevelData(const char* tradePlace, int boostId, int buyCount, int moneySpend)
    : LevelData("BOOST_BUY_LEVEL", EBroadcastChannel::Dizoravad, "boost_buy"),
      boost_id(static_cast<uint32_t>(boostId)),
      buy_count(static_cast<uint32_t>(buyCount)),
      hard_spend(static_cast<uint32_t>(moneySpend)),
      place(tradePlace) {}

// The price is the caller's and goes in as it is; HardPriceOf has no part in it.
BoostSpendLevelData::BoostSpendLevelData(const char* tradePlace, int boostId, uint32_t boostPrice)
    : LevelData("BOOST_SPEND_LEVEL", EBroadcastChannel::Dizoravad, "boost_spend"),
      boost_id(static_cast<uint32_t>(boostId)),
      hard_spend(boostPrice),
      place(tradePlace) {}

BankBuyLevelData::BankBuyLevelData(std::string tradePlace, int bankId)
    : LevelData("BANK_BUY_LEVEL", EBroadcastChannel::Default, "bank_buy"),
      bank_id(static_cast<uint32_t>(bankId)),
      place(std::move(tradePlace)) {}

// The members' names become the names in the JSON, so to rename a member is to rename its value
// there. A new member gets into the record only once it is listed here. `round` is left out on
// purpose of the list's form: its numbers go out through spend_count, spend_amount, score and
// stars.
DEFINE_FIELDS_AFTER(LevelData, GameEventData, status, subtype, seed, level_cap, first_try, visual_difficulty,
                    turns_done, turns_left, turns_max, turns_tip, matched_auto, matched_special, reshuffles,
                    event_currency_gain, lives_left, step, cond_tile_purple, cond_tile_orange, cond_tile_red,
                    cond_tile_yellow, cond_tile_blue, cond_tile_green, cond_tile_blackberry, cond_tile_salad,
                    cond_tile_turquoise, cond_stripe, cond_bomb, cond_color_bomb, cond_rune, cond_bubble, cond_shell,
                    cond_owl, cond_owl_purple, cond_owl_orange, cond_owl_red, cond_owl_yellow, cond_owl_blue,
                    cond_owl_green, cond_owl_blackberry, cond_owl_salad, cond_owl_turquoise, cond_timer_bomb,
                    cond_snitch, cond_mouse, cond_sarcophagus, cond_chest, boost_status, boost_status_ads)
DEFINE_FIELDS_AFTER(StartLevelData, LevelData, spend_count, spend_amount)
DEFINE_FIELDS_AFTER(FinishedLevelData, LevelData, spend_count, spend_amount)
DEFINE_FIELDS_AFTER(CompleteLevelData, FinishedLevelData, score, stars)
DEFINE_FIELDS_AFTER(BoostBuyLevelData, LevelData, boost_id, buy_count, hard_spend, place)
DEFINE_FIELDS_AFTER(BoostSpendLevelData, LevelData, boost_id, hard_spend, place)
DEFINE_FIELDS_AFTER(BankBuyLevelData, LevelData, bank_id, place)

}  // namespace services
