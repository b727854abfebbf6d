/*
 * Checks when special offers begin, end, rest and come back, what a purchase does to them, and
 * which stored records outlive a start of the game. The fixture loads small tables into a player
 * run whose clock and online state the tests set by hand. Pass moves that clock and then runs the
 * hub, so the controllers act on the new time, while StartAgain repeats the player's finalization
 * over the data as it stands. Results are read from the controllers or straight from the player's
 * offer records, where some tests also plant what a start has to judge.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <fstream>

#include "ServerTime.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/offers/PackSpecialOfferControllers.h"
#include "game/meta/offers/PiggySpecialOfferController.h"
#include "game/meta/offers/SpecialOffersController.h"
#include "game/meta/offers/WithImageSpecialOfferController.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/PlayerRun.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/MoneyController.h"
#include "services/Outside.h"
#include "services/purchases/PurchasingService.h"
#include "services/purchases/TestStore.h"

namespace {

using namespace game;
using namespace game::meta;
using shared::BankType;
using enum WithImageSpecialOfferController::OfferSubItemType;

// Single packs (10) and pictures (8) shut each other out.
constexpr const char* OfferTables = R"({
    "control": {"client": {"lastLevel": 50}},
    "bankType": [{"id": 7}, {"id": 8, "incompatibility": [10]}, {"id": 9}, {"id": 10, "incompatibility": [8]}],
    "bundle": [{"id": 5, "title": "five"}, {"id": 7, "title": "seven"}],
    "market": [{"id": 31, "bundle": 5}, {"id": 32, "bundle": 7}],
    "bank": [
        {"id": 1, "type": 9, "identificator": "jar", "usdPrice": 1, "duration": 100, "cdTimeout": 50, "cdShop": 80, "minCurrency": 100, "maxCurrency": 300, "coef": 10,
         "sequence": 9},
        {"id": 11, "type": 10, "duration": 40, "cdTimeout": 60, "cdShop": 200, "limitShop": 1, "sequence": 1,
         "targeting": [{"data": {"level": {"min": 1, "max": 9}}}]},
        {"id": 12, "type": 10, "duration": 40, "cdTimeout": 60, "cdShop": 200, "sequence": 1, "limitShow": 2,
         "showRanges": [{"min": 1, "max": 10}, {"min": 11, "max": 20}]},
        {"id": 23, "type": 8, "bundle": 7, "duration": 40, "cdTimeout": 20, "cdShop": 200, "limitShow": 2, "sequence": 2},
        {"id": 21, "type": 8, "bundle": 5, "duration": 40, "cdTimeout": 20, "cdShop": 200, "limitShow": 2, "sequence": 2},
        {"id": 22, "type": 8, "bundle": 5, "duration": 40, "cdTimeout": 20, "cdShop": 200, "limitShow": 2, "sequence": 2},
        {"id": 24, "type": 8, "bundle": 7, "duration": 40, "cdTimeout": 20, "cdShop": 200, "limitShow": 2, "sequence": 2}]})";

// Time moves only through Pass or by assigning to clock, so the seconds counted in a test are
// exact however long the test itself takes.
struct Offers : testing::Test {
    // The player was given a pointer to the clock member, so it is taken back while both still
    // exist.
    ~Offers() override { run.player.SetServerClock(nullptr); }

    static player::Areas Make() {
        player::Areas areas;
        areas.push_back(std::make_unique<Purchases>());
        areas.push_back(std::make_unique<SpecialOffersController>());
        return areas;
    }
    // The clock jumps first and the hub runs afterwards, so whatever was due at several moments in
    // between is met at the end of the jump. Pass(0) runs the hub without moving time.
    void Pass(int64_t seconds) {
        clock.now += seconds;
        run.hub.Run(60);
    }
    // The controllers judge the player's data as they find it, so a test changes or clears records
    // first and calls this afterwards.
    void StartAgain() { run.player.CreateFinalizationProcess()->Execute(); }
    static SpecialOffersController& All() { return *SpecialOffersController::Instance(); }
    // Dereferences without a check, so the controller has to exist. It may well exist while its
    // offer isn't active, but without the server's time GetOffer gives null.
    static PiggySpecialOfferController& Jar() { return *All().GetOffer<PiggySpecialOfferController>(); }
    static WithImageSpecialOfferController& Picture() { return *All().GetOffer<WithImageSpecialOfferController>(); }
    // A reference into the player's data: tests read what is stored through it and also plant
    // records with it.
    player::SpecialOfferItem& Record(BankType type) { return run.player.GetData().specialOfferData.GetOffer(type); }

    TempFolder device;
    ServerTime clock;
    engine::OnlineStatus online;
    // Declared last because the setup lambda already uses online and clock while run is being
    // built. For the same reason run is destroyed before them.
    PlayerRun run{device.path, OfferTables,
                  [this](player::Player& player) {
                      online.Force(true);
                      player.SetServerClock(&clock);
                      // Level 10 is just outside the targeting of pack 11 (1 to 9) and just inside
                      // the first range of pack 12 (1 to 10), so 12 is the single pack that comes
                      // by default.
                      player.GetData().levels.currentLevelOrder = 10;
                  },
                  Make};
};

// When others stand, and which packs they sell; looked at every ten seconds.
std::string Diary(Offers& offers, int startsAgainAfter = 0) {
    // Only changes are written. As last starts out empty, a diary that begins without an offer has
    // no line for second 0, whereas offers that go later leave a time with nothing behind it, as
    // at 250.
    std::string diary, last;
    for (int i = 0; i < 40; ++i) {
        const std::string now =
            fmt::format("{}", fmt::join(SpecialOffersController::Instance()->ActiveOfferIds(), " "));
        if (now != last) diary += fmt::format("{}: {}\n", i * 10, now);
        last = now;
        offers.Pass(10);
        // The remainder is 0 for i = 0 too, so with 3 the game starts again after steps 0, 3, 6
        // and so on. These starts fall into the offers' durations as well as into their rests.
        if (startsAgainAfter > 0 && i % startsAgainAfter == 0) offers.StartAgain();
    }
    return diary;
}

TEST_F(Offers, ComeAndGoAsTheirTablesSayHoweverOftenTheGameStarts) {
    // The jar stands 100 seconds and rests 50: 0 to 100, 150 to 250, then from 300. Pack 12 stands
    // 40 and rests 60, so it comes at 0 and 100 and has then used its two shows. The picture with
    // 21 has to wait for the pack to go, at 40 and again at 140, although its own rest of 20 was
    // over at 100. After its two shows the picture with 23 follows at 200 and 260.
    const std::string wanted =
        "0: 12 1\n"
        "40: 21 1\n"
        "80: 1\n"
        "100: 12\n"
        "140: 21\n"
        "150: 21 1\n"
        "180: 1\n"
        "200: 23 1\n"
        "240: 1\n"
        "250: \n"
        "260: 23\n"
        "300: 1\n";
    EXPECT_EQ(Diary(*this), wanted);
    // Shows per level range are counted apart from the offers' records, so both are cleared;
    // otherwise pack 12 would have no shows left for the second diary. The clock isn't set back,
    // as a diary counts from its own first step.
    run.player.GetData().specialOfferData = {};
    run.player.GetData().LevelRangeShowsData = {};
    StartAgain();
    EXPECT_EQ(Diary(*this, 3), wanted);
}

TEST_F(Offers, TheJarFillsUpToItsBrimAndIsEmptyTheNextTime) {
    // Fill returns what was really added, at 10 for each piece: 9 give 90, which is below the
    // minimum of 100, and the next 9 make it 180. Only 120 are then left up to the maximum of 300,
    // and a full jar takes 0. INT_MAX also shows that multiplying by 10 must not overflow.
    ASSERT_TRUE(Jar().IsReadyToShow());
    EXPECT_EQ(Jar().Fill(0), 0);
    EXPECT_EQ(Jar().Fill(9), 90);
    EXPECT_FALSE(Jar().MinBowsCountCollected());
    EXPECT_EQ(Jar().Fill(9), 90);
    EXPECT_TRUE(Jar().MinBowsCountCollected());
    StartAgain();  // what fell in is kept
    EXPECT_EQ(Jar().GetDrop().GetMoneyDropByCurrencyId(1).value, 180);
    EXPECT_EQ(Jar().Fill(INT_MAX), 120) << "more than fits";
    EXPECT_EQ(Jar().Fill(5), 0);
    // From a purchase on, cdShop counts and not cdTimeout: the jar is still away after 79 seconds
    // and back after 80.
    Jar().AutoBuyBankItemForPendingPurchase(*Jar().CurrentMainBankItem());
    Pass(79);
    EXPECT_FALSE(Jar().IsActive());
    Pass(1);
    EXPECT_TRUE(Jar().IsActive());
    EXPECT_EQ(Jar().CollectedBowCount(), 0);
}

TEST_F(Offers, APictureIsCompletedPieceByPiece) {
    Pass(41);  // the single pack has gone
    // Market item 31 and packs 21 and 22 share bundle 5 and make up one picture. OnSubItemBought
    // returns true only for the piece that completes it, so 21 and 31 give false, and so does 24,
    // which is of bundle 7.
    ASSERT_EQ(Picture().CurrentMarketItem()->id, 31);
    EXPECT_FALSE(Picture().OnSubItemBought(Bank, 21));
    EXPECT_FALSE(Picture().OnSubItemBought(Market, 31));
    EXPECT_FALSE(Picture().OnSubItemBought(Bank, 24)) << "it belongs to the other picture";
    // The pieces bought so far have to be in the stored record, or a start would make the player
    // pay for them twice.
    StartAgain();
    EXPECT_TRUE(Picture().TestSubItemBought(Bank, 21) && Picture().TestSubItemBought(Market, 31));
    EXPECT_FALSE(Picture().TestSubItemBought(Bank, 22));
    int sold = 0;
    const auto listening = All().OfferBoughtEvent.Add([&](SpecialOfferController&) { ++sold; });
    EXPECT_TRUE(Picture().OnSubItemBought(Bank, 22));
    EXPECT_EQ(sold, 1);
    EXPECT_FALSE(Picture().IsActive());
    StartAgain();
    // One second less than the picture's cdShop of 200, with a start in between that must not cut
    // the rest short.
    Pass(199);
    EXPECT_FALSE(Picture().IsActive()) << "it rests";
}

// Offers that begin anew forget what was bought of them. One that was paid too late changes nothing.
TEST_F(Offers, WhatIsPaidWhenItsPictureHasGoneIsOnlyHandedOver) {
    // Two of three pieces don't complete the picture, so it leaves when its time is up. The loop
    // below then waits until the picture of 23 has taken over the record.
    Pass(41);
    Picture().OnSubItemBought(Bank, 21);
    Picture().OnSubItemBought(Market, 31);
    while (Record(BankType::WithImage).bankId != 23) Pass(10);
    // Comparing the whole record as text catches a change in any field that is written, not just
    // in the pieces bought.
    const auto before = json::Write(Record(BankType::WithImage)).Write();
    Picture().AutoBuyBankItemForPendingPurchase(*library::BankLibrary::Instance()->GetItem(22));
    EXPECT_EQ(json::Write(Record(BankType::WithImage)).Write(), before);
    EXPECT_TRUE(Picture().IsActive());
}

TEST_F(Offers, APackIsSoldAsOftenAsItsTableAllows) {
    run.player.GetData().levels.currentLevelOrder = 5;
    // The fixture started at level 10, so pack 12 has a record already. Without clearing it that
    // pack would go on, and 11 couldn't be chosen for level 5.
    run.player.GetData().specialOfferData = {};
    StartAgain();
    auto& single = *All().GetOffer(BankType::Single);
    ASSERT_EQ(single.CurrentMainBankItem()->id, 11);
    single.AutoBuyBankItemForPendingPurchase(*single.CurrentMainBankItem());
    EXPECT_FALSE(single.IsActive());
    // Asks the controller anew at each call, because the answer depends on sales, shows and the
    // current level, which the lines below change one after another.
    const auto next = [&] { return All().GetOffer(BankType::Single)->GetCurrentMainBankItemIfInactive(); };
    EXPECT_EQ(next()->id, 12) << "the other one is sold out";
    Pass(200);
    ASSERT_EQ(single.CurrentMainBankItem()->id, 12);
    single.AutoBuyBankItemForPendingPurchase(*library::BankLibrary::Instance()->GetItem(11));
    EXPECT_TRUE(single.IsActive()) << "the other one was paid late";
    // The limit of two shows holds for each range by itself. At level 10 or below the first range
    // is used up, level 11 opens the second with its own count, and level 21 lies in neither.
    for (int shows = 0; shows < 2; ++shows) run.player.AddShowToLevelShowRangeItem(12);
    EXPECT_FALSE(next()) << "it was shown as often as it may be at these levels";
    run.player.GetData().levels.currentLevelOrder = 11;
    EXPECT_TRUE(next());
    run.player.GetData().levels.currentLevelOrder = 21;
    EXPECT_FALSE(next());
}

TEST_F(Offers, NoneComesWithoutTheServersTimeAndNoneBeginsOffline) {
    // Records that begin later than the clock says are dropped at a start. A device's clock that
    // runs behind must therefore not be used to judge them, and they have to be unchanged once the
    // server's time is there.
    const std::string before = json::Write(run.player.GetData().specialOfferData).Write();
    clock.isSet = false;
    clock.now = 5;  // a device that is wrong
    StartAgain();
    Pass(0);
    EXPECT_FALSE(All().GetOffer(BankType::Piggy));
    clock.isSet = true;
    clock.now = 1'000'010;
    Pass(0);
    ASSERT_TRUE(All().GetOffer(BankType::Piggy)) << "the server has told it";
    EXPECT_EQ(json::Write(run.player.GetData().specialOfferData).Write(), before);

    // Being offline keeps new offers from beginning but doesn't end those that stand; they still
    // leave when their time is up.
    online.Force(false);
    StartAgain();
    EXPECT_TRUE(Jar().IsActive()) << "what stands goes on";
    Pass(500);
    Pass(1);  // one leaves at a time
    EXPECT_THAT(All().ActiveOfferIds(), testing::IsEmpty());
    online.Force(true);
    Pass(1);
    EXPECT_TRUE(Jar().IsActive());
}

TEST_F(Offers, OnlyWhatCantBeRightIsForgotten) {
    // The clock isn't moved within this test, so this second stays the present one for the cases
    // below, and now + 1 is the nearest time that is still to come.
    const int now = static_cast<int>(clock.now);
    struct Case {
        const char* what;
        BankType type;
        player::SpecialOfferItem record;
        bool isKept;
    };
    // A bought time of 0 stands for an offer that wasn't bought. The lists of packs and the market
    // item matter for pictures only, so single packs leave them out.
    const auto make = [](BankType type, int bankId, int begin, int bought, std::vector<int> bankIds = {},
                         int marketId = 0) {
        player::SpecialOfferItem record(type);
        record.bankId = bankId;
        record.bankIds = std::move(bankIds);
        record.marketId = marketId;
        record.beginShowTime = begin;
        record.beginBuyTime = bought;
        return record;
    };
    const Case cases[] = {
        {"begun this very second", BankType::Single, make(BankType::Single, 12, now, 0), true},
        {"bought this very second", BankType::Single, make(BankType::Single, 12, now - 5, now), true},
        {"yet to begin", BankType::Single, make(BankType::Single, 12, now + 1, 0), false},
        {"yet to be bought", BankType::Single, make(BankType::Single, 12, now - 5, now + 1), false},
        {"a pack that there isn't", BankType::Single, make(BankType::Single, 999, now - 5, 0), false},
        {"a pack of another kind", BankType::Single, make(BankType::Single, 1, now - 5, 0), false},
        {"a picture", BankType::WithImage, make(BankType::WithImage, 21, now - 5, 0, {21, 22}, 31), true},
        {"half a picture", BankType::WithImage, make(BankType::WithImage, 21, now - 5, 0, {21}, 31), false},
        {"halves of two pictures", BankType::WithImage, make(BankType::WithImage, 21, now - 5, 0, {21, 24}, 31), false},
        {"the other picture's pack", BankType::WithImage, make(BankType::WithImage, 21, now - 5, 0, {21, 22}, 32),
         false},
    };
    online.Force(false);  // nothing new begins
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        run.player.GetData().specialOfferData = {};
        Record(each.type) = each.record;
        StartAgain();
        // A dropped record has bankId 0. That can be told apart only because nothing begins
        // offline, or a new offer might have filled the record again.
        EXPECT_EQ(Record(each.type).bankId, each.isKept ? each.record.bankId : 0);
    }
}

// No rows for their kinds, and a pack that would end as soon as it begins, each second anew.
TEST_F(Offers, WithoutWholeTablesTheGameGoesOn) {
    // The type rows of the jar and the picture are gone while their packs remain, and pack 3 has
    // no duration. If its comings were counted, boughtBankItems or the active offers would show it
    // after ten seconds.
    run.library.list.LoadData(TestDocument(R"({"bankType": [{"id": 10}], "bank": [
        {"id": 1, "type": 9, "duration": 100}, {"id": 2, "type": 8}, {"id": 3, "type": 10}]})"));
    run.player.GetData().specialOfferData = {};
    StartAgain();
    Pass(10);
    EXPECT_THAT(All().ActiveOfferIds(), testing::IsEmpty());
    EXPECT_TRUE(Record(BankType::Single).boughtBankItems.empty()) << "it has never come";
    EXPECT_EQ(Jar().Fill(5), 0);
}

// It would fill, and nobody could buy it.
TEST_F(Offers, AJarWithWhatOnlyALaterVersionKnowsStaysAway) {
    // Unlike in the test before, the jar's type has its row and the jar has a duration. What it
    // lacks is a drop that this game can read.
    run.library.list.LoadData(TestDocument(R"({"bankType": [{"id": 9}], "bank": [
        {"id": 1, "type": 9, "duration": 100, "drop": [{"_id": 9}]}]})"));
    run.player.GetData().specialOfferData = {};
    StartAgain();
    Pass(10);
    EXPECT_THAT(All().ActiveOfferIds(), testing::IsEmpty());
}

// The store's books have a jar that was paid when the game had ended.
TEST_F(Offers, AJarIsPaidInTimeOrLate) {
    const int before = run.player.Money()->GetHardCount();
    Jar().Fill(17);
    // The jar holds 170 at this point, but the payment in the books is from an earlier run. It
    // brings 200, which is halfway between the minimum of 100 and the maximum of 300, and it also
    // ends the jar that stands now.
    services::Outside outside;
    std::ofstream(device.path / "store.json") << R"([{"transaction": "1", "product": "jar"}])";
    outside.store = std::make_shared<services::TestStore>(device.path / "store.json", services::TestStore::Answer::Pay);
    services::InitPurchasing();
    run.hub.Run(3);
    EXPECT_TRUE(Purchases::Instance()->TakeLate());
    EXPECT_EQ(run.player.Money()->GetHardCount(), before + 200) << "who knows what was in it";
    EXPECT_FALSE(Jar().IsActive());

    // After the 80 seconds of cdShop a new jar stands. Bought in time it brings exactly its
    // contents, 17 times 10, on top of the 200 from before.
    Pass(80);
    Jar().Fill(17);
    Purchases::Instance()->Buy({.item = Jar().CurrentMainBankItem(), .reward = Jar().GetDrop()}, [](SaleEnd, int) {});
    run.hub.Run(3);
    EXPECT_EQ(run.player.Money()->GetHardCount(), before + 200 + 170);
    EXPECT_FALSE(Jar().IsActive());
    outside.purchasing.reset();
}

}  // namespace
