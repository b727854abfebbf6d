/*
 * Builds rewards and prices from JSON records, takes parts away from them and checks the texts
 * that show their amounts. The two treat their records differently: Drops keeps money items apart,
 * adds up lives and throws on a kind that it doesn't know, while Price adds up money of one
 * currency and passes over an unknown kind.
 */
#include <gtest/gtest.h>

#include "LogLines.h"
#include "game/player/rewards/Drops.h"
#include "game/player/rewards/Price.h"

namespace {

using namespace game::player;
using game::shared::DropData;
using game::shared::PriceData;

std::vector<DropData> Records(const char* json) { return FromJson<std::vector<DropData>>(json); }

// The number of a record, under "id" or "_id", decides which field of its data is read. Both items
// of currency 1 stay separate, and a lookup gives the first, 10. Lives of 2 and 3 become a single
// item of 5.
TEST(Drops, AreMadeOfRecordsAndCanBeTakenApart) {
    Drops drops(Records(R"([{"id":1,"data":{"currency":[{"currencyID":1,"count":10}]}},
                            {"_id":2,"data":{"boost":[{"boostID":5,"count":3}]}},
                            {"_id":1,"data":{"currency":[{"currencyID":1,"count":20},{"currencyID":2,"count":7}]}},
                            {"_id":3,"data":{"lives":2}},{"_id":3,"data":{"lives":3}},{"_id":4,"data":{"unlLives":30}}])"));
    EXPECT_EQ(drops.money.size(), 3u);
    EXPECT_EQ(drops.GetMoneyDropByCurrencyId(1).value, 10);
    EXPECT_EQ(drops.GetMoneyDropByCurrencyId(9).value, 0);
    EXPECT_EQ(drops.GetBoostDropCount(5), 3);
    EXPECT_EQ(drops.lives.valueText, "x5");
    EXPECT_EQ(drops.infiniteLives.valueText, "30m");

    const Drops shown = drops;
    // Taking 10 of currency 1 lowers each item of that currency by 10, so 10 and 20 become 0 and
    // 10. That remainder has to be cleared by hand below before the drops can be empty.
    for (auto& part : {MoneyDropItem(1, 10), BoostDropItem(5, 3), MoneyDropItem(2, 7), LivesDropItem(5)})
        drops.SubstractDropPart(part);
    EXPECT_EQ(drops.money[1].value, 10) << "both items of a currency shrink";
    EXPECT_FALSE(drops.IsEmpty());
    drops.money[1].value = 0;
    drops.SubstractDropPart(InfiniteLivesDropItem(30));
    EXPECT_TRUE(drops.IsEmpty());
    EXPECT_EQ(shown.lives.value, 5);

    EXPECT_TRUE(Drops().IsEmpty());
    EXPECT_EQ(Drops::CreateMoneyDrop(40).GetMoneyDropByCurrencyId(1).value, 40);
    EXPECT_EQ(Drops({LivesDropItem(1), BoostDropItem(5, 3), LivesDropItem(2)}).lives.valueText, "x3");
    EXPECT_THROW(Drops(Records(R"([{"id":5}])")), std::invalid_argument);
    EXPECT_THROW(Drops(std::vector<DropItem>(1)), std::invalid_argument);
}

TEST(Drops, EndlessLivesAreMinutesAndNoNumberOfThings) {
    EXPECT_EQ(LivesDropItem(5).Amount("x"), "x5");
    EXPECT_EQ(InfiniteLivesDropItem(60).Amount("x"), "60m");
}

// Short forms begin at 2000 and at two million, and the rest is cut off, not rounded: 1'999'999
// gives 1999K. Amount begins later and still writes 5500 in full.
TEST(Drops, LargeNumbersAreShort) {
    for (auto [count, text] : std::initializer_list<std::pair<int, const char*>>{
             {-5, "+-5"}, {1999, "+1999"}, {2000, "+2K"}, {1'999'999, "+1999K"}, {2'500'000, "+2KK"}})
        EXPECT_EQ(MoneyDropItem(1, count, "+").valueText, text);
    EXPECT_EQ(MoneyDropItem(1, 5500).Amount("x"), "x5500") << "who has paid for it wants to see all of it";
    EXPECT_EQ(MoneyDropItem(1, 12000).Amount("x"), "x12K");
}

// Money of 10 and 5 becomes one item of 15, but lives of 2 and 1 leave 1 and not 3. The record
// with 7 is skipped without an error or a log line.
TEST(Price, AddsUpAndTellsOfWhatIsTakenTooOften) {
    LogLines log;
    Price price(FromJson<std::vector<PriceData>>(
        R"([{"_id":1,"data":{"currency":[{"currencyID":1,"count":10},{"currencyID":1,"count":5}]}},
            {"_id":3,"data":{"lives":2}},{"_id":3,"data":{"lives":1}},{"_id":7}])"));
    EXPECT_EQ(price.moneyPriceItems.size(), 1u);
    EXPECT_EQ(price.GetHard(), 15);
    EXPECT_EQ(price.lives.value, 1);
    price.SubstractPricePart(MoneyPriceItem(1, 15));
    EXPECT_FALSE(price.IsEmpty());
    price.SubstractPricePart(LivesPriceItem(1));
    EXPECT_TRUE(price.IsEmpty());
    EXPECT_TRUE(log.empty());
    // Nothing is left to take from, so the count goes to -2. It is logged but not raised to 0, and
    // the price keeps the negative value.
    price.SubstractPricePart(MoneyPriceItem(1, 2));
    EXPECT_EQ(log.Last(), "E: Price : ChangeMoneyItem -> CurrencyID : 1, -2");
    EXPECT_EQ(price.GetHard(), -2);
}

}  // namespace
