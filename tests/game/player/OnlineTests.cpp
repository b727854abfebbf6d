/*
 * Runs whole games against a development server held by the fixture, with broken answers, several
 * devices, full disks and shifted clocks, and checks which copy of the player survives. A Device
 * keeps the folder between runs; a Game opens it, signs in, settles which copy goes on and closes
 * with its scope. Play adds ten keys, so their number tells which game was kept and how often it
 * was played. The dialog's callback stays set once the player has been asked, which is how tests
 * notice it. Games on one device follow each other, as they share its folder.
 */
#include <gmock/gmock.h>

#include <thread>

#include "Places.h"
#include "PlayerRun.h"
#include "TestDialogs.h"
#include "engine/Stage.h"
#include "engine/device/Http.h"
#include "engine/device/OnlineStatus.h"
#include "game/host/GameHost.h"
#include "game/player/document/PlayerData.h"
#include "game/player/sync/GameRequestController.h"
#include "server/Faults.h"
#include "server/Server.h"
#include "server/World.h"

namespace {

using namespace game::player;

struct Device {
    std::string name;         // by which the server tells devices apart
    std::string player = {};  // who has signed in there; none: a new one
    // Lives as long as the Device, so what one run stores is there for the next.
    TempFolder folder = {};
};

// A run of the game on a device, as far as the server has to do with it.
struct Game {
    // Where there are two games the player keeps that of the device, or takes the server's.
    Game(const Device& device, const devserver::Server& server, bool isOnline = true, bool keepsOwn = true)
        : http(server.Certificate()), run(device.folder.path, "{}", [&](Player& player) {
              // Happens while run is still being built, so it uses the player handed in and not
              // run. The steps keep their order: network and identity first, then the two
              // processes of the session, then the choice between copies, and Activate at the end.
              online.Force(isOnline);
              player.Settings().SetHash(device.name);
              player.Settings().SetMobileId(device.player);
              sync.emplace(player);
              session.emplace(player, *sync, server.Host());
              Finish([&](auto done) { session->InitProcess()->Execute(done); });
              Finish([&](auto done) { session->InitContinueProcess()->Execute(done); });
              Finish([&](auto done) {
                  // The dialog has to open within this call, as the answer is given right after
                  // it. Where nobody is asked, keepsOwn has no effect.
                  sync->Finalize({}, done);
                  if (dialogs.choose) dialogs.choose(keepsOwn);
              });
              sync->Activate();
          }) {}
    ~Game() {
        // Comes first, while the player and the network are still there. The flag after it is
        // static and would otherwise keep Wait from sending in the next Game.
        sync->Dispose();
        game::server::RequestController::IsExistsFatalError = false;
    }

    // Until it says so; five seconds are too long.
    void Finish(const std::function<void(std::function<void()> done)>& start) {
        bool isDone = false;
        start([&isDone] { isDone = true; });
        EXPECT_TRUE(RunUntil([&] { return isDone; }));
    }
    // Counts real time, which Clock::Pass doesn't touch. The devices have to be polled by hand
    // here, and the short sleep keeps the loop from taking up the processor while the server
    // answers.
    static bool RunUntil(const std::function<bool()>& happened) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        while (!happened() && std::chrono::steady_clock::now() < end) {
            engine::OnPollDevices()();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return happened();
    }
    // Wins a level and ten keys, and tells the server if there is a network.
    int Play() {
        // Adds in place, so two plays from zero make 20. The level is set and not raised: the keys
        // alone count the plays.
        Keys() += 10;
        run.player.GetData().levels.currentLevelOrder = 2;
        run.player.SaveData();
        if (online.IsOnline()) {
            // Coming back online is what starts an exchange with the server.
            online.Force(false);
            online.Force(true);
            Wait();  // for its copy, and until it has got ours
            Wait();
        }
        return Keys();
    }
    void Wait() {
        if (game::server::RequestController::IsExistsFatalError) return;  // nothing is sent any more
        // Sent behind what is already under way, so its end shows that the earlier requests are
        // through.
        Finish([](auto done) { game::server::PingRequest::Send()->Handle(done); });
    }
    int& Keys() { return run.player.GetData().moneyData.currencyCounts[0].count; }

