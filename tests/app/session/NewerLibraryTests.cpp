/*
 * Starts the game on a device that has the app's own library while the server offers a newer one,
 * and checks which of the two it ends up with. NewerContent builds the server's side from the
 * built content, and SetUp makes a first offline start so that each test begins with the old
 * tables and all their levels won. The tests then end runs, spoil downloads or remove files
 * between starts on the same device folder. Mostly the proof is HasNewer, often after another
 * offline start, which can use only what was stored.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <regex>

#include "Places.h"
#include "TempFolder.h"
#include "app/session/Visit.h"
#include "base/File.h"
#include "engine/device/Gzip.h"
#include "engine/device/Settings.h"
#include "game/assets/BundlesCacheInfo.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/GameLibraryController.h"
#include "game/library/LibrariesData.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "online/OnlineGame.h"
#include "server/Faults.h"
#include "server/World.h"

namespace {

namespace fs = std::filesystem;
using engine::Archive;

// What a server has whose game has gone on: tables with one more level, its file, another bundle of the interface, and
// a place that isn't brought before somebody goes there.
struct NewerContent {
    static constexpr const char *LevelFile = "level/next/new", *Bundle = "ui/main_ui", *Tables = "library/en-new.json";

    NewerContent() {
        // Links instead of copies: the folder is filled quickly, and only the files that Write
        // replaces differ from the built content.
        for (auto& file : fs::directory_iterator(BuildDir() + "/content"))
            fs::create_symlink(file.path(), folder.path / file.path().filename());
        auto tables = FromJson<game::library::LibrariesData>(engine::Gunzip(ReadFile(folder.path / "Library_en.bin")));
        // A reference into the tables, so what is set here ends up in the written library. It
        // stays valid because no bundle is added later.
        auto& bundle = *std::ranges::find(tables.bundle, Bundle, &game::shared::BundleLibItem::title);
        const std::string before = bundle.file.binary, name = game::assets::GetLocalBundleName(before);
        const Archive archive(ReadFile(folder.path / name));
        auto entries = archive.Entries();
        // The extra entry does nothing in the game. HasNewer looks for it to tell the new bundle
        // from the old one.
        entries.push_back({engine::AssetKind::Template, "Newer", "<object/>"});
        const std::string bytes = Archive::Write(entries);
        // Checksum, name and size all come from the new bytes, since the tables have to agree with
        // what is downloaded.
        bundle.file.crc = fmt::format("{:08x}", Archive::Checksum(bytes));
        bundle.file.binary = fmt::format("{}-{}.bin", Bundle, bundle.file.crc);
        bundle.file.size = static_cast<uint32_t>(bytes.size());
        // The bytes lie under the old bundle's file name. The cache list written below has the new
        // name where the old one stood.
        Write(name, bytes);
        auto& lastZone = *std::ranges::max_element(tables.zone, {}, &game::library::ZoneLibItem::order);
        // The next to last place, so that the player can stand in the last one and go back to it.
        placeOrder = lastZone.order - 1;
        placeFile = fmt::format("map/{}-new.bin", placeOrder);
        auto& place =
            *std::ranges::find(tables.bundle, fmt::format("map/{}", placeOrder), &game::shared::BundleLibItem::title);
        // Sets the new name and keeps the old one for the replacement below. The place's bytes
        // stay as they were; only the name is new to the device.
        const std::string placeBefore = std::exchange(place.file.binary, placeFile);
        // Counts no place as part of the app, so that the renamed one has to be fetched.
        tables.control.client.zonesInBuild = 0;
        Write("BundlesCacheInfo.txt",
              text::Replace(text::Replace(ReadFile(folder.path / "BundlesCacheInfo.txt"), before, bundle.file.binary),
                            placeBefore, place.file.binary));

        // A copy and not a reference, because it is added to the same list further down, which may
        // move its items.
        auto level = *std::ranges::find(tables.level, 1, &game::library::LevelLibItem::id);
        // Level files lie flat in the folder with their slashes turned into underscores:
        // "level/next/new" is the file "level_next_new".
        const std::string text = ReadFile(folder.path / text::Replace(level.file, "/", "_"));
        // Raises the last level in the tables and gives the same number to id, point and newLevel:
        // where 40 was the last, all are 41.
        level.id = level.pointId = newLevel = ++tables.control.client.lastLevel;
        level.file = LevelFile;
        Write(text::Replace(level.file, "/", "_"), text);
        tables.level.push_back(level);
        lastZone.levels.push_back(newLevel);
        // Written only after all changes, since the tables are turned into text here.
        Write("Library_en.bin", engine::Gzip(ToJson(tables)));
        Write("LibraryList.txt",
              fmt::format(R"({{"response":{{"files":[{{"locale":"en","fileName":"{}"}}]}}}})", Tables));
    }
    void Write(const std::string& name, const std::string& bytes) const {
        // Removes the link first. Writing through it would change the built content for all other
        // tests.
        fs::remove(folder.path / name);
        std::ofstream(folder.path / name, std::ios::binary) << bytes;
    }
    TempFolder folder;
    int newLevel = 0, placeOrder = 0;
    std::string placeFile;
};

// Somebody who has won all levels of the game that came with the app.
struct NewerLibrary : testing::Test {
    struct Run : HiddenGame {
        // Without a server address the game is offline. An unset libver differs from an empty one,
        // as the empty one ends a wish made earlier.
        explicit Run(const NewerLibrary& test, bool isOnline = true, std::optional<std::string> libver = {})
            : HiddenGame(test.device.path, isOnline ? ServerAddress(test.server) : ServerAddress(),
                         {.width = 270, .height = 480, .libver = std::move(libver)}) {}
        void Answer(const char* answer) {
            hand.Wait(1);
            hand.Tap(std::string("ConfirmWindow/") + answer);
            hand.Wait(1);
        }
        // Answers what the start asks on its way; says how often that was.
        int WaitForMap(const char* answer) {
            int questions = 0;
            // The condition itself plays on when it answers, as Answer waits and taps. A window
            // that comes back counts again.
            stage.RunUntil([&] {
                if (engine::Hand::Find("ConfirmWindow")) {
                    Answer(answer);
                    ++questions;
                }
                return game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed();
            });
            return questions;
        }
        static bool HasNewer() {
            const bool hasTables =
                game::library::GameLibraryController::Instance()->CurrentUrl() == NewerContent::Tables;
            // Tables and interface have to be of the same library, whichever it is, so each call
            // checks this along with its answer.
            EXPECT_EQ(game::assets::GameAssetsController::Instance()->MainUi()->Contains("Newer"), hasTables);
            return hasTables;
        }
    };

    void SetUp() override {
        // Offline, so that the first start can only take the library of the app.
        Run before(*this, false);
        before.WaitForMap("");
        // The new level is one beyond the old last one, so this is a player who has won all there
        // was.
        game::player::Player::Instance()->SetLevel(content.newLevel - 1, 3);
        before.hand.Wait();
    }

    NewerContent content;
    TempFolder device, accounts;
    // The last member, so it ends before the folders from which it serves.
    devserver::Server server{{.content = content.folder.path, .accounts = accounts.path}};
};

TEST_F(NewerLibrary, ComesWithProgressAndItsLevelCanBePlayed) {
    std::set<std::string> seen;
    {
        Run run(*this);
        // Reads the bar on each step. The set keeps different texts only, so three of them mean
        // that the bar has moved.
        run.stage.RunUntil([&] {
            if (engine::Hand::Find("WelcomeScreen/Bar")) seen.insert(run.hand.Read("WelcomeScreen/Bar"));
            return run.game.IsPlaying();
        });
        EXPECT_TRUE(run.HasNewer());
        // The new level's index is past the end of the old tables, so at() fails loudly if those
        // are in use.
        game::match3scene::ILevelGame::Instance()->TryStartLevel(
            {.level = game::library::LevelLibrary::Instance()->LevelsByOrder().at(content.newLevel)});
        run.stage.RunUntil([] {
            auto* level = game::match3scene::Match3Scene::Instance();
            return level && level->LevelRoundIsLoaded();
        });
    }
    EXPECT_GE(seen.size(), 3u) << testing::PrintToString(seen);
    Run offline(*this, false);
    offline.WaitForMap("");
    EXPECT_TRUE(offline.HasNewer()) << "it has stayed";
}

// Who doesn't want to wait for a place stays where they are, and finds the way back to the download.
TEST_F(NewerLibrary, BringsPlacesWhenThePlayerGoesThere) {
    using game::map::MapScene;
    Run run(*this);
    run.WaitForMap("");
    PutGiftsAside();
    auto tap = [&run](const std::string& name) {
        run.hand.WaitUntil([&] { return engine::Hand::Find(name) != nullptr; }, 30);
        run.hand.Wait(1);
        run.hand.Tap(name);
        run.hand.Wait(1);
    };
    // Five seconds of delay leave time to pause the download and close its window.
    server.Plan(devserver::ReadFault(content.placeFile + "=late:5"));
    MapScene::Instance()->PrevMap(MapScene::EChangeZoneType::Manual);
    tap("BundlesDownloadWindow/Download");  // pauses it
    tap("BundlesDownloadWindow/Close");
    EXPECT_FALSE(engine::Hand::Find("BundlesDownloadWindow"));
    // The player is still in the last place, one after the wanted one.
    EXPECT_EQ(MapScene::Instance()->CurrentZone().order, content.placeOrder + 1);

    tap("BundleUpdatePanelVertical/Button");
    // The same button that paused the download takes it up again.
    tap("BundlesDownloadWindow/Download");
    tap("BundlesDownloadWindow/Play");
    EXPECT_FALSE(engine::Hand::Find("BundleUpdatePanelVertical"));
    // The second journey needs no window, as the place has been brought.
    MapScene::Instance()->PrevMap(MapScene::EChangeZoneType::Manual);
    run.hand.WaitUntil([this] { return MapScene::Instance()->CurrentZone().order == content.placeOrder; }, 30);
    run.WaitForMap("");
}

TEST_F(NewerLibrary, KeepsNobodyOutWhosePlaceDoesntCome) {
    {
        Run run(*this);
        run.WaitForMap("");
        // The middle of the place: for place 3 it is 25, so the next start wants to open right
        // there.
        game::player::Player::Instance()->SetLevel(10 * content.placeOrder - 5, 3);
        run.hand.Wait();
    }
    server.Plan(devserver::ReadFault(content.placeFile + "=cut,always"));
    Run run(*this);
    run.stage.RunUntil([&] {
        // Either window may come, and more than once, so both are looked for on each step.
        for (const char* answer : {"BundlesDownloadWindow/Close", "InternetAlertWindow/Ok"}) {
            if (!engine::Hand::Find(answer)) continue;
            run.hand.Wait(1);
            run.hand.Tap(answer);
            run.hand.Wait(1);
        }
        return run.game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed();
    });
    EXPECT_NE(game::map::MapScene::Instance()->CurrentZone().order, content.placeOrder);
}

// The map shows another part while its last level before that place is won.
TEST_F(NewerLibrary, TellsHowFarThePlaceIsThatAWinHasOpened) {
    using game::map::IMapGame;
    Run run(*this);
    run.WaitForMap("");
    PutGiftsAside();
    // The last level of the place before: for place 3 it is 20. With 19 won, winning it opens the
    // place that still has to be fetched.
    const int before = 10 * (content.placeOrder - 1);
    game::player::Player::Instance()->SetLevel(before - 1, 3);
    server.Plan(devserver::ReadFault(content.placeFile + "=late:5"));
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder().at(before)});
    run.WinLevel();
    const auto tap = [&run](const char* name) {
        run.hand.WaitUntil([&] { return engine::Hand::Find(name) || IMapGame::Instance()->IsMapBeingPlayed(); }, 60);
        run.hand.Wait(1);
        run.hand.Tap(name);
    };
    tap("LevelCompleteWindow/Close");
    tap("ZoneRewardOverlay/Take");
    // Only after the download can this be tapped, so the delay above has passed by then.
    tap("BundlesDownloadWindow/Play");
    run.WaitForMap("");
    EXPECT_EQ(game::map::MapScene::Instance()->CurrentZone().order, content.placeOrder);
}

TEST_F(NewerLibrary, GivesWayToTheOldOneWhereItsContentIsLost) {
    // The Run is gone at the end of this statement, so the folder is removed with no game using
    // it.
    Run(*this).WaitForMap("");
    fs::remove_all(device.path / "Bundles");
    Run offline(*this, false);
    offline.WaitForMap("");
    EXPECT_FALSE(offline.HasNewer());
}

// What ends before anything can be played may have ended by the new tables.
TEST_F(NewerLibrary, GivesWayToTheOldOneAfterAStartThatHasFailed) {
    // Ends the run as soon as the new tables are in use and before the map is reached, which the
    // next start has to take for a failure. The controller may not exist during the first steps.
    const auto fail = [this] {
        Run run(*this);
        run.stage.RunUntil([] {
            auto* libraries = game::library::GameLibraryController::Instance();
            return libraries && libraries->CurrentUrl() == NewerContent::Tables;
        });
    };
    const auto succeed = [this](bool isOnline) {
        Run run(*this, isOnline);
        run.WaitForMap("");
        return run.HasNewer();
    };
    fail();
    // Offline there is nothing but the stored state, and that has to lead back to the old library.
    EXPECT_FALSE(succeed(false));
    fail();
    EXPECT_FALSE(succeed(true)) << "it has been tried twice";
    {
        // The braces end the settings before the next start reads the file.
        engine::Settings settings{engine::Folder(device.path)};
        // Only the time of the last failure changes, to one long past. The rest of the entry stays
        // as the game wrote it.
        settings.Set("libraryTrial", std::regex_replace(settings.Get("libraryTrial"), std::regex(R"("lastLost":\d+)"),
                                                        R"("lastLost":5)"));
    }
    EXPECT_TRUE(succeed(true)) << "days have passed";
}

// Who signs in on the first screen has the game made anew before anything could be played.
TEST_F(NewerLibrary, StaysIfTheGameIsMadeAnewBeforeTheMap) {
    // Made directly, as Run offers no stop at the first screen and no answer for the sign-in.
    HiddenGame phone(device.path, server,
                     {.width = 270, .height = 480, .first = {.playsAtOnce = false}, .answers = {.network = "ada"}});
    phone.hand.WaitUntil([] { return engine::Hand::Find("FBLoginBtn"); }, 30);
    ASSERT_TRUE(Run::HasNewer());
    // From here on the tables can't be fetched again, so the game made anew has to use those it
    // has stored.
    server.Plan(devserver::ReadFault(std::string(NewerContent::Tables) + "=missing,always"));  // it is there
    phone.hand.Tap("FBLoginBtn");
    // Waits for the old game to stop first, else ReachMap could begin with the one that is about
    // to go.
    phone.stage.RunUntil([&] { return !phone.game.IsPlaying(); });
    phone.ReachMap();
    EXPECT_TRUE(Run::HasNewer());
}

TEST_F(NewerLibrary, GivesWayToTheLastThatCouldBePlayedWith) {
    const auto waitFor = [](Run& run, const std::string& tables) {
        run.stage.RunUntil([&] {
            auto* libraries = game::library::GameLibraryController::Instance();
            return libraries && libraries->CurrentUrl() == tables;
        });
    };
    {
        Run run(*this);
        // Stops short of the map here and again after the reload. Neither library has been played
        // with, so the offline start has to pass over both.
        waitFor(run, NewerContent::Tables);
        content.Write("LibraryList.txt",
                      R"({"response":{"files":[{"locale":"en","fileName":"library/en-newest.json"}]}})");
        run.game.TryReloadGame({});
        waitFor(run, "library/en-newest.json");
    }
    Run offline(*this, false);
    offline.WaitForMap("");
    EXPECT_FALSE(offline.HasNewer());
}

// Folders in the places of files can be neither read nor removed.
TEST_F(NewerLibrary, ComesWhereFilesAreDamaged) {
    for (const char* file : {"settings/error.log.txt", "settings/libraryTrial.txt", "Library/Library.txt"}) {
        fs::remove(device.path / file);
        // The inner folder makes each one non-empty, and a plain remove refuses that.
        fs::create_directories(device.path / file / "full");
    }
    Run run(*this);
    run.WaitForMap("");
    EXPECT_TRUE(run.HasNewer());
}

TEST_F(NewerLibrary, NeedsRoomForItsContent) {
    // A file where the folder should be keeps any bundle from being stored.
    std::ofstream(device.path / "Bundles") << "in the way";
    Run run(*this);
    // One question, and then the game goes on with what it had.
    EXPECT_EQ(run.WaitForMap("Confirm"), 1);
    EXPECT_FALSE(run.HasNewer());
}

TEST_F(NewerLibrary, AsksForItsOwnContentUntilThatIsThere) {
    // The newer library is played with once, so the next start has no reason to give it up and
    // asks for its files instead.
    Run(*this).WaitForMap("");
    fs::remove_all(device.path / "Levels");
    server.Plan(devserver::ReadFault(std::string(NewerContent::LevelFile) + "=http,always"));
    Run run(*this);
    for (const char* answer : {"Cancel", "Confirm"}) {  // tries again, asks for help
        run.stage.RunUntil([] { return engine::Hand::Find("ConfirmWindow") != nullptr; });
        run.Answer(answer);
    }
    server.ForgetFaults();
    // The server answers again, so one more try is enough.
    EXPECT_EQ(run.WaitForMap("Cancel"), 1);
    EXPECT_TRUE(run.HasNewer());
}

TEST_F(NewerLibrary, IsNotForAppsThatAreTooOld) {
    // The soft limit keeps the old library without a word, the other one asks once. The change
    // stays on the server, so in the second round both are set.
    for (const auto& [version, questions] : {std::pair(&devserver::World::softLibraryUpdateVersionV2, 0),
                                             std::pair(&devserver::World::libraryUpdateVersionV2, 1)}) {
        server.Change([version = version](devserver::World& world) { world.*version = "99.0.0"; });
        Run run(*this);
        EXPECT_EQ(run.WaitForMap("Confirm"), questions);
        EXPECT_FALSE(run.HasNewer());
    }
}

TEST_F(NewerLibrary, IsThatOfATestAsLongAsThePlayerTakesPart) {
    using game::player::Player;
    // Puts these tests on the server and starts again on the same device, so each call goes on
    // from the mode that the one before has left.
    auto modeAfterStart = [this](const char* tests, std::optional<std::string> wanted = {}) {
        server.Change([&](devserver::World& world) { FromJson(tests, world.abTesting); });
        Run run(*this, true, std::move(wanted));
        run.WaitForMap("");
        return Player::Instance()->GetCurrentLibraryMode();
    };
    const char* test = R"([{"id":5,"available":true,"library":[{"version":"autumn","url":"library/en-new.json"}]}])";
    EXPECT_EQ(modeAfterStart(test), Player::LibraryMode::Ab);
    EXPECT_EQ(modeAfterStart(test), Player::LibraryMode::Ab);
    EXPECT_EQ(modeAfterStart("[]"), Player::LibraryMode::Main);
    // A wished version goes before the test that is still offered.
    EXPECT_EQ(modeAfterStart(test, "try"), Player::LibraryMode::Hack);
    // The wish outlives the start that made it, and only the empty one below ends it.
    EXPECT_EQ(modeAfterStart("[]"), Player::LibraryMode::Hack);
    EXPECT_EQ(modeAfterStart("[]", ""), Player::LibraryMode::Main);
}

// Who is asked and doesn't want to wait plays on as before; who tries again gets all.
struct Trouble {
    // Comes after the "=" of a fault, and its part before a colon names the test.
    const char* how;
    int questions, questionsOnTheWay;  // for the tables, and for what they need
};
struct NewerLibraryFault : NewerLibrary, testing::WithParamInterface<Trouble> {
    void Spoil(std::initializer_list<const char*> files) {
        // Planned without "always", so a file that is asked for again can arrive whole.
        for (const char* file : files) server.Plan(devserver::ReadFault(std::string(file) + "=" + GetParam().how));
    }
};

TEST_P(NewerLibraryFault, LeavesNothingDamagedBehind) {
    const auto [how, questions, questionsOnTheWay] = GetParam();
    // Compared as a view, so that the text counts and not the pointer. Changed bytes are tried on
    // the bundle alone.
    const bool isOnlyLate = std::string_view(how).starts_with("late"), isSeenInTexts = how != std::string_view("bytes");
    Spoil({isSeenInTexts ? NewerContent::Tables : NewerContent::Bundle});
    {
        Run run(*this);
        EXPECT_EQ(run.WaitForMap("Confirm"), questions);
        EXPECT_EQ(run.HasNewer(), isOnlyLate);
    }
    // What is only late has come in the first run, so there is nothing left to repair.
    if (isOnlyLate) return;
    // The tables can be had now, so the fault moves on to what they need. With "cut", bundle and
    // level file each ask once, which makes two; with "bytes" only the bundle does.
    Spoil({NewerContent::Bundle});
    if (isSeenInTexts) Spoil({NewerContent::LevelFile});
    {
        Run run(*this);
        EXPECT_EQ(run.WaitForMap("Cancel"), questionsOnTheWay);
        EXPECT_TRUE(run.HasNewer());
    }
    Run offline(*this, false);
    // No question offline means that all the new library needs is stored and can be read.
    EXPECT_EQ(offline.WaitForMap(""), 0);
    EXPECT_TRUE(offline.HasNewer());
}

INSTANTIATE_TEST_SUITE_P(Each, NewerLibraryFault,
                         testing::Values(Trouble{"late:1", 0, 0}, Trouble{"missing", 1, 2}, Trouble{"cut", 1, 2},
                                         Trouble{"http", 1, 2}, Trouble{"text", 0, 2}, Trouble{"bytes", 1, 1}),
                         [](auto& info) {
                             const std::string how = info.param.how;
                             // Test names may hold only letters and digits, so "late:1" becomes
                             // "late". Without a colon find gives npos, and substr then keeps the
                             // whole word.
                             return how.substr(0, how.find(':'));
                         });

}  // namespace
