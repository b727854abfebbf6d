/*
 * Drives a DebugLogger against a fake game and checks which errors become reports, how these are
 * cut to size, when they are sent and how they outlive a restart. Log lines go in through logs::
 * and come out through ErrorMessages or as JSON documents in game.sent, while settings carries
 * saved reports from one logger to the next. The fixture makes no logger by itself, so a test
 * calls Restart before it uses logger. Time moves when the hub runs, here in frames of one second,
 * so a count of frames reads as seconds.
 */
#include <gtest/gtest.h>

#include "Hub.h"
#include "LogLines.h"
#include "TempFolder.h"
#include "core/log/Debug.h"
#include "core/log/DebugLogger.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Settings.h"

namespace {

using namespace core;

// A game server that takes reports, unless it is told not to.
struct FakeGame final : DebugLogger::Game {
    GameFacts Facts() const override {
        // This error reaches the logger while it is asking for the facts, so it tests that the
        // logger doesn't ask again without end.
        if (facts.scene == "broken") logs::Error("no scene");
        return facts;
    }
    void SendLog(const std::string&, const std::string& type, const std::string& document,
                 std::function<void(bool)> onDone) override {
        if (type == "throw") throw std::runtime_error("no server");
        sent.push_back(Json::Parse(document));
        // Without an answer onDone is dropped uncalled, and the report stays on its way; an answer
        // of false means that the server refused it.
        if (answers) onDone(accepts);
    }
    // A space follows each message, so "a b " shows both the order and the number of the reports.
    std::string SentMessages() const {
        std::string all;
        for (auto& document : sent)
            all += std::get<std::string>(document.Find("mobile")->Find("error")->Find("message")->value) + " ";
        return all;
    }
    GameFacts facts{.gameVersion = "1.3", .uid = "42", .scene = "Map", .registerStamp = 1700000000};
    std::vector<Json> sent;
    bool answers = true, accepts = true;
};

struct DebugLoggerTest : testing::Test {
    DebugLoggerTest() { online.Force(true); }
    DebugLogger& Restart() {
        // The old logger goes before the new one is made; with the assignment alone, both would
        // live for a moment.
        logger = nullptr;
        logger = std::make_unique<DebugLogger>();
        logger->SetGame(&game);
        return *logger;
    }
    // Keeps the same logger but takes its game away and gives it back. Reports are saved before
    // the game goes and loaded once it is there again.
    void MakeGameAnew() {
        logger->DeactivateAutoSync();
        logger->SaveErrors();
        logger->SetGame(nullptr);
        logger->SetGame(&game);
        logger->LoadErrors();
        logger->ActivateAutoSync(30);
    }

