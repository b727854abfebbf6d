/*
 * Plays levels, takes chests and daily bonuses and closes tutorial steps on a small set of tables,
 * then compares the saved player data with what the controllers answer. Most steps go through the
 * player, which passes a level's result on to stars, zones, statues, chests and lives. Some tests
 * write odd values straight into the saved data and then read them through a controller or run the
 * finalization process, which has to repair them. Time moves only when a test passes it on the
 * clock.
 */
#include <gmock/gmock.h>

#include "PlayerRun.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/player/document/PlayerData.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/DailyController.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "game/player/progress/TutorialController.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"

namespace {

using namespace game::player;
using game::library::EChestType;
using testing::ElementsAre;

// Four usual levels in two zones, a bonus level beside the second, and a statue on it.
constexpr const char* Tables = R"({
    "control":{"client":{"lastLevel":9,"initialDrops":[{"id":1,"data":{"currency":[{"currencyID":1,"count":200}]}}]}},
    "level":[{"id":11,"pointId":1},{"id":12,"pointId":2},{"id":13,"pointId":3},{"id":14,"pointId":4},
             {"id":21,"pointId":1,"typeLevel":{"typeLevel":1,"levelData":12}}],
    "zone":[{"id":1,"order":1,"levels":[11,12,21]},{"id":2,"order":2,"levels":[13,14]}],
    "statue":[{"id":5,"levels":[21]}],
    "chests":[{"id":1,"type":{"type":1,"rating":5},"arrayDrop":[{"drop":[{"id":3,"data":{"lives":1}}]}]},
              {"id":2,"type":{"type":3,"count":2},"arrayDrop":[{"drop":[{"id":3,"data":{"lives":1}}]}]}]})";

// The order of the members matters: run needs the path of device, and the references below it
// point into run's player. Being references, levels and data show each change at once, and a write
// to data changes what the controllers work with.
struct ProgressTest : testing::Test {
    void Play(int levelId, game::shared::LevelResult result) {
        player.StartLevel(*game::library::LevelLibrary::Instance()->GetItem(levelId));
        player.FinishLevel(result);
    }
    TempFolder device;
    engine::OnlineStatus online;
    PlayerRun run{device.path, Tables};
    Player& player = run.player;
    LevelController& levels = *player.Levels();
    LevelData& data = player.GetData().levels;
};

// Listeners get the stars gained and not the total: 11 won with 1, 12 with 2, then 11 again with 3
// gives 1, 2 and 2, together 5. The last win with 2 is below the best and reports nothing. Zone 1
// counts as completed without its bonus level 21, and only once.
TEST_F(ProgressTest, LevelsAreWonInTheirOrder) {
    std::vector<int> zones, stars;
    auto zone = levels.OnZoneCompleted.Add([&](auto& completed) { zones.push_back(completed.id); });
    auto more = levels.OnUsualTotalStarsCountChange.Add([&](int count) { stars.push_back(count); });
    Play(11, {true, 1});
    EXPECT_FALSE(levels.IsAvailable(21));
    Play(12, {true, 2});
    Play(11, {true, 3});
    Play(11, {true, 2});
    EXPECT_THAT(data.stars, ElementsAre(3, 2));
    EXPECT_EQ(data.totalStars, 5u);
    EXPECT_THAT(zones, ElementsAre(1));
    EXPECT_THAT(stars, ElementsAre(1, 2, 2));
    EXPECT_EQ(levels.CurrentLevelId(), 13);

    // Level 21 names level 12 in levelData and is open now that 12 is won. The weaker second win
    // keeps its 2 stars. Winning it also collects statue 5, which the panel offers until
    // ApplyDrop.
    EXPECT_TRUE(levels.IsAvailable(21));
    Play(21, {true, 2});
    Play(21, {true, 1});
    EXPECT_EQ(levels.GetStars(*game::library::LevelLibrary::Instance()->GetItem(21)), 2);
    EXPECT_TRUE(levels.IsComplete(21));
    EXPECT_EQ(data.totalStars, 5u) << "bonus levels have their own";
    EXPECT_TRUE(player.Statues()->IsCollected(5));
    EXPECT_EQ(player.Statues()->GetStatueLibItemForPanel()->id, 5);
    player.Statues()->ApplyDrop(5);
    EXPECT_FALSE(player.Statues()->GetStatueLibItemForPanel());

    // Wins have cost no life, so the two losses take the count from 5 to 3.
    Play(13, {false});
    Play(13, {false});
    EXPECT_EQ(data.failStreak, 2u);
    EXPECT_EQ(player.Lives()->Count(), 3);
}

