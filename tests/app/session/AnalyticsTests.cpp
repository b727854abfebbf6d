/*
 * Plays the game in hidden runs and checks the analytics records it gives out, seen from two ends.
 * The server fixtures read the log of a development server that lives in the test itself, so they
 * count what has arrived. The other tests subscribe to OnDelivered, or build a record themselves,
 * and look at what it holds. Runs that share the device folder go on from each other's files,
 * which is how a test ends the game and sees what the next start sends.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <fstream>
#include <mutex>

#include "Places.h"
#include "TempFolder.h"
#include "app/session/Visit.h"
#include "base/File.h"
#include "base/Text.h"
#include "engine/device/OnlineStatus.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "game/player/progress/DailyController.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/turn/TurnMech.h"
#include "online/OnlineGame.h"
#include "server/Faults.h"
#include "services/analytics/AnalyticsController.h"
#include "services/analytics/DizoravadAnalyticsService.h"
#include "services/analytics/LevelRecords.h"
#include "services/analytics/Records.h"

namespace {

struct AnalyticsOnServer : testing::Test {
    struct Run : HiddenGame {
        Run(const AnalyticsOnServer& at, const app::FirstLevel& first)
            : HiddenGame(at.device.path, at.server, {.width = 270, .height = 480, .first = first}) {
            // The constructor returns once the game is playing, so records of the start itself may
            // already be on their way when a test goes on.
            stage.RunUntil([&] { return game.IsPlaying(); });
        }
    };

    // How often the server has got such a record.
    int Got(std::string_view record) {
        // Note fills the lines from the server's callback while a test counts them here, so both
        // take the lock.
        const std::lock_guard guard(lock);
        int count = 0;
        // One line can hold a whole batch, so each find within it counts, not each line.
        for (const std::string& line : lines)
            for (size_t at = line.find(record); at != line.npos; at = line.find(record, at + 1)) ++count;
        return count;
    }
    void Note(const std::string& line) {
        const std::lock_guard guard(lock);
        // Every send counts as a try, whatever its outcome. Only those that end in "done" are kept
        // as lines, so Got never sees a record that was refused.
        tries += line.starts_with("stat.send");
        if (line.starts_with("stat.send") && line.ends_with("-> done")) lines.push_back(line);
    }

    std::mutex lock;
    std::vector<std::string> lines;
    // Atomic because a test reads it without taking the lock.
    std::atomic<int> tries = 0;
    TempFolder device, accounts;
    // Declared last and so destroyed first: its callback can't reach the lock or the lines once
    // they are gone.
    devserver::Server server{{.content = BuildDir() + "/content", .accounts = accounts.path},
                             [this](const std::string& line) { Note(line); }};
};

TEST_F(AnalyticsOnServer, NoRecordGetsLost) {
    server.Plan(devserver::ReadFault("stat.send=empty"));
    server.Plan(devserver::ReadFault("stat.send=http,always"));
    {
        Run run(*this, {.number = 1});
        run.hand.Wait(4);  // it is sent in vain
        run.game.TryReloadGame({});
        // One frame lets the reload begin. Without it the game that is about to go could still
        // answer that it is playing.
        run.stage.Run(1 / 30.f);
        run.stage.RunUntil([&] { return run.game.IsPlaying(); });
    }
    EXPECT_EQ(Got("record"), 0);
    server.ForgetFaults();
    // The same device folder as before, so this run finds what the first one couldn't send.
    Run run(*this, {.playsAtOnce = true});
    run.stage.RunUntil([this] { return Got("levels failed") > 0; });
    run.hand.Wait(1);
    EXPECT_EQ(Got("levels start"), 1);
    EXPECT_EQ(Got("levels failed"), 1) << "the one that was left";
    // One for the first run, one for its reload and one for this run.
    EXPECT_EQ(Got("sessions start"), 3);
    EXPECT_EQ(Got("lacks") + Got("unknown"), 0) << testing::PrintToString(lines);
}

// The file is what a killed game leaves.
TEST_F(AnalyticsOnServer, WhatWaitsOutlivesAKilledGameAndIsSentOnce) {
    // Reads the file anew at each call. One that can't be opened gives an empty text as well,
    // which the last wait takes for "all sent".
    const auto stored = [this] {
        std::ifstream file(device.path / services::DizoravadAnalyticsService::FILE_NAME);  // replaced at any moment
        return std::string(std::istreambuf_iterator(file), {});
    };
    server.Plan(devserver::ReadFault("stat.send=http,always"));
    Run run(*this, {.number = 1});
    // With each send failing, the level's record has to turn up in the file while the game still
    // runs.
    run.hand.WaitUntil([&] { return stored().find("\"levels\"") != std::string::npos; }, 40);
    server.ForgetFaults();
    // Off first and then on, so that going online is a change whatever the status was before.
    for (const bool isOnline : {false, true}) {
        engine::OnlineStatus::Instance()->Force(isOnline);
        run.hand.Wait(1);
    }
    run.hand.WaitUntil([&] { return stored().empty(); }, 40);
    // More than one would mean that the stored copy was sent besides the one in memory.
    EXPECT_EQ(Got("levels start"), 1);
}

// A batch holds twenty.
struct StoredRecords : AnalyticsOnServer {
    // The doubled braces become single ones: Record(7) is {"table":"stored","data":{"type":"7"}}.
    // The quote that closes the number keeps a search for Record(1) from finding Record(10).
    static std::string Record(int i) { return fmt::format(R"({{"table":"stored","data":{{"type":"{}"}}}})", i); }
    // Has to be called before the Run, which reads the file when it starts. No record contains the
    // text that joins them, so they can be told apart again.
    void Store(int count) const {
        std::vector<std::string> records;
        for (int i = 0; i < count; ++i) records.push_back(Record(i));
        std::ofstream(file) << text::Join(records, "{,}");
    }
    // The base is complete before this is initialised, so the device folder already has its path.
    const std::filesystem::path file = device.path / services::DizoravadAnalyticsService::FILE_NAME;
};

TEST_F(StoredRecords, DontWaitForThoseThatTheServerRefuses) {
    Store(50);
    // Without "always" it meets the first send only, which is the batch of records 0 to 19.
    server.Plan(devserver::ReadFault("stat.send=http"));
    {
        Run run(*this, {.number = 1});
        run.hand.WaitUntil([this] { return Got("levels start") == 1; }, 5);  // it goes once the others are answered
    }
    // Read after the run has ended, when the game no longer changes the file.
    const std::string kept = ReadFile(file);
    // The refused twenty are still there for a later start, while 20 to 49 have gone.
    for (int i = 0; i < 50; ++i) EXPECT_EQ(kept.find(Record(i)) != kept.npos, i < 20) << i;
}

TEST_F(StoredRecords, WaitForTheNextStartWhereTheServerTakesNone) {
    Store(200);
    server.Plan(devserver::ReadFault("stat.send=http:503,always"));
    {
        Run run(*this, {.number = 1});
        run.hand.Wait(1);
    }
    // 200 records make ten batches, so fewer than six tries show that the game gives up before it
    // has been through them all.
    EXPECT_LT(tries, 6);
    // Two batches, 0 to 39, have been tried and put behind the others, so record 40 leads.
    EXPECT_TRUE(ReadFile(file).starts_with(Record(40))) << "what was tried in vain comes last";
    server.ForgetFaults();
    Run run(*this, {.number = 1});
    // Each record has the word "stored" once, as its table, so the count is that of the records.
    run.hand.WaitUntil([this] { return Got("stored") == 200; }, 5);
}

TEST_F(AnalyticsOnServer, AWonLevelTellsItsStory) {
    std::vector<std::string> story;
    // The key has to be in the record, as the result of Find is used unchecked. That is why
    // "stars" is looked for first below.
    auto value = [](const Json& record, const char* key) { return record.Find(key)->Write(); };
    // Subscribed before the run begins, else the record of the level's start would be over before
    // anybody listens.
    const Subscription watching =
        services::AnalyticsController::OnDelivered.Add([&](const services::EventData& event, const auto&) {
            if (!dynamic_cast<const services::LevelData*>(&event)) return;
            const Json record = json::Write(static_cast<const services::GameEventData&>(event));
            story.push_back(fmt::format("{} {}: {} keys, turns {}/{}, goal {}, lives {}, stars {}", event.Name(),
                                        value(record, "level_id"), std::get<Json::Record>(record.value).size(),
                                        value(record, "turns_done"), value(record, "turns_max"),
                                        value(record, "cond_tile_red"), value(record, "lives"),
                                        record.Find("stars") ? value(record, "stars") : ""));
        });
    Run run(*this, {.number = 1});
    match3::LevelRound& round = *game::match3scene::Match3Scene::Instance()->LevelRound();
    // The mechs are asked for only after the round has loaded.
    run.stage.RunUntil([] { return game::match3scene::Match3Scene::Instance()->LevelRoundIsLoaded(); });
    // One turn and then all goals, so that the second record differs from the first: turns go from
    // 0/16 to 1/16 and the goal from 0 to 1.
    round.FindMech<match3::TurnMech>()->SpendTurnForDebug();
    round.MechApi()->GoalMech->ForceAllGoalsCompleteForDebug();
    run.stage.RunUntil([&] { return story.size() == 2; });
    EXPECT_EQ(story, (std::vector<std::string>{"START_LEVEL 1: 108 keys, turns 0/16, goal 0, lives 5, stars ",
                                               "COMPLETE_LEVEL 1: 110 keys, turns 1/16, goal 1, lives 5, stars 3"}));
}

struct Records : testing::Test, Phone {
    Records() { ReachMap(); }
};

TEST_F(Records, NameTheLevelFromItsStartWindowOn) {
    // Builds a fresh record and compares its name with the file of the level that it gives by id,
    // less ".txt". A match returns fixed words, so the test needs no real level name; anything
    // else comes back as it is and shows in the failure.
    const auto describe = [] {
        const services::SessionsData record("any");
        const auto level = game::library::LevelLibrary::Instance()->GetItem(static_cast<int>(record.level_id));
        return record.level_name == text::Replace(level->file, ".txt", "") ? "its name" : record.level_name;
    };
    EXPECT_EQ(describe(), "") << "none has been read yet";
    hand.Tap("GamePanelVertical/Play");
    hand.Wait(1);
    EXPECT_EQ(describe(), "its name");
    hand.Tap("StartLevelWindow/Play");
    WinLevel();
    hand.Tap("LevelCompleteWindow/Close");
    hand.Wait(1);
    ReachMap();
    EXPECT_EQ(describe(), "its name");
}

TEST_F(Records, OfTheNextLevelsWindowNameThatLevel) {
    const auto& levels = game::library::LevelLibrary::Instance()->LevelsByOrder();
    uint32_t named = 0;
    const Subscription listening =
        services::AnalyticsController::OnDelivered.Add([&](const services::EventData& event, const auto&) {
            const auto* opened = dynamic_cast<const services::OpenWindowMetaData*>(&event);
            if (opened && opened->type == "next level") named = opened->level_id;
        });
    game::player::Player::Instance()->Daily()->PickupBonus();  // else it waits on the map
    // Level 1 is played, so the window after it has to name level 2. Naming the level just won
    // would show as a wrong id.
    game.TryPlayCertainLevel({.levelId = levels[1]->id});
    hand.TapOnceReady("StartLevelWindow/Play");
    WinLevel();
    hand.Tap("LevelCompleteWindow/Play");
    hand.WaitUntil([] { return engine::Hand::Find("StartLevelWindow") != nullptr; });
    EXPECT_EQ(named, static_cast<uint32_t>(levels[2]->id));
}

TEST_F(Records, OfASessionsStartKnowTheLevel) {
    game::player::Player::Instance()->SetLevel(20, 3);
    // Stays empty until a record has come, so that a level of zero couldn't be taken for none.
    std::optional<uint32_t> level;
    const Subscription listening =
        services::AnalyticsController::OnDelivered.Add([&](const services::EventData& event, const auto&) {
            if (const auto* start = dynamic_cast<const services::SessionsData*>(&event)) level = start->level;
        });
    game.TryReloadGame({});
    stage.RunUntil([&] { return level.has_value(); });
    // Twenty levels are won, so the player stands at the next one, 21.
    EXPECT_EQ(level, 21u);
}

TEST_F(Records, TellOfNoBoosterThatTheTutorialGives) {
    using game::library::BoostLibrary;
    int used = 0;
    const Subscription listening =
        services::AnalyticsController::OnDelivered.Add([&](const services::EventData& event, const auto&) {
            // Made a string so that the texts are compared even if Name gives a bare pointer.
            used += event.Name() == std::string("DROP_CHANGED_META");
        });
    const auto bomb = BoostLibrary::Instance()->GetItem(BoostLibrary::ID_COLOR_BOMB);
    // The count is never set back, so the free start has to come first: it must leave 0, then the
    // paid one adds one record for the start booster and one for the extra booster.
    for (const bool isFree : {true, false}) {
        game::match3scene::ILevelGame::Instance()->TryStartLevel(
            {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1],
             .startBoosts = {bomb},
             .extraStartBoost = bomb,
             .freeStartBoosts = isFree});
        EXPECT_EQ(used, isFree ? 0 : 2);
        stage.RunUntil([] {
            const auto* scene = game::match3scene::Match3Scene::Instance();
            return scene && scene->LevelRoundIsLoaded();
        });
        hand.Wait(3);
    }
}

}  // namespace