    TestDialogs dialogs;
    engine::OnlineStatus online;
    engine::Http http;
    std::optional<SyncManager> sync;
    std::optional<GameRequestController> session;
    // Last, so that it is destroyed before the members its setup has used.
    PlayerRun run;
};

struct OnlineTest : testing::Test {
    // A server that has never seen a player.
    void Forget() {
        server.ForgetFaults();
        // The bots stay. A player made afterwards is the last in the list, which the tests rely on
        // with players.back().
        server.Change(
            [](devserver::World& world) { std::erase_if(world.players, [](auto& player) { return !player.isBot; }); });
    }
    devserver::Player Known(const std::string& platformId) {
        devserver::Player known;
        server.Change([&](devserver::World& world) {
            // A second player with this id would mean that a run had registered twice.
            EXPECT_EQ(std::ranges::count(world.players, platformId, &devserver::Player::platformId), 1);
            if (auto* player = world.Find(platformId)) known = *player;
        });
        return known;
    }
    // The whole start of the game, up to the map.
    void Start(const std::filesystem::path& user) {
        // Uses the real host with its content instead of a Game, so the requests and dialogs of
        // the real start take part.
        engine::Stage stage{{.hidden = true}};
        game::host::GameHost host({.content = BuildDir() + "/content",
                                   .user = user,
                                   .silent = true,
                                   .server = server.Host(),
                                   .trusted = server.Certificate()});
        stage.RunUntil([&] { return host.IsReady(); });
    }

    TempFolder accounts;
    devserver::Server server{{.content = BuildDir() + "/content", .accounts = accounts.path}};
};

// Whatever goes wrong in two runs, play goes on, and the third brings both copies together.
struct FaultTest : OnlineTest, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Each, FaultTest,
                         testing::Values("late:1", "missing", "lost", "cut", "http", "text", "empty", "error:1",
                                         "error:4", "error:6", "redirect", "no-libraries"));

TEST_P(FaultTest, LosesNothingAndGrantsNothingTwice) {
    // Each way to fail meets each of the five methods, with and without "always": for example
    // sync.setData=lost and sync.setData=lost,always.
    for (const char* method : {"initV2", "authorize", "sync.getData", "sync.setData", "ping"})
        for (const char* how : {"", ",always"}) {
            const std::string fault = std::string(method) + "=" + GetParam() + how;
            SCOPED_TRACE(fault);
            const Device device{"phone"};
            Forget();
            server.Plan(devserver::ReadFault(fault));
            // A temporary, so each run has closed before the next one opens the folder.
            for (int run = 0; run < 2; ++run) Game(device, server).Play();
            server.ForgetFaults();
            Game game(device, server);
            EXPECT_FALSE(game.dialogs.choose);
            // Two runs at ten keys: less would be a loss, more something granted twice.
            EXPECT_EQ(game.Keys(), 20);
            game.Play();
            EXPECT_FALSE(game.run.player.Settings().IsDirty());
            // The server's copy is expected to hold -1 here, so the own value is made equal before
            // the texts are compared.
            game.run.player.GetData().stampBeforeExchange = -1;  // stays on the device
            EXPECT_EQ(Known(game.run.player.PlayerId()).syncData.Write(), ToJson(game.run.player.GetData()));
        }
}

TEST_F(OnlineTest, AStartWhoseEveryRequestOpensADialogEnds) {
    server.Plan(devserver::ReadFault("*=error:6,always"));
    // The temporary folder lasts until Start has returned, and that it returns is all that is
    // asked.
    Start(TempFolder().path);
}

