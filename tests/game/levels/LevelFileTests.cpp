/*
 * Checks how a level's file name leads to its importer: from the files shipped with the game, a
 * copy on the device or the network. The first fixture drives the download queue alone; the second
 * builds on it and adds the controller that picks the source. Both run the hub until callbacks
 * have left their text, and network.Asked() shows what was really requested. Smaller tests cover
 * the list of shipped levels, the levels for the start and the book of finished downloads.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "LogLines.h"
#include "Network.h"
#include "Places.h"
#include "TempFolder.h"
#include "base/File.h"
#include "core/Hub.h"
#include "engine/device/ShippedFiles.h"
#include "game/levels/LevelImporterController.h"
#include "game/levels/LevelsDownloadDispatcher.h"
#include "game/library/TestLibrary.h"
#include "match3/core/LevelImporter.h"

namespace {

using namespace game::levels;
using game::library::LevelLibItem;
using game::library::Row;
using testing::ElementsAre;

struct LevelFiles : testing::Test {
    static Row<LevelLibItem> Level(const std::string& file, int typeLevel = 0) {
        LevelLibItem item{.file = file, .typeLevel = {static_cast<game::shared::LevelType>(typeLevel)}};
        item.id = 17;
        return std::make_shared<LevelLibItem>(item);
    }
    void Ask(const std::string& file) {
        downloads.AddRequest({.uri = network.Url(file),
                              .libItem = Level(file),
                              .onDone = [=, this](auto& text) { heard.push_back(file + ": " + text); },
                              .onError = [=, this](auto& error) { heard.push_back(file + " failed: " + error); }});
    }
    // The limit of 20 seconds turns a lost answer into a failed test instead of an endless wait.
    void RunUntil(const std::function<bool()>& happened) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!happened() && std::chrono::steady_clock::now() < end) {
            hub.Run(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(happened());
    }
    // Puts a copy where an earlier download would have left it. The one folder created is that of
    // level/17, so file has to lie there.
    void Keep(const std::string& file, const std::string& text) {
        user.CreateFolder("Levels/level/17");
        user.Replace("Levels/" + file, text);
    }

    TempFolder own, shipped;
    engine::UserFolder user{own.path};
    engine::ShippedFiles shippedFiles{shipped.path};
    LogLines log;
    Hub hub;
    Network network;
    engine::Http http;
    // The manager reads this through its lambda, so a test can change it midway. While it is false
    // requests wait, even for files that are already kept.
    bool isCacheReady = true;
    WebLevelLoadingManager downloads{[this] { return isCacheReady; }};
    std::vector<std::string> heard;
};

TEST_F(LevelFiles, AreDownloadedInTurnAndOnlyOnce) {
    network.files = {{"level/17/a", "A"}, {"level/17/c", "C"}, {"level/17/empty", ""}};
    Keep("level/17/b", "B");
    Ask("level/17/b");
    EXPECT_THAT(heard, ElementsAre("level/17/b: B")) << "inside the call";
    heard.clear();
    isCacheReady = false;
    Ask("level/17/a");
    // With the request above six are queued, level/17/a being first and last. The last is served
    // from the copy the first one left and b from the one kept earlier, so four files are asked of
    // the network.
    for (const char* file : {"level/17/b", "level/17/none", "level/17/empty", "level/17/c", "level/17/a"}) Ask(file);
    hub.Run(5);
    EXPECT_TRUE(heard.empty());
    isCacheReady = true;
    RunUntil([&] { return heard.size() == 6; });
    EXPECT_THAT(heard, ElementsAre("level/17/a: A", "level/17/b: B", "level/17/none failed: HTTP status 404",
                                   "level/17/empty failed: level is null", "level/17/c: C", "level/17/a: A"));
    EXPECT_THAT(network.Asked(), ElementsAre("level/17/a", "level/17/none", "level/17/empty", "level/17/c"));
    EXPECT_EQ(log.Last(), "E: null web level loaded: uri=" + network.Url("level/17/empty") + ", level id: 17");
}

TEST_F(LevelFiles, AreKeptInFoldersOfTheirKind) {
    // The last name has a folder too many: its text is delivered but not kept. It has to stay
    // last, as the log is checked for its message after the loop.
    for (std::string file : {"level/17/abc", "level/abc", "eventLevel/3/abc", "control/abc", "level/a/b/c"}) {
        network.files[file] = "text";
        heard.clear();
        Ask(file);
        RunUntil([&] { return heard.size() == 1; });
        EXPECT_EQ(heard[0], file + ": text");
        EXPECT_EQ(downloads.HasLevel(file), file != "level/a/b/c");
    }
    EXPECT_EQ(log.Last(), "E: Something goes wrong with saving level from web");
}

TEST_F(LevelFiles, WaitWhileDownloadsArePaused) {
    network.files = {{"level/1", "one"}, {"level/2", "two"}};
    network.isHeld = true;
    int starts = 0, reports = 0;
    downloads.AddRequest({.uri = network.Url("level/1"),
                          .libItem = Level("level/1"),
                          .onStart = [&](auto&) { ++starts; },
                          .onDone = [&](auto& text) { heard.push_back(text); },
                          .onProgressChange = [&](float) { ++reports; }});
    Ask("level/2");
    RunUntil([&] { return network.Asked().size() == 1; });
    EXPECT_GT(reports, 0);
    downloads.Pause();
    network.isHeld = false;
    // Set back to 0 so that only calls after the pause count. The network would answer now, yet
    // neither progress nor a new request may come.
    reports = 0;
    hub.Run(5);
    EXPECT_EQ(reports, 0);
    EXPECT_EQ(network.Asked().size(), 1u);
    downloads.Start();
    RunUntil([&] { return heard.size() == 2; });
    EXPECT_THAT(heard, ElementsAre("one", "level/2: two"));
    // The pause gave up the first try, so level/1 starts a second time.
    EXPECT_EQ(starts, 2);
}

TEST_F(LevelFiles, ComeAlthoughAnotherCallbackThrows) {
    network.files = {{"level/1", "one"}, {"level/2", "two"}};
    // Neither exception may stop the queue. These two requests write nothing into heard, so its
    // one entry has to be level/2.
    for (int i = 0; i < 2; ++i)  // downloaded, then kept
        downloads.AddRequest({.uri = network.Url("level/1"), .libItem = Level("level/1"), .onDone = [](auto&) {
                                  throw std::runtime_error("no level");
                              }});
    Ask("level/2");
    RunUntil([&] { return heard.size() == 1; });
}

struct Importers : LevelFiles {
    // Shipped files lie in one flat folder, so level/1/a is shipped as level_1_a.
    void Ship(const std::string& name, const std::string& text) { std::ofstream(shipped.path / name) << text; }
    void Start() {
        bool isDone = false;
        controller.CreateInitProcess([&] { isDone = true; });
        RunUntil([&] { return isDone; });
    }
    // What comes of it: the importer's file name or the error.
    std::string Load(const Row<LevelLibItem>& level) {
        std::string result;
        loader = controller.GetLevelImporter(level, [&](auto importer) {
            // The loader is destroyed inside its own callback; the importer and the captured
            // result must still be usable on the next line.
            loader.reset();
            result = importer->GetFileName();
        });
        // loader is assigned when the call returns. A callback inside the call would reset it too
        // early, and the finished loader would be stored after that.
        EXPECT_EQ(result, "") << "nobody has the loader yet";
        loader->OnError([&](auto& error) { result = error; });
        RunUntil([&] { return !result.empty(); });
        return result;
    }

    const std::string plain = ReadFile(SourceDir() + "/tests/match3/levels/plain.json");
    std::unique_ptr<BaseLevelImporterLoader> loader;
    LevelImporterController controller{downloads, [this](auto& file) { return network.Url(file); }};
};

TEST_F(Importers, ComeFromTheGameTheDeviceOrTheNetwork) {
    Ship("LevelsCacheInfo.txt",
         R"({"_levels":[{"level":1,"fileName":"level/1/a"},{"level":2,"fileName":"level/2/b"}]})");
    Ship("level_1_a", plain);
    // The network has level/1/a too, so an empty Asked() shows that the shipped file was taken.
    // The listed level/2/b has no shipped file and fails without turning to the network.
    network.files["level/1/c"] = network.files["level/1/a"] = plain;
    EXPECT_FALSE(controller.HasLevel(*Level("level/1/a")));
    Start();
    EXPECT_TRUE(controller.HasLevel(*Level("level/1/a")));
    EXPECT_FALSE(controller.HasLevel(*Level("level/1/c")));
    EXPECT_EQ(Load(Level("level/1/a")), "level/1/a");
    EXPECT_EQ(Load(Level("level/2/b")), "Local level loading error");
    EXPECT_TRUE(network.Asked().empty());

    EXPECT_EQ(Load(Level("level/1/c")), "level/1/c");
    EXPECT_TRUE(controller.HasLevel(*Level("level/1/c")));
    EXPECT_EQ(Load(Level("level/1/c")), "level/1/c");
    // Type 1 is not the usual one, so the shipped list does not count and the file is downloaded.
    EXPECT_EQ(Load(Level("level/1/a", 1)), "level/1/a") << "shipped as a usual level only";
    EXPECT_THAT(network.Asked(), ElementsAre("level/1/c", "level/1/a"));
    EXPECT_EQ(controller.GetLevelImporter(nullptr, {}), nullptr);
    // Spaces at the end leave the JSON valid, so the 1,048,576 of them can be refused for their
    // size alone.
    network.files["level/1/d"] = plain + std::string(1 << 20, ' ');
    EXPECT_NE(Load(Level("level/1/d")), "level/1/d") << "no level is that large";
}

TEST_F(Importers, ComeFromAnyAddress) {
    network.files = {{"good", plain}, {"page", "<html>"}};
    std::vector<std::unique_ptr<engine::HttpCall>> calls;
    for (const char* file : {"good", "page", "none"})
        calls.push_back(
            controller.CreateImporterFromFileAsync(network.Url(file), [=, this](auto importer, auto& error) {
                heard.push_back((importer ? importer->GetFileName() : file) + (" " + error));
            }));
    RunUntil([&] { return heard.size() == 3; });
    // The calls do not wait for each other and may end in any order.
    std::ranges::sort(heard);
    EXPECT_THAT(heard, ElementsAre(network.Url("good") + " ", "none error: HTTP status 404",
                                   testing::StartsWith("page error: M3 ")));
}

TEST(LevelsCacheInfo, KeepsUsualAndEventLevelsApart) {
    using game::shared::LevelType;
    const auto list = FromJson<game::shared::LevelsCacheInfo>(R"({"_levels":[{"level":2,"fileName":"level/2"}]})");
    EXPECT_TRUE(list.HasLevelInfo(2, LevelType::Usual) && list.HasInfo("level/2", LevelType::Usual));
    EXPECT_FALSE(list.HasLevelInfo(2, LevelType::Event) || list.HasInfo("level/2", LevelType::Event));
}

TEST_F(Importers, NeverLeaveTheirFolder) {
    // This lies beside the Levels folder, where ../secret and level/../../secret would both lead
    // if the names were simply joined to it.
    user.Replace("secret", plain);
    for (std::string file : {"../secret", "/etc/passwd", "level/../../secret", "level//a", ""}) {
        EXPECT_FALSE(controller.HasLevel(*Level(file)));
        EXPECT_EQ(Load(Level(file)), "refused file name") << file;
    }
    EXPECT_TRUE(network.Asked().empty());
}

TEST_F(Importers, TellOnceHowItWent) {
    network.files["level/1"] = plain;
    for (std::string file : {"level/1", "level/2"}) {
        loader = controller.GetLevelImporter(Level(file), {});
        auto hear = [&](const char* what) {
            return [&, what](const std::string& text) { heard.push_back(what + (text == plain ? "" : " " + text)); };
        };
        loader->OnDone(hear("first")).OnDone(hear("second")).OnError(hear("error"));
        RunUntil([&] { return loader->IsCompleted(); });
        // Listeners added after the end are called at once with the stored outcome. One of the two
        // speaks each time: level/1 has no error and level/2 no text.
        loader->OnDone(hear("late")).OnError(hear("late error"));
    }
    EXPECT_THAT(heard, ElementsAre("first", "second", "late", "error HTTP status 404", "late error HTTP status 404"));
}

TEST_F(Importers, DownloadAgainWhatIsNoLevel) {
    // The page comes without an HTTP error but is no level. It must not be served from the device
    // next time, so the second load has to ask the network again.
    network.files["level/17/a"] = "<html>Log in to this network</html>";
    EXPECT_NE(Load(Level("level/17/a")), "level/17/a");
    network.files["level/17/a"] = plain;
    EXPECT_EQ(Load(Level("level/17/a")), "level/17/a");
}

TEST_F(Importers, ForTheStartAreThoseOfThePlayersZone) {
    TestPlayer player(6);
    // Zone 2 lists the level with pointId 6, the number given to the player. Its order is kept, 7
    // is skipped as the level table has no such id, the second 106 is dropped, and 104 belongs to
    // zone 1: 106, 105, 1005 remain.
    const auto document = TestDocument(R"({"control":{"client":{"lastLevel":5}},
        "zone":[{"id":1,"levels":[104]},{"id":2,"levels":[106,105,7,106,1005]}],
        "level":[{"id":104,"pointId":4},{"id":105,"pointId":5},{"id":106,"pointId":6},{"id":1005,"pointId":1005}]})");
    std::vector<int> ids;
    for (auto& level : LevelImporterController::GetLevelsForStart(document)) ids.push_back(level->id);
    EXPECT_THAT(ids, ElementsAre(106, 105, 1005));
    EXPECT_TRUE(LevelImporterController::GetLevelsForStart(TestDocument()).empty());
}

TEST(LevelsDownloadDispatcher, TellsOnceAllLevelsHaveEnded) {
    LevelsDownloadDispatcher book;
    LevelLibItem first, second;
    second.id = 2;
    std::string heard;
    const auto complete = book.OnComplete.Add([&](bool hasErrors) { heard += hasErrors ? "some " : "all "; });
    // Levels are added through Instance() but ended through book, so creating book must have made
    // it the instance.
    for (auto* level : {&first, &second}) LevelsDownloadDispatcher::Instance()->AddLevel(*level);
    // second is still open, so the failure is remembered and told when that one ends.
    book.SetError(first);
    EXPECT_EQ(heard, "");
    book.SetDownloaded(second);
    EXPECT_EQ(heard, "some ");
}

}  // namespace
