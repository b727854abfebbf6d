/*
 * Plays the start of a session and the exchange of player documents against a scripted server,
 * then checks which methods the server heard of, what the document holds and what the log says. A
 * test scripts answers with Says and sends a request through the controller, which puts the
 * greeting (initV2) and the login (authorize) before it; the copy from the login meets the
 * device's own in the SyncManager. What can't be decided without the player ends in a dialog,
 * answered through dialogs.choose. Tests step through answers, frames and the device's clock by
 * hand, so the order of their steps matters.
 */
#include <gmock/gmock.h>

#include "LogLines.h"
#include "PlayerRun.h"
#include "TestDialogs.h"
#include "engine/Course.h"
#include "engine/device/OnlineStatus.h"
#include "game/player/document/PlayerData.h"
#include "game/player/sync/GameRequestController.h"
#include "game/server/PingController.h"
#include "game/server/ScriptedServer.h"
#include "game/server/requests/Billing.h"

namespace {

using namespace game::player;
using testing::Contains, testing::ElementsAre, testing::EndsWith, testing::IsEmpty, testing::Not;

// The time is in milliseconds, so the clock shows 1 after this answer. The platformId is the id
// that SessionTest is known by, and userId is the number that stays if the login tells none. Tests
// swap parts of this text by exact match, such as "[{},{},{}]", so a change of spacing or order
// here must be made in their replacements too.
constexpr const char* Greeting = R"({"response":{"game":{"apiUrl":"HOST","pid":"p1","userId":5,
    "authvars":{"platformId":"77","locale":"en"}},"libraryList":[{},{},{}]},"system":{"time":1000}})";

// A copy on the server that a device has stored, with a mark and a purchase: the answer to the login, and later ones.
std::string Copy(const std::string& device, int daysGone, int stamp = 100, int storedAt = 9) {
    // The same game is put at response.user.game, where the login's answer has it, and at
    // response.game, where that of sync.getData has it. There are two counts in it: storedAt
    // becomes lastSyncStamp, beside the device that stored the copy, while stamp belongs to the
    // document itself.
    const std::string game = R"("game":{"_id":5,"lastSyncStamp":)" + std::to_string(storedAt) +
                             R"(,"lastSyncDevice":")" + device + R"(","syncData":{"stamp":)" + std::to_string(stamp) +
                             R"(,"daysGone":)" + std::to_string(daysGone) +
                             R"(,"billing":{"paid":3,"items":[{"timestamp":1,"bankId":2,"price":3}]}}})";
    return R"({"response":{"user":{)" + game + "}," + game + "}}";
}

// The device under test calls itself "mine", so Copy("mine", ...) is its own earlier upload and
// another name is a second device. Its document starts clean, at level 2 with stamp 100, the same
// stamp that Copy writes by default: unless a test changes one of the two, neither copy is newer.
struct SessionTest : testing::Test {
    explicit SessionTest(const char* knownAs = "77") {
        online.Force(true);
        server.Says("initV2", {Greeting});
        // An answer stays in force after its first use: this single one serves test cases that
        // send the document several times. A list is worked through in order.
        server.Says("sync.setData", {R"({"system":{"time":1}})"});
        run.player.Settings().SetMobileId(knownAs);
        run.player.Settings().SetHash("mine");
        run.player.GetData().stamp = 100;
        run.player.GetData().levels.currentLevelOrder = 2;
        // Comes after the changes to the document, so that a test starts with nothing to send and
        // sets the mark itself where it needs it.
        run.player.Settings().SetDirty(false);
        controller.emplace(run.player, *sync, server.host);
    }
    // The methods that the server has heard of when this has been answered.
    std::vector<std::string> Ask(const std::string& method) {
        // Waits for one request and lists all that went out before it as well, such as the
        // greeting and the login. Asked() hands over only what came since its last call, so a test
        // that calls it in between takes those entries away from the next Ask.
        auto sent = controller->Send(game::server::Request<game::server::Response>(method));
        EXPECT_TRUE(server.RunUntil([&] { return sent->IsDone(); })) << method;
        auto asked = server.Asked();
        // Keeps what follows the last slash. Without a slash, rfind gives npos, and npos + 1 wraps
        // round to 0, so nothing is erased.
        for (auto& path : asked) path.erase(0, path.rfind('/') + 1);
        return asked;
    }
    int64_t CachedTime(const game::shared::ServerClock& clock) {
        // The answer may come at once or only after an exchange with the server. The optional
        // tells "not yet" from a told -1, which means that no time is known; 0 comes back if
        // nothing was told by the end of the wait.
        std::optional<int64_t> time;
        clock.GetCachedServerTime([&](int64_t told) { time = told; });
        server.RunUntil([&] { return time.has_value(); });
        return time.value_or(0);
    }

    // As large as the device's clock makes them, steps of the server's count.
    static void LimitNoSteps() {
        auto& control = *game::library::ControlLibrary::Instance();
        // Changes a copy and loads that, so the other tables keep what the fixture's JSON gave
        // them. The limit there is 60; with -1 a step of the clock counts in full.
        auto tables = std::make_shared<game::library::ControlLibData>(*control.Data());
        tables->client.maxTimeDelta = -1;
        control.Load(tables);
    }