TEST_F(ProgressTest, ABonusLevelOpensAlsoBehindTheLastLevelOfAll) {
    using namespace game::library;
    // This is a copy, and each Load below gets another one, so editing tables has no effect until
    // it is loaded again.
    ControlLibData tables = *ControlLibrary::Instance()->Data();
    tables.client.lastLevel = 2;
    ControlLibrary::Instance()->Load(std::make_shared<ControlLibData>(tables));
    Play(11, {true, 1});
    EXPECT_FALSE(levels.IsAvailable(21));
    Play(12, {true, 1});
    EXPECT_TRUE(levels.IsAvailable(21));

    tables.client.lastLevel = 1;
    ControlLibrary::Instance()->Load(std::make_shared<ControlLibData>(tables));
    EXPECT_FALSE(levels.IsAvailable(21)) << "its level has been withdrawn";
}

// The control table speaks of 9 levels, but only four usual ones exist. Six saved stars would lead
// to a seventh level, and the saved order says 2, yet the answer stops at 4, which is level 14.
TEST_F(ProgressTest, TheLastLevelMayBeMissingFromTheTables) {
    data.stars = {1, 1, 1, 1, 1, 1};
    data.currentLevelOrder = 2;
    EXPECT_EQ(levels.CurrentLevelOrder(), 4);
    EXPECT_EQ(levels.CurrentLevelId(), 14);
    // No level was started here, so the result falls to the current one.
    player.FinishLevel({false});
    EXPECT_EQ(levels.CurrentPlayedLevel()->id, 14);
}

// Stars are stored by the place of the level and not by the order of winning: 12 is second, so the
// lost first entry is filled with 0. The repeated win brings no gain and leaves the total at 3.
TEST_F(ProgressTest, StarsFindTheirLevelAlsoWhereEarlierOnesAreLost) {
    data.currentLevelOrder = 3;
    for (int i = 0; i < 2; ++i) Play(12, {true, 3});
    EXPECT_THAT(data.stars, ElementsAre(0, 3));
    EXPECT_EQ(data.totalStars, 3u) << "and count once";
}

TEST_F(ProgressTest, ALevelDuringWhichTheProgramEndedIsLost) {
    player.StartLevel(*game::library::LevelLibrary::Instance()->GetItem(11));
    player.CreateFinalizationProcess()->Execute();  // as a reload does, or the next start
    EXPECT_FALSE(levels.IsPlayingLevel());
    EXPECT_EQ(player.Lives()->Count(), 4);
    EXPECT_EQ(player.Money()->GetHardCount(), 200) << "what a new player begins with is given once";
}

// It is enough to have endless lives at the start or to get them while playing. The four rounds
// cover both, each with a level that is lost and one that is cut off by the finalization process.
TEST_F(ProgressTest, ALevelWithEndlessLivesCostsNoneHoweverItEnds) {
    const auto level = game::library::LevelLibrary::Instance()->GetItem(11);
    for (const bool beginsWithThem : {true, false}) {
        for (const bool isClosed : {true, false}) {
            if (beginsWithThem) player.Lives()->AddInfiniteLives(1);
            player.StartLevel(*level);
            if (!beginsWithThem) player.Lives()->AddInfiniteLives(1);
            // One minute was added, so these 60 seconds use it up before the level ends, and
            // nothing is left over for the next round.
            engine::Clock::Instance().Pass(60);
            isClosed ? player.CreateFinalizationProcess()->Execute() : player.FinishLevel({});
            EXPECT_EQ(player.Lives()->Count(), 5) << beginsWithThem << isClosed;
        }
    }
    player.StartLevel(*level);
    player.FinishLevel({});
    EXPECT_EQ(player.Lives()->Count(), 4) << "the next one";
}