TEST_F(OnlineTest, ADamagedDocumentSignsNobodyOut) {
    const TempFolder own;
    {
        // Closed by its block before Start opens the same folder. The settings with the player's
        // id are whole, only the document isn't.
        engine::Settings settings{engine::Folder(own.path)};
        settings.Set(Player::PLAYER_SETTINGS_FIELD, R"({"sid":"ada"})");
        settings.Set(Player::PLAYER_DATA_FIELD, "damaged");
    }
    Start(own.path);
    EXPECT_EQ(PlayerRun(own.path).player.PlayerId(), "ada");
}

TEST_F(OnlineTest, TwoDevicesGoOnWithOneGame) {
    constexpr bool Online = true, Offline = false, OwnGame = true, ServersGame = false;
    Device phone{"phone"}, tablet{"tablet"};
    EXPECT_EQ(Game(phone, server).Play(), 10);
    // The newest player on the server is the phone's; with this id the tablet signs in as the same
    // one.
    server.Change([&](devserver::World& world) { tablet.player = world.players.back().platformId; });
    EXPECT_EQ(Game(tablet, server, Online, ServersGame).Play(), 20) << "where a new game had begun";
    EXPECT_EQ(Game(phone, server).Play(), 30) << "nothing had changed there, so nobody is asked";
    // Offline the tablet goes from its 20 to 30 while the phone gets to 40. Keeping its own game
    // then makes 40 on the tablet; the server's would have made 50.
    EXPECT_EQ(Game(tablet, server, Offline).Play(), 30);
    EXPECT_EQ(Game(phone, server).Play(), 40);
    EXPECT_EQ(Game(tablet, server, Online, OwnGame).Play(), 40);
    // Although its sign-in is redirected, the phone still takes over the tablet's 40 and plays on
    // to 50.
    server.Plan(devserver::ReadFault("authorize=redirect"));
    EXPECT_EQ(Game(phone, server).Play(), 50);
    EXPECT_EQ(Known(tablet.player).lastSyncDevice, "phone");
}

// Another device has a newer version, say, or the server's own store is down: nobody loses their game to what this one
// makes of it.
TEST_F(OnlineTest, ACopyThatCantBeReadReplacesNothing) {
    // The count in the first is more than 32 bits hold; the others are well-formed JSON without a
    // game in them.
    for (const char* told : {R"({"lives":{"count":5000000000}})", "null", "{}", R"({"error":7})"}) {
        SCOPED_TRACE(told);
        Forget();
        Device phone{"phone"}, tablet{"tablet"}, newcomer{"newcomer"};
        Game(phone, server).Play();
        server.Change(
            [&](devserver::World& world) { newcomer.player = tablet.player = world.players.back().platformId; });
        Game(tablet, server).Play();
        Json copy = Json::Parse(told);
        // A swap serves both ways: the first puts the odd text on the server and keeps the
        // tablet's copy here, the second brings that copy back and shows what the server has had
        // meanwhile.
        const auto exchange = [&](devserver::World& world) { std::swap(world.players.back().syncData, copy); };
        server.Change(exchange);
        EXPECT_EQ(Game(phone, server).Keys(), 10);
        EXPECT_EQ(Game(phone, server).Play(), 20);
        EXPECT_EQ(Game(newcomer, server).Play(), 10);
        server.Change(exchange);
        // Still the same text, so none of the three runs since the first swap has written over it.
        EXPECT_EQ(copy.Write(), told);
        for (const Device* device : {&phone, &newcomer})
            EXPECT_TRUE(Game(*device, server).dialogs.choose) << device->name << " is asked once it is whole";
    }
}

