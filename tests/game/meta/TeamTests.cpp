/*
 * Plays a member of a team against a server whose answers are written out in the tests. Says lays
 * down what a method of the server returns, a controller or SyncManager is set to work, RunUntil
 * lets the requests run until the callback has come, and then the player's data or the list of
 * methods asked is checked. Two clocks are at work: the engine's, moved by Pass, and the server's,
 * a field of the fixture. The controllers are reached through Instance(), so a PlayerRun has to be
 * alive whenever one is used.
 */
#include <gtest/gtest.h>

#include "ServerTime.h"
#include "engine/device/OnlineStatus.h"
#include "game/meta/clans/ClanController.h"
#include "game/meta/mail/MailController.h"
#include "game/meta/social/PlayerSocial.h"
#include "game/player/PlayerRun.h"
#include "game/player/TestDialogs.h"
#include "game/player/document/PlayerData.h"
#include "game/player/resources/LiveController.h"
#include "game/player/resources/MoneyController.h"
#include "game/player/sync/SyncManager.h"
#include "game/server/ScriptedServer.h"

namespace {

using namespace game;
using meta::ClanController, meta::MailController;

// The ids of the rows aren't the kinds of help.
constexpr const char* TeamTables = R"({
    "control": {"client": {"clan": {"enterCountDown": 500, "createPrice": 30},
                           "gift": {"lives": {"max": 5}, "turns": {"max": 5}}}},
    "clanHelpRequest": [{"id": 2, "mailId": 1, "maxCount": 5, "lifetime": 3600},
                        {"id": 1, "mailId": 2, "maxCount": 5, "lifetime": 60}],
    "mails": [{"id": 1, "incomingLimit": 5}, {"id": 2, "incomingLimit": 5, "uniqueSend": true}]})";

// New controllers for each run, which takes them over; the runs in Founder therefore share none.
player::Areas MakeAreas() {
    player::Areas areas;
    areas.push_back(std::make_unique<ClanController>());
    areas.push_back(std::make_unique<meta::PlayerSocial>());
    areas.push_back(std::make_unique<MailController>());
    return areas;
}

// Player 12 in a team, and a server that says what the test tells it to.
struct Team : testing::Test {
    Team() {
        // The id comes first, as the answer in Join lists this player, 12, among the members.
        run.player.Settings().SetId(12);
        Join("[]");
    }
    ~Team() override { run.player.SetServerClock(nullptr); }

    // Sets the answer and waits until it has been taken in, so that the team and its requests for
    // help are in place on return. helpRequests is a JSON array as text.
    void Join(const std::string& helpRequests) {
        server.Says("clan.getMyClan",
                    {R"({"response":{"id":3,"members":[{"uid":12}],"helpRequests":{"list":)" + helpRequests + "}}}"});
        bool isDone = false;
        ClanController::Instance()->GetPlayerCurrentClan([&] { isDone = true; });
        EXPECT_TRUE(server.RunUntil([&] { return isDone; }));
    }
    // How often the server was asked that since the last question of this kind.
    int64_t AskedFor(std::string_view method) {
        // The request sent here comes last, so once it is answered those before it have reached
        // the server. The list in Asked() starts afresh with each call, whatever method is
        // counted, so tests also call this just to drop what has gathered.
        const auto last = server::SendRequest<server::Response>("last");
        EXPECT_TRUE(server.RunUntil([&] { return last->IsDone(); }));
        return std::ranges::count_if(server.Asked(), [&](const auto& path) { return path.ends_with(method); });
    }
    int64_t AskedForLetters() { return AskedFor("mail.get"); }
    // Moves the engine's clock, then gives run.hub a turn to act on it. The server's clock.now
    // stays where it is; a test that counts in server time moves it itself.
    void Pass(double seconds) {
        engine::Clock::Instance().Pass(seconds);
        run.hub.Run(1);
    }

    TempFolder device;
    ServerTime clock;
    engine::OnlineStatus online;
    TestDialogs dialogs;
    ScriptedServer server;
    server::RequestController requests{
        {"game", "0123456789abcdef01234567", "77", "and", server.host, "", "", "", "en"}};
    // Its setup uses online and clock, and the two references below need its controllers, so the
    // order of these members matters.
    PlayerRun run{device.path, TeamTables,
                  [this](player::Player& player) {
                      online.Force(true);
                      player.SetServerClock(&clock);
                  },
                  MakeAreas};
    MailController& mails = *MailController::Instance();
    player::MailData& letters = run.player.GetData().mailData;
};