// Three wins with 3 stars make 9. Taking a star chest costs its rating of 5 and keeps the other 4
// for the next. Level chests come every 2 levels: one can be taken after three wins, and the next
// lies at 5.
TEST_F(ProgressTest, ChestsAreFilledByStarsAndLevels) {
    ChestsController& chests = *player.Chests();
    for (int level : {11, 12, 13}) Play(level, {true, 3});
    EXPECT_EQ(chests.CountStarsForPanel(), "9/5");
    EXPECT_EQ(chests.GetDropForChests(EChestType::stars).at(0).data.lives, 1);
    chests.SetTakeChest(EChestType::stars);
    EXPECT_EQ(chests.CountStarsForPanel(), "4/5");

    EXPECT_EQ(chests.CanTakeLevelProgressChestsCount(), 1) << "the first one lies where the player began";
    chests.SetTakeChest(EChestType::levelProgress);
    EXPECT_FALSE(chests.CanTakeDrop(EChestType::levelProgress));
    EXPECT_EQ(chests.NearestChestLevelProgress(), 5);
}

TEST_F(ProgressTest, ADayLeftOutBeginsAnotherWeek) {
    DailyController& daily = *player.Daily();
    constexpr int Day = 86400;
    // The answer is read as soon as CanShowDaily returns, so the callback has to be called before
    // that. A later call would write to a variable that is gone.
    auto canShow = [&] {
        bool answer = false;
        daily.CanShowDaily([&](bool can) { answer = can; });
        return answer;
    };
    // Stops ten minutes before the end of a day. The 1200 seconds further down then reach the next
    // day, though far less than 24 hours have passed since the bonus was taken.
    engine::Clock::Instance().Pass(1000 * Day + Day - 600);
    online.Force(false);
    EXPECT_FALSE(canShow());
    online.Force(true);
    EXPECT_TRUE(canShow());
    daily.PickupBonus();
    EXPECT_FALSE(canShow());
    engine::Clock::Instance().Pass(1200);
    EXPECT_TRUE(canShow()) << "it is another day";
    EXPECT_EQ(daily.CurrentDayIndex(), 1);
    engine::Clock::Instance().Pass(Day);
    daily.PickupBonus();
    EXPECT_TRUE(canShow()) << "the one before had waited since yesterday";
    daily.PickupBonus();
    // The last bonus was taken on the day before yesterday, so one whole day was left out: the
    // week goes from 0 to 1 and the day back to 0.
    engine::Clock::Instance().Pass(2 * Day);
    EXPECT_TRUE(canShow());
    EXPECT_EQ(std::pair(daily.CurrentWeekIndex(), daily.CurrentDayIndex()), std::pair(1, 0));
    engine::Clock::Instance().Pass(Day);
    EXPECT_TRUE(canShow());
    engine::Clock::Instance().Pass(-2000 * Day);
    daily.PickupBonus();
    engine::Clock::Instance().Pass(2000 * Day);
    EXPECT_FALSE(canShow()) << "taken while no time was known";
    // A week has the days 0 to 6, and finalization brings the saved 99 back to 6. From day 0,
    // seven bonuses then fill week 1 and lead to day 0 of week 2.
    player.GetData().dailyData = {.currentDayIndex = 99, .weekIndex = 1};
    player.CreateFinalizationProcess()->Execute();
    EXPECT_EQ(daily.CurrentDayIndex(), 6);
    daily.SetDayFromHud(0);
    for (int i = 0; i < 7; ++i) daily.PickupBonus();
    EXPECT_EQ(std::pair(daily.CurrentWeekIndex(), daily.CurrentDayIndex()), std::pair(2, 0));
}

// The closed steps are kept in ascending order, whatever the order of the calls, and the second 10
// adds nothing. Opening 20 again takes it out of the list.
TEST_F(ProgressTest, TutorialStepsAreClosedOnce) {
    for (int step : {30, 10, 20, 10}) player.Tutorial()->CloseStep(step);
    player.Tutorial()->OpenStepForDebug(20);
    EXPECT_THAT(player.GetData().tutorialData.closedStepIds, ElementsAre(10, 30));
}

}  // namespace