    // Members are destroyed from the last to the first: the logger goes while game, hub and
    // settings still live, and the folder goes last.
    TempFolder temp;
    engine::Settings settings{engine::Folder(temp.path)};
    engine::OnlineStatus online;
    Hub hub;
    FakeGame game;
    std::unique_ptr<DebugLogger> logger;
};

TEST_F(DebugLoggerTest, ReportsErrorsWithTheLinesBeforeThem) {
    Restart();
    // Twenty lines are kept, so the first of the 21 falls out and the log starts with "2x". Each
    // is cut to 255 characters and a line break, which gives 20 * 256.
    for (int i = 1; i <= 21; ++i) logs::Info("{}{}", i, std::string(300, 'x'));
    logs::Write(logs::Kind::Error, "broken " + std::string(300, 'y'), std::string(5000, 't'));
    const LogForm& report = logger->ErrorMessages().back();
    EXPECT_EQ(report.errorMessage.size(), 307u);
    EXPECT_EQ(report.stackTrace.size(), 1023u);
    EXPECT_EQ(report.debugLog.size(), 20 * 256u);
    EXPECT_TRUE(report.debugLog.starts_with("2x"));
    // The facts hold 1700000000, and the report has it times 1000.
    EXPECT_EQ(report.register_, 1700000000000);

    // Valid characters of two and four bytes stay. A lead byte without its follower becomes one
    // U+FFFD and the bracket after it is kept; the three bytes of a surrogate become three.
    logs::Error("{}", "\xC3\xA9 \xC3( \xFF \xED\xA0\x80 \xF0\x9F\x90\xB1");
    EXPECT_EQ(logger->ErrorMessages().back().errorMessage, "\u00E9 \uFFFD( \uFFFD \uFFFD\uFFFD\uFFFD \U0001F431");

    game.facts.scene = "broken";
    logs::Error("again");  // two more: the question for the scene fails too
    EXPECT_EQ(logger->ErrorMessages().size(), 4u);
    for (int i = 0; i < 60; ++i) logs::Error("{}", i);
    EXPECT_EQ(logger->ErrorMessages().size(), 50u);
}

TEST_F(DebugLoggerTest, DocumentHasItsKeysInOrder) {
    Restart();
    logs::Error("broken");
    logger->SendErrorMessages(logger->ErrorMessages());
    std::string keys;
    // A lambda can't name itself, so it gets itself as a parameter. A key is noted before the keys
    // inside it.
    auto list = [&keys](const Json& record, auto& self) -> void {
        for (auto& [key, value] : std::get<Json::Record>(record.value)) {
            keys += key + " ";
            if (std::holds_alternative<Json::Record>(value.value)) self(value, self);
        }
    };
    list(game.sent.at(0), list);
    EXPECT_EQ(keys,
              "mobile build_type build_lib buildStamp error build_version session_id level event_level_id "
              "current_scene quest register isOnline message elapsed_time log stack_trace capabilities model os "
              "memory lang gpu_name gpu_api cpu_type cpu_count max_texture_size shader_level scene used_memory "
              "clientStamp syslog user platform social_id uid ");
}

TEST_F(DebugLoggerTest, ReportsFitInAnAddress) {
    Restart();
    for (int i = 1; i <= 20; ++i) logs::Info("{}{}", i, std::string(200, '"'));
    logs::Error("broken{}", std::string(5000, '"'));
    logger->SendErrorMessages(logger->ErrorMessages());
    const std::string document = game.sent.at(0).Write();
    // In an address a mark takes three characters, such as %22, hence two more for each. A quote
    // is costly: JSON writes it as \", two marks, so it takes six.
    EXPECT_LT(document.size() + 2 * static_cast<size_t>(std::ranges::count_if(document, ispunct)), 8000u);
    EXPECT_NE(document.find("20\\\""), std::string::npos) << "the last line is there";
    EXPECT_EQ(game.SentMessages().substr(0, 7), "broken\"");
    // Plain letters need no escape, so a message of this length must go whole even beside 20 long
    // lines.
    const std::string whole(2000, 'x');
    Restart();
    for (int i = 1; i <= 20; ++i) logs::Info("{}", std::string(250, 'z'));
    logs::Error("{}", whole);
    game.sent.clear();
    logger->SendErrorMessages(logger->ErrorMessages());
    EXPECT_EQ(game.SentMessages(), whole + " ");
}

TEST_F(DebugLoggerTest, SendsOneReportAPassAndNoneTwice) {
    Restart();
    for (const char* message : {"a", "b", "a", "c"}) logs::Error("{}", message);
    // The first pass runs inside this call, before any frame.
    logger->ActivateAutoSync(30);
    EXPECT_EQ(game.SentMessages(), "a ");
    // "b" is sent but refused, so it stays and has to be sent again later.
    game.accepts = false;
    hub.Run(31, 1);
    EXPECT_EQ(game.SentMessages(), "a b ");
    game.accepts = true;
    online.Force(false);
    hub.Run(30, 1);
    EXPECT_EQ(game.SentMessages(), "a b ");
    online.Force(true);
    // Time for three passes: "b" again, then "c", then nothing, since the second "a" repeats a
    // report that was accepted.
    hub.Run(90, 1);
    EXPECT_EQ(game.SentMessages(), "a b b c ");
}

// With one report on its way, and one that waits.
TEST_F(DebugLoggerTest, GoesOnWhenTheGameIsMadeAnew) {
    Restart();
    for (const char* message : {"a", "b", "c"}) logs::Error("{}", message);
    logger->ActivateAutoSync(30);
    game.answers = false;
    hub.Run(31, 1);
    EXPECT_EQ(game.SentMessages(), "a b ");
    game.answers = true;
    // Nobody has answered for "b", so it is sent once more; "a" was accepted and must not come
    // back.
    MakeGameAnew();
    hub.Run(90, 1);
    EXPECT_EQ(game.SentMessages(), "a b b c ");
}

// The last run has left as many as there can be.
TEST_F(DebugLoggerTest, SendsNoneTwiceHoweverManyWaitWhenTheGameIsMadeAnew) {
    Restart();
    for (int i = 0; i < 50; ++i) logs::Error("{}", i);
    logger->SaveErrors();
    Restart().LoadErrors();
    logs::Error("new");
    MakeGameAnew();
    hub.Run(300, 1);
    // Fifty from the last run and the new one. With a pass each 30 seconds, 300 seconds would be
    // enough for about ten, so those left over go faster.
    EXPECT_EQ(game.sent.size(), 51u);
}

TEST_F(DebugLoggerTest, TakesErrorsOfOtherKinds) {
    Restart().CustomLog("the store doesn't answer", "Billing");
    EXPECT_EQ(logger->ErrorMessages().back().type, "Billing");
    logs::Error("next");
    // The text of the custom report has joined the lines that stand before the next error.
    EXPECT_EQ(logger->ErrorMessages().back().debugLog, "the store doesn't answer\n");
}

TEST_F(DebugLoggerTest, AsksAsOftenAsTheServerWishesButNotInEachFrame) {
    game.accepts = false;
    // A period of 5 asks at the start and once more within nine seconds. Zero and below must not
    // mean a request in each frame: just the first one is sent.
    for (auto [period, asked] : {std::pair(5, 2u), {0, 1u}, {-1, 1u}}) {
        game.sent.clear();
        Restart();
        logs::Error("refused");
        logger->ActivateAutoSync(period);
        hub.Run(9, 1);
        EXPECT_EQ(game.sent.size(), asked) << period;
    }
}

TEST_F(DebugLoggerTest, HurriesNoServerThatTakesNothingWithWhatTheLastRunHasLeft) {
    Restart();
    for (int i = 0; i < 50; ++i) logs::Error("{}", i);
    logger->SaveErrors();
    Restart().LoadErrors();
    game.accepts = false;
    logger->ActivateAutoSync(60);
    hub.Run(600, 1);
    // One at the start and one for each of the ten minutes.
    EXPECT_LE(game.sent.size(), 11u);
    game.sent.clear();
    game.accepts = true;
    hub.Run(240, 1);
    // Once the server accepts, the rest follow quickly: four periods of 60 seconds are enough for
    // all fifty.
    EXPECT_EQ(game.sent.size(), 50u);
}

TEST_F(DebugLoggerTest, KeepsReportsForTheNextStartOfTheSameVersion) {
    Restart();
    logs::Error("late");
    logger->SaveErrors();
    Restart().LoadErrors();
    logger->ActivateAutoSync(30);
    logs::Error("new");
    hub.Run(5, 1);
    EXPECT_EQ(game.SentMessages(), "late new ");
    logger->DeactivateAutoSync();
    logger->SaveErrors();

    game.facts.gameVersion = "1.4";
    Restart().LoadErrors();
    EXPECT_FALSE(settings.Has("error.log"));
    // LoadErrors notes the running version, and under a new one no saved reports remain.
    EXPECT_EQ(settings.Get("DebugObserverVer"), "1.4");
    // JSON that breaks off in the middle: it must neither stop the start nor stay for the next
    // one.
    settings.Set("error.log", R"({"messageList":[{"errorMess)");
    EXPECT_NO_THROW(Restart().LoadErrors());
    EXPECT_FALSE(settings.Has("error.log"));
}

TEST_F(DebugLoggerTest, DevelopmentBuildNeitherSendsNorSaves) {
    Debug::isDebugBuild = true;
    Restart();
    logs::Error("mine");
    logger->ActivateAutoSync(1);
    logger->SaveErrors();
    // The flag is shared by the whole program, so it is set back before the checks; later tests
    // would otherwise neither send nor save.
    Debug::isDebugBuild = false;
    EXPECT_EQ(game.SentMessages(), "");
    EXPECT_FALSE(settings.Has("error.log"));
}

}  // namespace