    TempFolder device;
    engine::OnlineStatus online;
    PlayerRun run{device.path,
                  R"({"control":{"client":{"maxTimeDelta":60}},"bank":[{"id":7,"identificator":"keys"}]})"};
    ScriptedServer server;
    // Optional, so that a test can build a new one in place. The controller is made with this
    // object and is declared after it, which makes it go first at the end; tests that replace the
    // SyncManager reset the controller beforehand for the same reason.
    std::optional<SyncManager> sync{std::in_place, run.player};
    std::optional<GameRequestController> controller;
    TestDialogs dialogs;
};

struct NewPlayerTest : SessionTest {
    NewPlayerTest() : SessionTest("") {}
};

TEST_F(SessionTest, BeginsOnceForAllThatWaitForIt) {
    server.Says("authorize", {Copy("mine", 0)});
    // Sent before anything has begun and not waited for. Together with "b" it makes two requests
    // in want of a session, yet the greeting and the login go out once, and the two follow in the
    // order in which they were sent.
    auto other = controller->Send(game::server::Request<game::server::Response>("a"));
    EXPECT_THAT(Ask("b"), ElementsAre("initV2", "authorize", "a", "b"));
    EXPECT_EQ(server.LastArgument("viewer_id"), "77");
    EXPECT_EQ(server.LastArgument("libraryList"), R"(["","",""])");
    EXPECT_THAT(Ask("c"), ElementsAre("c"));
}