TEST_F(Team, HelpsAgainWhenTheLastRequestOfThatKindIsOver) {
    // Turns the callback into text such as "100 no": the seconds still to wait, then whether
    // asking is allowed. Without an answer in time it stays empty and matches none of the
    // expectations.
    const auto wait = [this](library::ClanHelpRequestType kind) {
        std::string answer;
        ClanController::Instance()->Chat().CanAskHelp(kind, [&](int64_t seconds, bool isAllowed) {
            answer = std::to_string(seconds) + (isAllowed ? " yes" : " no");
        });
        server.RunUntil([&] { return !answer.empty(); });
        return answer;
    };
    const auto lives = library::ClanHelpRequestType::Lives, turns = library::ClanHelpRequestType::Turns;
    // 999600 plus the 500 seconds of enterCountDown is 1000100, which is 100 after clock.now.
    server.Says("sync.getData", {R"({"response":{"game":{"sharedClan":{"clanEnterStamp":999600}}}})"});
    EXPECT_EQ(wait(lives), "100 no") << "who is new has to wait";
    clock.now += 100;
    EXPECT_EQ(wait(lives), "0 yes");
    // Only the player's own request counts: 1000000 + 3600 - 1000100 = 3500, where that of player
    // 13 would give 3550. Nobody has asked for turns, so that kind stays free.
    Join(R"([{"id":"a","stamp":1000050,"userId":13,"type":1},{"id":"b","stamp":1000000,"userId":12,"type":1}])");
    EXPECT_EQ(wait(lives), "3500 no");
    EXPECT_EQ(wait(turns), "0 yes");
    clock.now += 3600;
    EXPECT_EQ(wait(lives), "-100 yes");
    // Five is the incomingLimit of these letters: a full box refuses although the wait is over.
    letters.userLiveMails.resize(5);
    EXPECT_EQ(wait(lives), "-100 no") << "there is no room for gifts";
}

// A request arrives twice where the connection ends without an answer: the second one is refused.
TEST_F(Team, IsFoundedOrJoinedAlsoByARequestThatArrivesTwice) {
    ClanController& clans = *ClanController::Instance();
    server::ClanCreateRequest::RequestData wanted;
    wanted.title = "Two Cats";
    // Both methods are refused, so success can only be read from the team that clan.getMyClan
    // reports afterwards.
    for (const char* method : {"clan.create", "clan.join.request"}) server.Says(method, {R"({"error":{"code":611}})"});
    for (const auto& [rank, price] : {std::pair(ClanController::Head, 30), {ClanController::Member, 0}}) {
        // Each round starts outside any team and with 100 keys, so the founder's price of 30 and
        // the joiner's 0 can be read off directly.
        server.Says("clan.getMyClan", {R"({"response":{"id":0}})"});
        clans.GetPlayerCurrentClan();
        EXPECT_TRUE(server.RunUntil([&] { return !clans.InClan(); }));
        run.player.Money()->ChangeMoneyDatas(1, 100 - run.player.Money()->GetHardCount());
        server.Says("clan.getMyClan",
                    {fmt::format(R"({{"response":{{"id":4,"title":"Two Cats","members":[{{"uid":12,"rank":{}}}]}}}})",
                                 static_cast<int>(rank))});
        std::optional<bool> isMember;
        // InClan is asked inside the callback: the membership must be in place when the caller
        // hears of the end.
        const auto onDone = [&](const auto&) { isMember = clans.InClan(); };
        rank == ClanController::Head ? clans.CreateClan(wanted, onDone) : clans.JoinClan(4, "", onDone);
        EXPECT_TRUE(server.RunUntil([&] { return isMember.has_value(); }));
        EXPECT_EQ(isMember, true);
        EXPECT_EQ(run.player.Money()->GetHardCount(), 100 - price);
    }
}

TEST_F(Team, TellsWhoIsLetInFromWhoHasJoinedAnother) {
    // The refusal is the same for both, so the list of members decides: 13 is on it and gets no
    // error, 14 isn't and the error is passed on.
    server.Says("clan.join.accept", {R"({"error":{"code":611}})"});
    server.Says("clan.getMyClan", {R"({"response":{"id":3,"members":[{"uid":12},{"uid":13}]}})"});
    for (const auto& [uid, isRefused] : {std::pair(13, false), {14, true}}) {
        std::optional<bool> answer;
        ClanController::Instance()->Chat().SendClanJoinAccept(uid, [&](const auto* error) { answer = !!error; });
        EXPECT_TRUE(server.RunUntil([&] { return answer.has_value(); }));
        EXPECT_EQ(answer, isRefused) << uid;
    }
}