TEST_F(OnlineTest, AGameThatComesBackWithItsKeyMeetsWhatTheServerHasGotMeanwhile) {
    constexpr bool OwnGame = true, ServersGame = false;
    for (const auto& [choice, keys] : {std::pair(OwnGame, 30), {ServersGame, 20}}) {
        Forget();
        Device phone{"phone"};
        Game(phone, server).Play();
        Game(phone, server).Play();
        // Puts a text into one stored field and returns what was there. The settings are opened
        // just for this, between two games and never during one.
        const auto exchange = [&](const char* field, const std::string& text) {
            engine::Settings settings{engine::Folder(phone.folder.path)};
            const std::string before = settings.Get(field);
            settings.Set(field, text);
            return before;
        };
        // first is the game with 20 keys as it was stored. From here on the device can't read its
        // document and begins a new one.
        const std::string first = exchange("PlayerData", "another key's");
        phone.name = "phone with another key";
        Game(phone, server, false).Play();
        {
            Game begunAnew(phone, server, true, OwnGame);
            EXPECT_TRUE(begunAnew.dialogs.choose);
            // The new game was played once offline and meets the 20 keys on the server; its own 10
            // are kept.
            EXPECT_EQ(begunAnew.Keys(), 10);
        }
        phone.name = "phone again";
        exchange("PlayerData", "another key's, too");
        // The old document goes into the field for unreadable ones. Read again, its 20 keys meet
        // the 10 on the server, and one more play makes 30 or 20, depending on the choice.
        exchange(Player::UNREADABLE_DATA_FIELDS[0], first);
        Game back(phone, server, true, choice);
        EXPECT_TRUE(back.dialogs.choose);
        EXPECT_EQ(back.Play(), keys);
    }
}

TEST_F(OnlineTest, ABackupAsksBeforeItReplacesWhatIsNewer) {
    constexpr bool OwnGame = true, ServersGame = false;
    for (const auto& [offlineRuns, choice, keys] :
         {std::tuple(0, OwnGame, 30), {0, ServersGame, 40}, {2, OwnGame, 50}, {2, ServersGame, 40}}) {
        Forget();
        // Both have the same name, so the server can't tell the backup from the phone.
        const Device phone{"phone"}, backup{"phone"};
        Game(phone, server).Play();
        // Ten more keys that the server hasn't heard of; the backup is taken in this state, at 20.
        Game(phone, server, false).Play();
        std::filesystem::copy(phone.folder.path, backup.folder.path, std::filesystem::copy_options::recursive);
        {
            Game later(phone, server);
            engine::Clock::Instance().Pass(60);
            later.Play();
        }
        for (int i = 0; i < offlineRuns; ++i) {
            Game later(backup, server, false);
            // Puts the backup's changes later on the clock than the phone's. The player still has
            // to be asked, since both have gone on from the same 20 keys.
            engine::Clock::Instance().Pass(120);
            later.Play();
        }
        // From 20 the backup's own game makes 30, or 50 after two runs offline; the phone's 30 on
        // the server make 40 either way. Different sums for the two choices show that the player
        // was asked.
        EXPECT_EQ(Game(backup, server, true, choice).Play(), keys) << offlineRuns << " runs without a server";
    }
}

// Which game goes on the server doesn't hear: it still has the other device's.
TEST_F(OnlineTest, WhoHasChosenIsAskedAgainOnlyIfTheOtherDeviceHasGoneOn) {
    constexpr bool Online = true, Offline = false;
    for (const auto& [keepsOwn, goesOn, keys] :
         {std::tuple(true, false, 20), {false, false, 30}, {true, true, 20}, {false, true, 30}}) {
        SCOPED_TRACE(fmt::format("keeps own {}, the tablet goes on {}", keepsOwn, goesOn));
        Forget();
        Device phone{"phone"}, tablet{"tablet"};
        int minutes = 0;
        const auto playOnTablet = [&] {
            engine::Clock::Instance().Pass(60);
            Game(tablet, server).Play();
            // Grows by a minute each time, 60, 120, then 180 seconds, so each copy of the tablet
            // is stamped later than its last.
            server.Change([&](devserver::World& world) { world.players.back().lastSyncStamp += ++minutes * 60; });
        };
        playOnTablet();
        server.Change([&](devserver::World& world) { phone.player = world.players.back().platformId; });
        Game(phone, server, Offline).Play();
        playOnTablet();
        server.Plan(devserver::ReadFault("sync.setData=missing,always"));
        // The phone's game has 10 keys here and the tablet's 20. The offline play that follows
        // makes 20 or 30, and that is what the last run has to find, asked or not.
        EXPECT_TRUE(Game(phone, server, Online, keepsOwn).dialogs.choose);
        server.ForgetFaults();
        Game(phone, server, Offline).Play();
        if (goesOn) playOnTablet();
        Game later(phone, server);
        EXPECT_EQ(later.dialogs.choose != nullptr, goesOn);
        EXPECT_EQ(later.Keys(), keys);
    }
}

