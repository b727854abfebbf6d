/*
 * Runs the wheel and the endless levels against a server clock that the tests set. TickAt puts a
 * time on the clock and lets the hub run, upon which the controllers begin, keep or end their
 * events; the tests then ask them through Wheel and Endless. What the events remember lies in the
 * player's data, which some tests change directly to reach a level or to damage a record.
 */
#include <gtest/gtest.h>

#include "LogLines.h"
#include "ServerTime.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/meta/events/EventsController.h"
#include "game/player/PlayerRun.h"
#include "game/player/document/PlayerData.h"
#include "game/player/rewards/Drops.h"

namespace {

using namespace game;

// 100 seconds of the wheel, then 50 without; six levels, of which the last is hard.
constexpr const char* Tables = R"({
    "control": {"client": {"lastLevel": 3}},
    "level": [{"id": 1, "pointId": 1, "difficulty": 1}, {"id": 2, "pointId": 2, "difficulty": 1},
              {"id": 3, "pointId": 3, "difficulty": 3}],
    "event": [{"id": 1, "event": {"type": "roulette", "duration": 100, "iterationPaying": 50, "iterationFail": 50,
                 "startOnLevel": 2,
                 "spins": {"freeSpin": 1,
                           "paidSpin": {"twoСolumns": 1, "threeСolumns": 2, "fourСolumns": 3, "fiveСolumns": 4}}}},
              {"id": 2, "event": {"type": "autoEvent", "difficultyCurve": [1, 2, 3]}}],
    "dailySpin": [{"id": 1, "rewards": [{"weight": 2, "drop": [{"id": 1, "data": {"currency": [{"currencyID": 1, "count": 7}]}}]},
                                        {"weight": 3, "drop": [{"id": 4, "data": {"unlLives": 5}}]}]}],
    "fortune": [{"id": 1, "bankId": 11, "rewards": [{"weight": 5, "drop": [{"id": 2, "data": {"boost": [{"boostID": 1, "count": 1}]}}]}]},
                {"id": 2, "bankId": 12, "rewards": [{"weight": 5, "drop": [{"id": 2, "data": {"boost": [{"boostID": 2, "count": 1}]}}]}]},
                {"id": 3, "bankId": 13, "rewards": [{"weight": 5, "drop": [{"id": 2, "data": {"boost": [{"boostID": 3, "count": 1}]}}]}]},
                {"id": 4, "bankId": 14, "rewards": [{"weight": 5, "drop": [{"id": 2, "data": {"boost": [{"boostID": 4, "count": 1}]}}]}]}]})";

struct Events : testing::Test {
    Events() { online.Force(true); }
    // The player holds a pointer to the clock, a member here, so it is taken back before the
    // members go.
    ~Events() override { run.player.SetServerClock(nullptr); }

    static player::Areas Make() {
        player::Areas areas;
        areas.push_back(std::make_unique<meta::EventsController>());
        return areas;
    }
    void TickAt(int64_t now) {
        // Set before the hub runs, so that the controllers see the new time in this very tick.
        clock.now = now;
        run.hub.Run(61);
    }
    meta::RouletteEventController& Wheel() { return meta::EventsController::Instance()->RouletteEvent(); }
    meta::AutoEventController& Endless() { return meta::EventsController::Instance()->AutoEvent(); }

    TempFolder device;
    ServerTime clock;
    engine::OnlineStatus online;
    // Comes last because it uses the folder and the clock above. The player starts on level 2, the
    // first on which the wheel may appear.
    PlayerRun run{device.path, Tables,
                  [this](player::Player& player) {
                      player.SetServerClock(&clock);
                      player.GetData().levels.currentLevelOrder = 2;
                  },
                  Make};
};

TEST_F(Events, TheWheelComesAgainOnAFixedGrid) {
    TickAt(1'000'000);
    EXPECT_TRUE(Wheel().IsReadyToShow());
    const int64_t begin = 999'999;
    // The run counts as begun one second before the tick, so 99 of its 100 seconds are left.
    EXPECT_EQ(Wheel().GetLeftTime(), 99);
    TickAt(begin + 101);
    EXPECT_FALSE(Wheel().IsReadyToShow());
    TickAt(begin + 149);
    EXPECT_FALSE(Wheel().IsReadyToShow());
    // Ten periods later and 120 seconds into the next, so past the 100 of the run and within the
    // pause. The tick after it lies 10 seconds into a run, which leaves 90.
    TickAt(begin + 10 * 150 + 120);
    EXPECT_FALSE(Wheel().IsReadyToShow()) << "that run is over already";
    TickAt(begin + 11 * 150 + 10);
    EXPECT_EQ(Wheel().GetLeftTime(), 90);
}

TEST_F(Events, TheWheelWaitsForTheServersTimeAndForItsLevel) {
    // While the server's time isn't known, no run may begin, whatever number the clock holds.
    clock.isSet = false;
    TickAt(9'000'000);
    EXPECT_FALSE(Wheel().IsActive());
    clock.isSet = true;
    run.player.GetData().levels.currentLevelOrder = 1;
    TickAt(1'000'000);
    EXPECT_FALSE(Wheel().IsActive());
    run.player.GetData().levels.currentLevelOrder = 2;
    TickAt(1'000'000);
    EXPECT_TRUE(Wheel().IsActive());
}