TEST_F(Team, HasItsLettersOnceTheNetworkIsBackButAsksOnceAMinute) {
    EXPECT_EQ(AskedForLetters(), 1);
    // The time passes while the network is away, so a look that falls due meanwhile can't be made.
    const auto interrupt = [this](double seconds) {
        online.Force(false);
        Pass(seconds);
        online.Force(true);
        run.hub.Run(1);
    };
    // Five breaks of 5 seconds make 25, less than a minute; with the next 50 it is 75 and one look
    // is due.
    for (int i = 0; i < 5; ++i) interrupt(5);
    EXPECT_EQ(AskedForLetters(), 0);
    interrupt(50);
    EXPECT_EQ(AskedForLetters(), 1) << "at once, though the minute's look has just been missed";
    for (int i = 0; i < 5; ++i) interrupt(5);
    EXPECT_EQ(AskedForLetters(), 0);
    // The 25 seconds of breaks and these 35 make the full minute since the last look.
    Pass(35);
    EXPECT_EQ(AskedForLetters(), 1);
}

TEST_F(Team, IsLeftAloneWhileTheGameIsMinimisedAndHasItsNewsAtOnceAfterwards) {
    const auto minimise = [this](bool on) {
        run.hub.frame.input.Feed({.kind = engine::InputEvent::Kind::Pause, .on = on});
        run.hub.Run(1);
    };
    for (const char* news : {"mail.get", "clan.getMyClan"}) {
        minimise(true);
        // Drops what was asked before the pause.
        AskedFor(news);
        // Just over the minute after which an open game would look again.
        for (int minute = 0; minute < 3; ++minute) Pass(61);
        EXPECT_EQ(AskedFor(news), 0);
        minimise(false);
        EXPECT_EQ(AskedFor(news), 1);
    }
}

// A copy of the game that another device has stored then.
std::string Copy(int storedAt) {
    // Doubled braces are literal ones for fmt; the single pair takes storedAt. The stamp of the
    // game inside stays 5, so two copies differ only in when they were stored.
    return fmt::format(
        R"({{"response":{{"game":{{"lastSyncDevice":"other","lastSyncStamp":{},"syncData":{{"stamp":5}}}}}}}})",
        storedAt);
}

TEST_F(Team, LosesNoLetterToTheOtherDeviceThatGoesOnWhileThePlayerIsAsked) {
    // The second answer was stored later: the other device has gone on by the time the player
    // chooses.
    server.Says("sync.getData", {Copy(9), Copy(10)});
    server.Says("sync.setData", {R"({"system":{"time":1}})"});
    // Lets the request for letters that the fixture's start has caused run out first, so that it
    // doesn't use up the answers set next.
    AskedForLetters();
    server.Says("mail.get", {R"({"response":{"userMail":[{"id":1,"mailId":7}]}})", R"({"response":{"userMail":[]}})"});
    player::SyncManager sync(run.player);
    bool isSent = false;
    sync.HandOver(
        {}, [](bool) {}, [&](bool sent) { isSent = sent; });
    ASSERT_TRUE(server.RunUntil([&] { return dialogs.choose != nullptr; }));
    // false takes the other device's game. The server hands the letter out once and then has none,
    // so it must end up in the game that lives on.
    dialogs.choose(false);
    EXPECT_TRUE(server.RunUntil([&] { return isSent; }));
    AskedForLetters();
    EXPECT_EQ(letters.userLiveMails.size(), 1u);
}

TEST_F(Team, LosesNoLetterWithTheGameThatThePlayerGivesUp) {
    const auto look = [this] {  // how often the server has to forget it
        bool isDone = false;
        mails.GetMail([&] { isDone = true; });
        EXPECT_TRUE(server.RunUntil([&] { return isDone; }));
        EXPECT_EQ(letters.userLiveMails.size(), 1u);
        return AskedFor("mail.remove");
    };
    AskedForLetters();
    server.Says("mail.get", {R"({"response":{"userMail":[{"id":1,"mailId":7}]}})"});
    server.Says("sync.getData", {Copy(9)});
    server.Says("sync.setData", {R"({"system":{"time":1}})"});
    // Progress that the server's copy lacks, so there are two games to choose between.
    run.player.GetData().levels.currentLevelOrder = 2;
    player::SyncManager sync(run.player);
    sync.Activate();
    // As long as it is open which game goes on, the server has to keep the letter: one it had
    // forgotten would be lost with the game given up.
    EXPECT_EQ(look(), 0);
    sync.UpdateData();
    EXPECT_EQ(look(), 0) << "while the copies are brought together";
    EXPECT_EQ(look(), 0) << "there are two games";
    bool isDone = false;
    sync.Finalize({}, [&] { isDone = true; });
    EXPECT_EQ(look(), 0) << "the player is asked";
    dialogs.choose(false);
    EXPECT_TRUE(server.RunUntil([&] { return isDone; }));
    // The game that was taken gets the letter only with this look; with the next one the server
    // may forget it.
    look();  // it comes again
    EXPECT_EQ(look(), 1);
}