TEST_F(OnlineTest, WhoHasSignedInWhileAnswersFailedIsntAskedAboutTheirOwnGame) {
    const Device phone{"phone", "newcomer"};
    server.Plan(devserver::ReadFault("authorize=error:1,always"));
    {
        Game game(phone, server);
        game.run.player.Settings().SetChangedHands(true);
        game.Play();
        // The network goes only when nothing is left to send, so the ten keys after that are the
        // ones the server lacks.
        EXPECT_TRUE(Game::RunUntil([&] { return !game.run.player.Settings().IsDirty(); }));
        game.online.Force(false);
        game.Play();
    }
    server.ForgetFaults();
    Game later(phone, server);
    EXPECT_FALSE(later.dialogs.choose);
    EXPECT_EQ(later.Keys(), 20);
}

TEST_F(OnlineTest, AClockThatWasSetBackDuringPlayAsksNobody) {
    constexpr bool Offline = false;
    const Device phone{"phone"};
    {
        Game game(phone, server);
        game.Play();
        // The next change bears a time an hour before the one already sent, and still it belongs
        // to the newer game.
        engine::Clock::Instance().Pass(-3600);
        game.online.Force(Offline);
        game.Play();
    }
    Game later(phone, server);
    EXPECT_FALSE(later.dialogs.choose);
    EXPECT_EQ(later.Keys(), 20);
}

// Requests that have timed out arrive late. Whoever copies a game's folder copies its name, too.
TEST_F(OnlineTest, AnOpenGameReplacesWhatItsDeviceHasSentAndNothingOfACopy) {
    const auto play = [&](Game& game) {  // to what the server has then
        engine::Clock::Instance().Pass(60);
        game.Play();
        return FromJson<PlayerData>(Known(game.run.player.PlayerId()).syncData.Write());
    };
    const auto replay = [&](const PlayerData& sent, Game& game) {
        // Puts an earlier copy on the server, as a late request would, and plays on. Ten keys more
        // than before mean that the open game has replaced that copy; the copy's own number means
        // that it was left alone.
        server.Change([&](devserver::World& world) { world.players.back().syncData = Json::Parse(ToJson(sent)); });
        return play(game).moneyData.currencyCounts[0].count;
    };
    for (const bool closesAtOnce : {false, true}) {
        SCOPED_TRACE(closesAtOnce);
        Forget();
        Device phone{"phone"};
        PlayerData ofEarlierRun;
        {
            Game game(phone, server);
            ofEarlierRun = play(game);
            play(game);
        }
        {
            Game game(phone, server);
            const PlayerData ofThisRun = play(game);
            PlayerData copy = play(game);
            EXPECT_EQ(replay(ofEarlierRun, game), 50);
            EXPECT_EQ(replay(ofThisRun, game), 60);
            // Each play passes 60 seconds, so 120 have gone since this copy was taken and the next
            // change comes at 180; 150 lies between.
            copy.stamp += 150;  // before this one's next change
            copy.moneyData.currencyCounts[0].count = 400;
            // Offline the play never meets the foreign copy, and the next run has to notice it;
            // online the open game meets it itself and must leave its 400 keys in place.
            if (closesAtOnce) game.online.Force(false);
            EXPECT_EQ(replay(copy, game), 400);
            // The game may have another hash by now. The next run has to start with it, as Game
            // sets the hash from the device's name.
            phone.name = game.run.player.Settings().Hash();
        }
        EXPECT_TRUE(Game(phone, server).dialogs.choose);
    }
}