TEST_F(SessionTest, TheLogTellsWhichTablesTheGreetingAskedForAndGot) {
    const LogLines log;
    controller->wantedLibver = "try";
    // Each of the three urls is told apart by its letter, so the log line shows which place in the
    // list became main, current and next. The wanted version shows up in the third place of the
    // question.
    server.Says("initV2", {text::Replace(Greeting, "[{},{},{}]", R"([{"url":"a"},{"url":"b"},{"url":"c"}],
        "abTesting":[{"id":3,"available":true,"library":[{"version":"d","overrideVersion":"e","url":"f"}]}])")});
    Ask("a");
    for (const char* line : {R"(I: initV2 asks for libraries: "", "", "try")", "I: libraries: main=a current=b next=c",
                             "I: AB test: available=true, version=d overrideVersion=e url=f"})
        EXPECT_THAT(log, Contains(line));
}

// Whoever signs in is known by another id, and buys by that of the device all the same.
TEST_F(SessionTest, PurchasesAreToldWithTheIdOfTheDevice) {
    run.player.Settings().SetMobileId("phone");
    run.player.Settings().SetSocialId("ada");
    // The controller is built anew after the ids have changed, so that the session starts with
    // them. Both a device id and a social id are set, and the purchase has to carry the first.
    controller.reset();
    controller.emplace(run.player, *sync, server.host);
    const auto sent = game::server::BillingCallbackRequest::Send("token", "app", "keys", false);
    EXPECT_TRUE(server.RunUntil([&] { return sent->IsDone(); }));
    EXPECT_EQ(server.LastArgument("platformId"), "phone");
}

TEST_F(SessionTest, AnAnswerThatLacksThePlayersNumberTakesItFromNobody) {
    // The login succeeds but has no _id in its game, so the 5 must still be the userId of the
    // greeting.
    server.Says("authorize", {R"({"response":{"user":{"game":{}}}})"});
    Ask("a");
    EXPECT_EQ(run.player.Settings().Id(), 5u);
}

TEST_F(SessionTest, AnOddPartOfAnAnswerCostsOnlyItself) {
    // The third library has to stay at index 2 although the two before it can't be read: a place
    // in this list has a meaning, so a bad entry is left empty and not removed. The tests of
    // abTesting are treated the other way, as one bad entry drops the whole list.
    server.Says("initV2", {text::Replace(Greeting, "[{},{},{}]", R"([{"url":7},7,{"url":"next"}],
        "abTesting":[{"id":3},{"id":"four"}])")});
    const std::string answer = text::Replace(Copy("other", 20), R"("_id":5,)", R"("_id":5,"sharedClan":{"id":-1},)");
    // Of five rewards two remain, those with id 1 and 3. The 7 and the null are no objects, and
    // the lives of the second, 5000000000, don't fit into 32 bits, whose largest value is
    // 4294967295. The odd type, geoIp, creation and nickName beside the game mustn't cost the game
    // itself.
    server.Says("authorize", {text::Replace(answer, R"("user":{)", R"("rewards":[{"id":1},
        {"id":2,"drop":[{"data":{"lives":5000000000}}]},7,null,{"id":3}],
        "user":{"type":7,"geoIp":7,"creation":"long ago","nickName":7,)")});
    Ask("a");
    EXPECT_EQ(run.player.GetData().daysGone, 20) << "the server's game";
    ASSERT_EQ(controller->rewards.size(), 2u);
    EXPECT_EQ(controller->rewards[1].id, 3);
    EXPECT_EQ(controller->Answer().libraryList.at(2).url, "next");
    EXPECT_FALSE(controller->Answer().abTesting) << "without one of the tests its players would have to leave it";
    EXPECT_TRUE(FromJson<AuthorizeResponse>(R"({"rewards":7,"user":{"game":{}}})").user.game);
}

TEST_F(SessionTest, IsTriedAgainByTheNextRequestWhenItHasFailed) {
    const LogLines log;
    // Six greetings are used up one by one: a failure, one without its game, a platformId with a
    // space, a pid with a space, one with a number for initControl, and a good one. The requests
    // below are matched to them by order, so adding an answer here shifts all that follow.
    server.Says("initV2", {"500", R"({"response":{"libraryList":[{}]}})",
                           text::Replace(Greeting, R"("77")", R"("7 7")"), text::Replace(Greeting, "p1", "p 1"),
                           text::Replace(Greeting, "[{},{},{}]", R"([{},{},{}],"initControl":7)"), Greeting});
    server.Says("authorize", {"500", R"({"response":{"user":{"game":null}}})", Copy("mine", 0)});
    EXPECT_THAT(Ask("a"), ElementsAre("initV2", "a"));
    EXPECT_THAT(Ask("b"), ElementsAre("initV2", "b")) << "half an answer is none";
    for (const char* id : {"the player's", "the server's"})
        EXPECT_THAT(Ask("b"), ElementsAre("initV2", "b")) << id << " is none that an address can hold";
    EXPECT_THAT(Ask("b"), ElementsAre("initV2", "b")) << "nor is one that can't be read to its end";
    // The greeting holds from here on and isn't repeated; only the login is, until its third
    // answer has a game. The caller's own request goes out each time, even though the step before
    // it failed.
    EXPECT_THAT(Ask("c"), ElementsAre("initV2", "authorize", "c"));
    EXPECT_THAT(Ask("d"), ElementsAre("authorize", "d"));
    EXPECT_THAT(Ask("d"), ElementsAre("authorize", "d"));
    EXPECT_THAT(Ask("e"), ElementsAre("e"));
    for (const char* missing : {"game.apiUrl", "game.authvars.platformId", "game.pid", "user.game"})
        EXPECT_THAT(log, Contains(EndsWith(missing))) << "whoever writes a server looks there";
}

TEST_F(SessionTest, ALanguageThatNoAddressCanHoldSilencesNobody) {
    // A space is what makes a language unfit for an address. An answer that fits wins ("en" over
    // "en US"); one that doesn't leaves the chosen language in force ("ru"); if neither fits, none
    // is known. In all four cases the session still has to come about.
    for (const auto& [chosen, answered, known] :
         {std::tuple("ru", "en US", "ru"), {"ru", "", "ru"}, {"en US", "en", "en"}, {"en US", "en US", ""}}) {
        SCOPED_TRACE(fmt::format("{}, {}", chosen, answered));
        server.Says("initV2", {text::Replace(Greeting, R"("en")", fmt::format(R"("{}")", answered))});
        run.player.Settings().SetLocale(chosen);
        controller.reset();
        controller.emplace(run.player, *sync, server.host);
        EXPECT_THAT(Ask("a"), ElementsAre("initV2", "authorize", "a"));
        EXPECT_EQ(controller->GetAuthData().locale, known);
    }
}

TEST_F(NewPlayerTest, IsRegisteredWithTheGreetingAndSendsItsDocument) {
    bool done = false;
    // The second process is made and started only in the callback of the first, since it needs
    // what the greeting brought.
    controller->InitProcess()->Execute([&] { controller->InitContinueProcess()->Execute([&] { done = true; }); });
    EXPECT_TRUE(server.RunUntil([&] { return done; }));
    // Nothing was taken from Asked() so far, so this lists the whole start. There is no authorize
    // in it: a player who has just been registered sends the document straight away.
    EXPECT_THAT(Ask("a"), ElementsAre("initV2", "sync.setData", "a"));
    EXPECT_EQ(server.LastArgument("register"), "true");
    EXPECT_EQ(run.player.PlayerId(), "77");
    EXPECT_FALSE(run.player.Settings().IsDirty());
    EXPECT_TRUE(run.settings.Has(Player::PLAYER_DATA_FIELD)) << "a killed game would come back as another device";
    EXPECT_NE(server.LastArgument("game").find(R"({"syncData":{"timeHack":0,)"), std::string::npos);
}

TEST_F(NewPlayerTest, DoesNotWaitForAServerThatHasNotGreeted) {
    // With a failed greeting the second process ends at once and asks for nothing, so one request
    // is all that the server sees. Otherwise a player without a network couldn't begin.
    server.Says("initV2", {"500"});
    bool done = false;
    controller->InitProcess()->Execute([&] { controller->InitContinueProcess()->Execute([&] { done = true; }); });
    EXPECT_TRUE(server.RunUntil([&] { return done; }));
    EXPECT_EQ(server.Asked().size(), 1u);
}

TEST_F(SessionTest, AnOldAppStaysAtItsStart) {
    server.Says("initV2", {text::Replace(Greeting, R"("libraryList")",
                                         R"("initControl":{"appVersionV2":"99.0.0"},"libraryList")")});
    bool done = false;
    // Kept in a variable because this process doesn't end by itself: it stands still behind the
    // dialog, and the test has to kill it.
    const auto start = controller->InitContinueProcess();
    controller->InitProcess()->Execute([&] { start->Execute([&] { done = true; }); });
    EXPECT_TRUE(server.RunUntil([&] { return dialogs.oldApps > 0; }));
    EXPECT_FALSE(done);
    start->KillIfIncomplete();
    // Parts are compared as numbers: 1.10.2 is above 1.9.2 since 10 > 9, though as text "1.10"
    // would come first. Versions with a different number of parts, or with a part that isn't a
    // number, can't be compared and give nullopt, not 0.
    for (auto [a, b, order] : {std::tuple{"1.10.2", "1.9.2", 1}, {"1.2", "1.2", 0}, {"0.9", "1.0", -1}})
        EXPECT_EQ(CompareAppVersions(a, b), order) << a;
    for (auto [a, b] : {std::pair{"1.2", "1.2.0"}, {"1.x", "1.2"}, {"1.2", ""}})
        EXPECT_EQ(CompareAppVersions(a, b), std::nullopt) << b;
}

// Two copies meet: who wins, what is sent, and what neither loses.
TEST_F(SessionTest, TwoCopiesBecomeOne) {
    struct Case {
        std::string copy;
        bool isDirty;
        std::optional<bool> choice;
        int mark;
        std::vector<std::string> asked;
        uint32_t level = 2;
    };
    // A quiet start sends no document, either because there is nothing to tell or because the
    // player has to choose first.
    const std::vector<std::string> quiet{"initV2", "authorize", "a"}, sent{"initV2", "authorize", "sync.setData", "a"};
    constexpr int Older = 5, Newer = 1000, Converted = -1;
    // The own game has daysGone 10 and the server's 20, so mark tells which one won. A clean
    // document gives way to a newer copy or to another device's, while one with unsent changes
    // needs a choice, where true keeps the own game. At level 1 there is too little to lose for a
    // question: the last case is like the two before it but takes the other game unasked. An older
    // copy of this device is simply overwritten.
    for (auto& [copy, isDirty, choice, mark, asked, level] :
         std::initializer_list<Case>{{Copy("mine", 20), false, {}, 10, quiet},
                                     {Copy("mine", 20, Older), false, {}, 10, sent},
                                     {Copy("mine", 20), true, {}, 10, sent},
                                     {Copy("mine", 20, Newer), false, {}, 20, sent},
                                     {Copy("mine", 20, Newer), true, true, 10, quiet},
                                     {Copy("mine", 20, Newer), true, false, 20, quiet},
                                     {Copy("", 20), true, {}, 10, sent},
                                     {Copy("other", 20), false, {}, 20, sent},
                                     {Copy("other", 20, Converted), false, {}, 20, sent},
                                     {Copy("other", 20), true, true, 10, quiet},
                                     {Copy("other", 20), true, false, 20, quiet},
                                     {Copy("other", 20), true, {}, 20, sent, 1}}) {
        SCOPED_TRACE(fmt::format("{}{} level {}", copy, isDirty ? " dirty" : "", level));
        // The controller goes before the SyncManager that it was made with, and is built last,
        // when the document and its marks are set. A remainder of one case would otherwise decide
        // the next.
        controller.reset();
        sync.emplace(run.player);
        run.player.Settings().SetHash("mine");
        run.player.SetData({}, false);
        run.player.GetData().levels.currentLevelOrder = level;
        run.player.GetData().daysGone = 10;
        run.player.GetData().stamp = 100;
        run.player.Settings().SetDirty(isDirty);
        controller.emplace(run.player, *sync, server.host);
        server.Says("authorize", {copy});
        // The same copy again, as the server is asked once more after a choice, before anything is
        // replaced or sent.
        server.Says("sync.getData", {copy});
        EXPECT_EQ(Ask("a"), asked);
        bool done = false;
        sync->Finalize({}, [&] { done = true; });
        // Finalize calls back at once if nothing is open. With a question open it has to wait for
        // the answer, which is given just below.
        EXPECT_EQ(done, !choice) << "the player is asked";
        if (choice) {
            dialogs.choose(*choice);
            EXPECT_TRUE(server.RunUntil([&] { return done; }));
            server.Asked();
        }
        EXPECT_EQ(run.player.GetData().daysGone, mark);
        // The own document starts without a purchase and the copy has one of 3. So this holds the
        // merge to its rule even where the own game wins: billing is joined, not chosen.
        EXPECT_EQ(run.player.GetData().billing.paid, 3);
        EXPECT_FALSE(run.player.Settings().IsDirty());
    }
}

TEST_F(SessionTest, TheOtherDeviceGoesOnWhileThePlayerIsAsked) {
    constexpr int Own = 10, Shown = 20, Newer = 30;
    // Stored at 10, after the copy at 9 that the player is shown. By these two numbers the
    // exchange can tell that the other device has gone on during the question.
    const std::string newer = Copy("other", Newer, 6, 10);
    server.Says("authorize", {Copy("mine", 0)});
    Ask("a");
    int replaced = 0;
    const auto counting = sync->OnDataReplaced.Add([&] { ++replaced; });
    // Giving up the own game once is enough, and brings the newer copy (30), not the one that was
    // shown (20). Keeping it isn't: that answer was about the older copy, so the question comes
    // again, and only a second true leaves the own 10 in place.
    for (const bool signsOut : {false, true})
        for (const auto& [answers, mark] : std::initializer_list<std::pair<std::vector<bool>, int>>{
                 {{false}, Newer}, {{true, false}, Newer}, {{true, true}, Own}}) {
            SCOPED_TRACE(fmt::format("signs out {}, answers {}", signsOut, testing::PrintToString(answers)));
            run.player.GetData().daysGone = Own;
            // Forgets what the case before has decided, or a copy already dealt with would raise
            // no question.
            run.player.GetData().decidedSyncStamp = -1;
            run.player.Settings().SetDirty(true);
            replaced = 0;
            bool done = false;
            if (signsOut) {
                server.Says("sync.getData", {Copy("other", Shown), newer});
                sync->HandOver(
                    {}, [](bool) {}, [&](bool isSent) { done = isSent; });
            } else {
                server.Says("sync.getData", {newer});
                sync->Merge({"other", 9, {.stamp = 5, .daysGone = Shown}}, [] {});
                sync->Finalize({}, [&] { done = true; });
            }
            for (const bool keepsOwn : answers) {
                ASSERT_TRUE(server.RunUntil([&] { return dialogs.choose != nullptr; }));
                // Nothing may be stored while the question is open, or the other device's game
                // would be overwritten before the player has chosen.
                EXPECT_THAT(server.Asked(), Not(Contains(EndsWith("sync.setData"))));
                // The callback is taken out before it is called, because the call may lead to the
                // next question. Otherwise the wait above would find the old callback and answer
                // the same question twice.
                std::exchange(dialogs.choose, {})(keepsOwn);
            }
            EXPECT_TRUE(server.RunUntil([&] { return done; }));
            EXPECT_THAT(server.Asked(), Contains(EndsWith("sync.setData")));
            EXPECT_EQ(run.player.GetData().daysGone, mark);
            EXPECT_FALSE(run.player.Settings().IsDirty());
            EXPECT_EQ(replaced, signsOut && mark == Newer) << "told once, at the end";
        }
}

TEST_F(SessionTest, WhoHasChosenReplacesNothingThatTheServerHasntTold) {
    server.Says("authorize", {Copy("other", 20)});
    server.Says("sync.getData", {"500"});
    run.player.Settings().SetDirty(true);
    Ask("a");
    bool done = false;
    sync->Finalize({}, [&] { done = true; });
    // The choice gives up the own game, but the copy to replace it can't be fetched. The exchange
    // ends all the same, sends nothing and leaves the document marked as unsent.
    dialogs.choose(false);
    EXPECT_TRUE(server.RunUntil([&] { return done; }));
    EXPECT_THAT(server.Asked(), ElementsAre(EndsWith("sync.getData")));
    EXPECT_TRUE(run.player.Settings().IsDirty()) << "it goes with a later exchange";
}

// The device sleeps with the game in sight, or the game is put away. Meanwhile another one goes on.
TEST_F(SessionTest, WhoComesBackGoesOnWithWhatWasPlayedElsewhere) {
    constexpr int Own = 10, Others = 20;
    // OthersGame: the other device's copy was taken without a question. OwnGame: the own one stays
    // and no window is open. TwoGames: the own one is still there, but a window waits for the
    // player's choice.
    enum Outcome { OthersGame, OwnGame, TwoGames };
    // Used through all cases, so it relies on SetData filling the same object and not putting
    // another in its place.
    PlayerData& data = run.player.GetData();
    const auto frames = [this](int count) { run.hub.Run(count, 1); };
    const auto minimise = [&](bool on) {
        run.hub.frame.input.Feed({.kind = engine::InputEvent::Kind::Pause, .on = on});
        frames(1);
    };
    const auto sleep = [&] {
        engine::Clock::Instance().Sleep(61);
        frames(1);
    };
    // Marks the document as unsent without counting as play: after an absence such a change gives
    // way to the other game unasked. A won level, as in win below, doesn't.
    const auto getLife = [&] {
        ++data.lives.count;
        ++data.lives.lastAutoIncrementStamp;
        run.player.SaveData();
    };
    const auto win = [&] {
        ++data.levels.currentLevelOrder;
        run.player.SaveData();
    };
    // The other device's copy is this very document, so it holds nothing that was played there. A
    // level won here afterwards must then go through without a question.
    const auto takeElsewhere = [&] {
        PlayerData taken = data;
        taken.decidedSyncStamp = 8;
        server.Says("sync.getData", {R"({"response":{"game":{"lastSyncDevice":"other","lastSyncStamp":9,"syncData":)" +
                                     ToJson(taken) + "}}}"});
    };
    const auto send = [&] {
        sync->UpdateData();
        EXPECT_TRUE(server.RunUntil([&] { return !run.player.Settings().IsDirty(); }));
    };
    const auto sendLevel = [&] {
        server.Says("sync.getData", {Copy("mine", Own)});
        data.levels.isPlayingLevel = data.lives.hasReservedLife = true;
        run.player.SaveData(), send();
    };
    // Each case starts from level 2, logged in and with the other device's copy waiting at the
    // server. Where a case scripts two answers, the first is the device's own copy and the second
    // the other's, so its outcome shows that the server was asked again.
    const std::vector<std::tuple<const char*, Outcome, std::function<void()>>> cases{
        {"asleep", OthersGame, sleep},
        {"minimised", OthersGame, [&] { minimise(true), frames(61), minimise(false); }},
        {"without a network at first", OthersGame,
         [&] {
             online.Force(false), getLife(), sleep(), frames(90);
             EXPECT_TRUE(SyncManager::IsOpenWhichStays());
             online.Force(true);
         }},
        {"the first answer is lost", OthersGame,
         [&] {
             server.Says("sync.getData", {"500", Copy("other", Others)}), sleep(), Ask("b"), frames(4);
         }},
        {"the network returns, and nobody was away", OwnGame, [&] { online.Force(false), online.Force(true); }},
        {"a life has come", OthersGame, [&] { getLife(), sleep(); }},
        {"a letter has come", OthersGame,
         [&] {
             data.mailData = {.userLiveMails = {{.mailId = 7}}, .handledMails = {7}};
             run.player.SaveData(), sleep();
         }},
        {"a life has come, and nobody was away", TwoGames, [&] { getLife(), sync->UpdateData(); }},
        {"a level was won", TwoGames, [&] { win(), sleep(); }},
        {"a level was won and sent, and a life has come", OthersGame,
         [&] {
             server.Says("sync.getData", {Copy("mine", Own), Copy("other", Others)});
             win(), send(), getLife(), sleep();
         }},
        {"a level is won before the answer comes", TwoGames, [&] { sleep(), win(); }},
        {"the other device was only looked at", OwnGame, [&] { takeElsewhere(), win(), sync->UpdateData(); }},
        {"the other device has only started amid this one's level", OwnGame,
         [&] { sendLevel(), takeElsewhere(), win(), sync->UpdateData(); }},
        {"the other device was only looked at amid this one's level", OwnGame,
         [&] { sendLevel(), run.player.AbortLevel(), takeElsewhere(), win(), sync->UpdateData(); }},
        {"the server was asked before", OthersGame,
         [&] {
             server.Says("sync.getData", {Copy("mine", Own), Copy("other", Others)});
             getLife(), sync->UpdateData(), sleep();
         }},
        {"asleep for half a minute while the answer comes", TwoGames,
         [&] {
             server.Says("sync.getData", {Copy("mine", Own), Copy("other", Others)});
             win(), sync->UpdateData(), engine::Clock::Instance().Sleep(30);
         }},
        {"asleep while the game starts", TwoGames,
         [&] {
             win();
             controller.emplace(run.player, *sync, server.host);
             server.Says("authorize", {Copy("mine", Own), Copy("other", Others)});
             controller->Send(game::server::Request<game::server::Response>("a"));
             server.RunUntil([&] { return controller->IsInited(); });
             sleep();
         }},
    };
    for (const auto& [what, outcome, happens] : cases) {
        SCOPED_TRACE(what);
        controller.reset();
        sync.emplace(run.player);
        run.player.SetData({.stamp = 100, .daysGone = Own, .levels = {.currentLevelOrder = 2}}, false);
        run.player.Settings().SetHash("mine");
        run.player.Settings().SetDirty(false);
        controller.emplace(run.player, *sync, server.host);
        server.Says("authorize", {Copy("mine", Own)});
        Ask("a");
        sync->Activate();
        server.Says("sync.getData", {Copy("other", Others)});
        happens();
        // Only a taken game can be waited for. For the other two outcomes the condition is true at
        // once, and the two requests below give a wrong replacement the time to show itself.
        EXPECT_TRUE(
            server.RunUntil([&, expected = outcome] { return data.daysGone == Others || expected != OthersGame; }));
        Ask("b");  // behind the question, and behind what that leads to
        Ask("c");
        EXPECT_EQ(data.daysGone, outcome == OthersGame ? Others : Own);
        EXPECT_EQ(SyncManager::IsOpenWhichStays(), outcome == TwoGames);
    }
}

// It may have gone on since: the older one would take its place.
TEST_F(SessionTest, WhoOnlyLooksAtAnothersGameStoresNothing) {
    server.Says("authorize", {Copy("mine", 0)});
    Ask("a");
    for (const bool hasMore : {false, true}) {
        PlayerData others = run.player.GetData();
        others.stamp += 100;
        others.levels.isPlayingLevel = others.lives.hasReservedLife = true;
        others.levels.currentLevelOrder = 3;
        // Added after others was copied from this document, so the purchase exists only here. This
        // is what makes storing necessary: the joined document then holds more than the server's.
        if (hasMore) run.player.GetData().billing.AddItem({.timestamp = 7, .bankId = 7});
        for (const auto& [when, device] : {std::pair("it turns up", "other"),
                                           {"the next start, which may have cut off what was sent", "other"},
                                           {"an older one of this device has taken its place", "mine"}}) {
            SCOPED_TRACE(fmt::format("{}, has more: {}", when, hasMore));
            // The number rises from 10 to 11 in the second round, so its copy isn't taken for the
            // one already seen in the first.
            sync->Merge({device, 10 + hasMore, others}, [] {});
            EXPECT_EQ(testing::Value(Ask("b"), Contains("sync.setData")), hasMore || device == std::string("mine"));
            EXPECT_FALSE(run.player.Settings().IsDirty());
            EXPECT_EQ(run.player.GetData().levels.currentLevelOrder, 3);
        }
    }
}

TEST(Start, StoresTheGameThatItHasTakenFromAnotherDevice) {
    const TempFolder device;
    engine::OnlineStatus online;
    online.Force(true);
    // The whole login runs inside the function that PlayerRun is given. The server, the
    // SyncManager and the controller are local to it and end in reverse order, the controller
    // first.
    const PlayerRun run(device.path, "{}", [](Player& player) {
        ScriptedServer server;
        server.Says("initV2", {Greeting});
        server.Says("authorize", {Copy("other", 20)});
        player.Settings().SetMobileId("77");
        SyncManager sync(player);
        GameRequestController controller(player, sync, server.host);
        const auto sent = controller.Send(game::server::Request<game::server::Response>("a"));
        EXPECT_TRUE(server.RunUntil([&] { return sent->IsDone(); }));
        EXPECT_THAT(server.Asked(), Contains(EndsWith("sync.setData")));
        EXPECT_EQ(player.GetData().daysGone, 20);
    });
}

// Or the store would be told of a pack that the server hasn't got.
TEST_F(SessionTest, WhatIsBoughtDuringAnExchangeFollowsAtOnce) {
    server.Says("authorize", {Copy("mine", 0)});
    server.Says("sync.getData", {Copy("mine", 0)});
    Ask("a");
    sync->Activate();
    run.player.SaveData();
    sync->UpdateData();
    // Stops as soon as the document is on its way. The save below then falls into the running
    // exchange, and the window may close only when that second change has been sent too.
    server.RunUntil([&] { return testing::Value(server.Asked(), Contains(EndsWith("sync.setData"))); });
    run.player.SaveData();
    sync->UpdateData();
    EXPECT_TRUE(server.RunUntil([] { return !SyncManager::IsOpenWhichStays(); }));
    EXPECT_FALSE(run.player.Settings().IsDirty());
}

// Only the start can tell that this device was restored from a backup.
TEST_F(SessionTest, AClockThatWasSetBackAsksNobody) {
    server.Says("authorize", {Copy("mine", 20, 100)});
    Ask("a");
    // The own stamp, 50, is now below the server's 100, though both are this device's. At the
    // start unsent changes and a newer copy lead to a question; once the session runs, the own
    // document is sent without one.
    run.player.GetData().stamp = 50;
    run.player.Settings().SetDirty(true);
    sync->Merge({.lastSyncDevice = "mine", .lastSyncStamp = 9, .syncData = {.stamp = 100}}, [] {});
    EXPECT_TRUE(server.RunUntil([&] { return !run.player.Settings().IsDirty(); }));
    EXPECT_FALSE(dialogs.choose);
}

TEST_F(SessionTest, WhatChangesOnTheWayStaysToBeSent) {
    server.Says("authorize", {Copy("mine", 0)});
    for (const char* when : {"before the login, which sends the newer document first", "after it"}) {
        run.player.SaveData();
        bool done = false;
        sync->Sync([&] { done = true; });
        // Saved after Sync has been called and before its answer is in. The answer speaks only for
        // what was sent, so it mustn't clear the mark of this later change.
        run.player.SaveData();
        EXPECT_TRUE(server.RunUntil([&] { return done; }));
        EXPECT_TRUE(run.player.Settings().IsDirty()) << when;
    }
}

// A login that was given up may still be answered when the next one has succeeded.
TEST_F(SessionTest, WhatAnotherPlayerHasSentSaysNothingAboutWhoPlaysNow) {
    server.Says("authorize", {Copy("mine", 0)});
    server.Says("sync.getData", {Copy("mine", 0)});
    Ask("a");
    for (const bool handsOver : {false, true}) {
        run.player.Settings().SetHash("mine");
        run.player.Settings().SetChangedHands(false);
        run.player.SaveData();
        bool done = false;
        // Takes any arguments, as HandOver calls back with a bool and Sync with none.
        const auto end = [&](auto...) { done = true; };
        handsOver ? sync->HandOver(
                        {}, [](bool) {}, end)
                  : sync->Sync(end);
        server.RunUntil([&] { return testing::Value(server.Asked(), Contains(EndsWith("sync.setData"))); });
        // The hands change between the sending and its answer. That answer belongs to the player
        // before, so the document stays unsent for the present one.
        run.player.ChangeHands(handsOver ? "bob" : "ada");
        EXPECT_TRUE(server.RunUntil([&] { return done; }));
        EXPECT_TRUE(run.player.Settings().IsDirty()) << handsOver;
    }
}

TEST_F(SessionTest, OnlyAnAnswerOfTheServerMeansThatItHasTheDocument) {
    server.Says("authorize", {Copy("mine", 0)});
    server.Says("sync.getData", {R"({"response":{"game":{}}})"});
    Ask("a");
    for (const std::string answer : {"{}", "500", R"({"system":{"time":1}})", R"({"response":[],"system":{"time":1}})",
                                     R"({"response":"ok","system":{"time":1}})"}) {
        server.Says("sync.setData", {answer});
        run.player.SaveData();
        std::optional<bool> isSent;
        sync->HandOver(
            {}, [](bool) {}, [&](bool sent) { isSent = sent; });
        EXPECT_TRUE(server.RunUntil([&] { return isSent.has_value(); }));
        bool done = false;
        sync->Sync([&] { done = true; });
        EXPECT_TRUE(server.RunUntil([&] { return done; }));
        // What counts is the system part with its time; the response may be missing, a list or a
        // text. Without that part an answer is treated like a failure: HandOver reports false and
        // the document stays marked.
        const bool isOfServer = answer.find("system") != answer.npos;
        EXPECT_EQ(isSent, isOfServer) << answer;
        EXPECT_EQ(run.player.Settings().IsDirty(), !isOfServer) << answer;
    }
}

TEST_F(SessionTest, TimeIsTheServersAndGoesOnWithTheDevices) {
    auto& device = engine::Clock::Instance();
    const game::server::PingController clock(run.player.OwnClock());
    EXPECT_EQ(clock.GetTimeStamp(), run.player.OwnClock().GetTimeStamp());
    EXPECT_EQ(CachedTime(clock), -1) << "the answer tells none";
    server.Says("authorize", {Copy("mine", 0)});
    Ask("a");
    EXPECT_EQ(clock.GetTimeStamp(), 1);
    // The limit is 60 seconds a step. From 1, a step of 5 gives 6 and one of 0 leaves it; 100000
    // is over the limit and -1000 goes back, so either counts as one second, giving 7 and then 8.
    for (auto [passed, shown] : {std::pair{5, 6}, {0, 6}, {100000, 7}, {-1000, 8}}) {
        device.Pass(passed);
        run.hub.Run(1, 0);
        EXPECT_EQ(clock.GetTimeStamp(), shown) << passed;
    }
    server.Says("ping", {R"({"system":{"time":9000}})"});
    EXPECT_TRUE(server.RunUntil([&] { return clock.GetTimeStamp() == 9; })) << "it asks after a jump";
    Ask("b");  // comes after the answer for the second jump
    // Without the limit the 20 seconds are added in full to the 9 that the server told, giving 29.
    // The cached time is stricter: after a day's jump it is -1 until the server has answered.
    LimitNoSteps();
    for (auto [passed, shown] : {std::pair{0, 9}, {20, 29}}) {
        device.Pass(passed);
        run.hub.Run(1, 0);
        EXPECT_EQ(clock.GetTimeStamp(), shown) << "without a limit";
    }
    device.Pass(86'400);
    run.hub.Run(1, 0);
    EXPECT_EQ(CachedTime(clock), -1) << "a day mustn't be had by turning the clock";
    EXPECT_TRUE(server.RunUntil([&] { return CachedTime(clock) == 9; }));
}

TEST_F(SessionTest, TheTimeIsAskedForOnceAMinimisedGameIsSeenAgain) {
    const game::server::PingController clock(run.player.OwnClock());
    const auto minimise = [this](bool on) {
        run.hub.frame.input.Feed({.kind = engine::InputEvent::Kind::Pause, .on = on});
        run.hub.Run(1);
    };
    server.Says("authorize", {Copy("mine", 0)});
    server.Says("ping", {R"({"system":{"time":9000000}})"});
    Ask("a");
    minimise(true);
    // 600 frames of one second each. They are added to the 1 of the greeting without a ping, and
    // the first request after the return finds the ping ahead of it.
    run.hub.Run(600, 1);
    EXPECT_THAT(Ask("b"), ElementsAre("b"));
    EXPECT_NEAR(clock.GetTimeStamp(), 601, 1) << "it goes on";
    minimise(false);
    EXPECT_THAT(Ask("c"), ElementsAre("ping", "c"));
    EXPECT_EQ(clock.GetTimeStamp(), 9000);
}

// Else each gift could be had as often as one likes, and whoever sets the clock on a plane would lose some.
TEST_F(SessionTest, TurningTheDevicesClockMovesTheServersNoDay) {
    auto& device = engine::Clock::Instance();
    const game::server::PingController clock(run.player.OwnClock());
    LimitNoSteps();
    server.Says("ping", {R"({"system":{"time":100000}})"});
    Ask("ping");
    online.Force(false);
    // Offline no answer can correct the clock, so the turned time itself must be kept out: from
    // 100 at most one second may be gained. Real sleep is different, as the three days further
    // down count in full.
    for (const int64_t turned : {29, 58, 87, 3 * 86'400, -7200}) {
        device.TakeInHand(turned * 1000);
        run.hub.Run(1, 0);
        EXPECT_LE(clock.GetTimeStamp(), 101) << turned;
        EXPECT_LE(CachedTime(clock), 101) << turned;
    }
    device.Sleep(3 * 86'400);
    run.hub.Run(1, 0);
    EXPECT_NEAR(clock.GetTimeStamp(), 100 + 3 * 86'400, 1);
}

// Or a day would begin twice.
TEST_F(SessionTest, AnAnswerThatWasSecondsOnItsWayDoesntSetTheClockBack) {
    const game::server::PingController clock(run.player.OwnClock());
    const auto hear = [&](int64_t seconds) {
        server.Says("ping", {fmt::format(R"({{"system":{{"time":{}}}}})", seconds * 1000)});
        Ask("ping");
        return clock.GetTimeStamp();
    };
    EXPECT_EQ(hear(100), 100);
    // An answer 10 seconds behind (100 against 90) is put down to its journey and ignored, while
    // one 11 seconds behind (101 against 90) is believed. After a jump of the device's clock 5
    // seconds are enough, since the shown time is then no longer relied on.
    EXPECT_EQ(hear(90), 100);
    EXPECT_EQ(hear(101), 101);
    EXPECT_EQ(hear(90), 90) << "the clock was wrong";
    engine::Clock::Instance().Pass(-1000);
    run.hub.Run(1, 0);
    EXPECT_EQ(hear(85), 85) << "the device's clock has jumped";
    engine::SetCourse({.pace = 3 * 86'400});
    EXPECT_EQ(hear(75), 85) << "three days pass in a second";
    // Puts back the usual pace, which is set for the engine and not for an object of this test.
    engine::SetCourse({});
}

}  // namespace