TEST_F(Team, GivesSoManyLivesADayAlsoToWhoHasPlayedThroughMidnight) {
    // Fills the box with so many letters and sets the player's lives to zero first, so the count
    // returned is what the letters have given.
    const auto take = [this](int count) {
        letters.userLiveMails.clear();
        for (int i = 1; i <= count; ++i) letters.userLiveMails.push_back({.id = 1, .mailId = i});
        run.player.Lives()->ChangeLiveDatas(-run.player.Lives()->Count());
        mails.GetAllLives([] {});
        return run.player.Lives()->Count();
    };
    const auto startAgain = [this] { run.player.CreateFinalizationProcess()->Execute(); };
    // 1.9 days and 0.2 more make 2.1: the day changes while the game is open, and the two lives
    // taken before don't count against the next five.
    Pass(86'400 * 1.9);
    startAgain();
    EXPECT_EQ(take(2), 2);
    Pass(86'400 * 0.2);
    EXPECT_EQ(take(5), 5) << "another day";
    startAgain();
    EXPECT_EQ(take(1), 0) << "of the same day";
    Pass(86'400);
    startAgain();
    EXPECT_EQ(take(2), 2);
    // 2 and 3 fill the day's limit of 5, so the next letter gives nothing.
    EXPECT_EQ(take(3), 3);
    for (const char* day : {"the game stays open", "for days"}) {
        EXPECT_EQ(take(1), 0) << "all of this day's are taken";
        Pass(86'400);
        EXPECT_EQ(take(5), 5) << day;
    }
}

TEST_F(Team, GivesAndTakesTurnsOnEachDayWhileTheGameStaysOpen) {
    // Enough for both days, even if each of the 18 tries used one up.
    letters.userTurnMails.resize(20);
    for (int day = 0; day < 2; ++day) {
        EXPECT_TRUE(mails.CheckCanSend(2, "13"));
        // Row 2 of the mails has uniqueSend, so one entry for 13 bars a second letter; on the
        // second day the entry must not count any more.
        letters.usersTurnsSentTo.emplace_back("13");
        EXPECT_FALSE(mails.CheckCanSend(2, "13"));
        int taken = 0;
        for (int i = 0; i < 9; ++i) mails.GetTurns([&](int) { ++taken; });
        EXPECT_EQ(taken, 5);
        Pass(86'400);
    }
}

// Also who tries again at a start that doesn't know the team yet.
TEST(Founder, PaysOnceAlsoIfTheGameEndsBeforeTheAnswer) {
    constexpr const char* Tables = R"({"control": {"client": {"clan": {"createPrice": 30}}}})";
    const TempFolder device;
    engine::OnlineStatus online;
    ScriptedServer server;
    server::RequestController requests{
        {"game", "0123456789abcdef01234567", "77", "and", server.host, "", "", "", "en"}};
    // The folder carries the keys over from round to round. The first pays 30 of 100; in the
    // second nothing is added, the team is founded again, and the 70 must stay.
    for (int keys : {100, 0}) {
        {
            // Ends with its block, so the next run finds on the device only what this one has
            // stored.
            PlayerRun run{device.path, Tables, {}, MakeAreas};
            run.player.Settings().SetId(12);
            run.player.Money()->ChangeMoneyDatas(1, keys);
            server::ClanCreateRequest::RequestData wanted;
            wanted.title = "Two Cats";
            ClanController::Instance()->CreateClan(wanted, [](const auto&) {});
            run.hub.Run(1);
        }
        server.Says("clan.getMyClan", {R"({"response":{"id":3,"title":"Two Cats","members":[{"uid":12,"rank":2}]}})"});
        PlayerRun run{device.path, Tables, {}, MakeAreas};
        // The second look finds the same team and must not take the price again.
        for (int i = 0; i < 2; ++i) {
            bool isDone = false;
            ClanController::Instance()->GetPlayerCurrentClan([&] { isDone = true; });
            EXPECT_TRUE(server.RunUntil([&] { return isDone; }));
            EXPECT_EQ(run.player.Money()->GetHardCount(), 70);
        }
    }
}

}  // namespace