// Where the disk has room for the short settings, but not for the document, an older one stays there.
struct FullDisk {
    // Reads the document now and puts it back at the end. It has to be declared before the Game
    // whose saving it undoes, because that one must close first.
    explicit FullDisk(const Device& device)
        : folder(device.folder.path), document(engine::Settings(folder).Get(Player::PLAYER_DATA_FIELD)) {}
    ~FullDisk() { engine::Settings(folder).Set(Player::PLAYER_DATA_FIELD, document); }
    // Has to stay above document, which is read through it.
    const engine::Folder folder;
    const std::string document;
};

TEST_F(OnlineTest, WhatFoundNoRoomComesFromTheServer) {
    constexpr bool Online = true, Offline = false, ServersGame = false;
    Device phone{"phone"}, tablet{"tablet"};
    Game(tablet, server).Play();
    server.Change([&](devserver::World& world) { phone.player = world.players.back().platformId; });
    {
        Game later(phone, server, Offline);
        engine::Clock::Instance().Pass(60);
        later.Play();
        later.Play();
    }
    {
        const FullDisk disk(phone);
        // The phone has 30 keys of its own and gives them up for the server's 10; then disk puts
        // the document with the 30 back.
        EXPECT_EQ(Game(phone, server, Online, ServersGame).Keys(), 10);
    }
    EXPECT_EQ(Game(phone, server).Keys(), 10) << "and not the game that was left behind";
}

TEST_F(OnlineTest, WhatFoundNoRoomIsNewerAlsoWithinASecond) {
    for (const bool isStillFull : {false, true}) {
        Forget();
        const Device phone{"phone"};
        const auto place = phone.folder.path / "settings", away = phone.folder.path / "away";
        {
            Game game(phone, server);
            game.Play();
            // Without its folder the second play can't be stored there, and only the server gets
            // the 20 keys. No time is passed between the two plays, so whole seconds may not tell
            // them apart.
            std::filesystem::rename(place, away);
            EXPECT_EQ(game.Play(), 20);
        }
        std::filesystem::rename(away, place);
        std::error_code isThere;
        // An error goes into isThere, so a name already in use doesn't end the test.
        for (int i = 0; isStillFull && i < 99; ++i)  // in the way of the document
            std::filesystem::create_directory(place / fmt::format("PlayerData.txt.{}.latest", i), isThere);
        EXPECT_EQ(Game(phone, server).Keys(), 20) << isStillFull;
    }
}

TEST_F(OnlineTest, NobodyIsAskedWhereTheServerHasTheSameGame) {
    constexpr bool Offline = false;
    const Device phone{"phone"};
    Game(phone, server).Play();
    {
        Game later(phone, server, Offline);
        engine::Clock::Instance().Pass(60);
        later.Play();
    }
    {
        const FullDisk disk(phone);
        // Sends the 20 keys at its start. The ten after that are neither sent nor kept, and disk
        // brings back the 20 that the server has as well.
        Game sent(phone, server);
        sent.online.Force(Offline);
        sent.Play();
    }
    EXPECT_FALSE(Game(phone, server).dialogs.choose);
}

TEST_F(OnlineTest, NobodyIsAskedWhoseDiskHadNoRoomToNoteWhatTheServerGot) {
    const Device phone{"phone"};
    const auto playAlone = [](Game& game, int seconds) {
        engine::Clock::Instance().Pass(seconds);
        // Before playing, so that the server hears nothing of these keys.
        game.online.Force(false);
        game.Play();
    };
    {
        Game game(phone, server);
        game.Play();
        playAlone(game, 60);
    }
    {
        const FullDisk disk(phone);
        // Its start sends the 20 keys, but the document that would note this is put back to its
        // earlier state.
        const Game sends(phone, server);
    }
    {
        Game later(phone, server, false);
        // Goes on from 20 to 30. The server's 20 come from this very game, so there is nothing to
        // choose.
        playAlone(later, 120);
    }
    Game last(phone, server);
    EXPECT_FALSE(last.dialogs.choose);
    EXPECT_EQ(last.Keys(), 30);
}

}  // namespace