// A free spin, then one reel more each time; the fifth reel ends the run.
TEST_F(Events, ARunHasFiveSpins) {
    TickAt(1'000'000);
    for (size_t reels : {1, 2, 3, 4, 5}) {
        const auto spin = Wheel().DrawSpin(false);
        ASSERT_EQ(spin.reels.size(), reels);
        EXPECT_EQ(spin.isFree, reels == 1);
        Wheel().PickupBonus(spin);
        // It claims to be the fifth spin, which would end the run. The next pass would then fail,
        // so it must change nothing.
        Wheel().PickupBonus({.isFree = true, .iteration = 5});  // of a run that is long over
    }
    EXPECT_FALSE(Wheel().IsActive());
    // The pause of 50 seconds counts from the last spin, not from the end of the 100 seconds:
    // still closed after 49, open after 51.
    TickAt(clock.now + 49);
    EXPECT_FALSE(Wheel().IsActive());
    TickAt(clock.now + 2);
    EXPECT_TRUE(Wheel().IsFreeSpinAvailable() && Wheel().IsActive());
}

TEST_F(Events, APurchaseThatCameLateBringsItsReelsAndNoSpin) {
    TickAt(1'000'000);
    library::BankLibItem item;
    // Bank id 11 brings one boost and 13 three, one from each fortune row up to its own. The id 99
    // is in no row and brings all four.
    for (auto [id, boosts] : std::initializer_list<std::pair<int, size_t>>{{11, 1}, {13, 3}, {99, 4}}) {
        item.id = id;
        EXPECT_EQ(player::Drops(Wheel().GetDropForPendingPurchase(item)).boosts.size(), boosts);
    }
    EXPECT_TRUE(Wheel().IsFreeSpinAvailable());
}

// The store may answer when the run that it was asked in is over.
TEST_F(Events, ASpinThatIsPaidInThePauseTakesNothingFromTheNextRun) {
    TickAt(1'000'000);
    Wheel().PickupBonus(Wheel().DrawSpin(false));
    // Drawn in the first run but picked up in the pause, 101 seconds later. The next run must
    // still stand at its first paid spin.
    const auto paid = Wheel().DrawSpin(false);
    TickAt(clock.now + 101);
    Wheel().PickupBonus(paid);
    TickAt(clock.now + 50);
    ASSERT_TRUE(Wheel().IsActive());
    EXPECT_EQ(Wheel().PaidSpinIndex(), 1);
}

TEST_F(Events, BehindTheLastLevelOthersFollowByTheirHardness) {
    EXPECT_FALSE(Endless().IsActive());
    run.player.SetLevel(3, 3);
    TickAt(1'000'000);
    ASSERT_TRUE(Endless().IsActive());
    std::string levels;
    for (int number = 1; number <= 8; ++number) {
        EXPECT_EQ(Endless().CurrentLevelEventIndex(), number);
        // The curve runs 1, 2, 3 and starts over. The step with 2 finds no level and is passed
        // over, so easy and hard take turns.
        levels += Endless().GetAutoEventLevel()->id == 3 ? "hard " : "easy ";
        Endless().SetLevelComplete();
    }
    EXPECT_EQ(levels, "easy hard easy hard easy hard easy hard ") << "there are none between";
}

TEST_F(Events, BehindEachNewLastLevelTheyBeginWithNumberOne) {
    for (const int last : {1, 2, 3}) {
        // The loaded table is shared and can't be written to, so a copy with another last level is
        // loaded in its place.
        auto tables = std::make_shared<library::ControlLibData>(*library::ControlLibrary::Instance()->Data());
        tables->client.lastLevel = last;
        library::ControlLibrary::Instance()->Load(tables);
        run.player.CreateFinalizationProcess()->Execute();
        TickAt(1'000'000 + last);
        run.player.SetLevel(last, 3);
        TickAt(1'000'010 + last);
        ASSERT_TRUE(Endless().IsActive());
        // The level completed in the pass before would have made it 2, so the count must start
        // over with the new last level.
        EXPECT_EQ(Endless().CurrentLevelEventIndex(), 1) << last;
        Endless().SetLevelComplete();
    }
}

TEST_F(Events, AnEndlessOneWithoutPicturesIsReportedOnce) {
    const LogLines log;
    run.player.SetLevel(3, 3);
    // Each of the four ticks could report the missing bundle, but the log may hold each line once.
    for (int64_t now : {1'000'000, 1'000'001, 1'000'002, 1'000'003}) TickAt(now);
    EXPECT_EQ(std::ranges::count(log, "E: Event bundle is null! Event will not show. Event id: 2"), 1);
    EXPECT_EQ(std::ranges::count(log, "W: On current season event bundle is not selected"), 1);
}

TEST_F(Events, DamagedRecordsStopNobody) {
    player::PlayerData& data = run.player.GetData();
    // The record starts empty and then gets values that can't belong together: a paid spin beyond
    // the five reels, dates at the end of the int range, negative indexes and a level that isn't
    // in the table.
    data.roulleteEventItem = {};
    data.roulleteEventItem.paidSpinIndex = 9;
    data.roulleteEventItem.isFreeSpinAvailable = false;
    data.roulleteEventItem.beginEventDate = data.roulleteEventItem.beginEventDateLastIteration = INT_MAX;
    data.roulleteEventItem.stateEndServerTime = INT_MAX;
    data.roulleteEventItem.isActiveState = true;
    data.autoEventItem.lastProcessedDifficultyCurveIndex = -3;
    data.autoEventItem.currentPlayedLevel = 77;
    data.autoEventItem.currentPlayedLevelIndex = -5;
    run.player.SetLevel(3, 3);
    run.player.CreateFinalizationProcess()->Execute();
    // A date that far ahead must not hold the wheel back, so it has to be ready again by the last
    // of these ticks.
    for (int64_t now : {1'000'000, 1'000'100, 1'000'200}) TickAt(now);
    EXPECT_TRUE(Wheel().IsReadyToShow());
    EXPECT_LE(Wheel().DrawSpin(false).reels.size(), 5u);
    EXPECT_TRUE(Endless().GetAutoEventLevel());
    EXPECT_GT(Endless().CurrentLevelEventIndex(), 0);
}

}  // namespace
