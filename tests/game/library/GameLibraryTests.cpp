/*
 * Checks which game library a start installs: the shipped one, the stored one or one that came
 * from the server. Each call of Start stands for a new launch: the controller is replaced while
 * the folders, settings and test device stay, so a launch finds what the one before it stored. Its
 * answer is one line with version, address and source.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "LogLines.h"
#include "TempFolder.h"
#include "engine/device/Gzip.h"
#include "engine/device/Settings.h"
#include "engine/device/ShippedFiles.h"
#include "game/library/GameLibraryController.h"
#include "game/library/TestLibrary.h"

namespace {

using namespace game::library;

// A device with a game that came with an English and a Russian library.
struct GameLibrary : testing::Test {
    GameLibrary() {
        Ship("LibraryList.txt", R"({"response":{"files":[{"locale":"ru","fileName":"library/ru.json"},
                                   {"locale":"en","fileName":"library/en.json"}],"localeDefault":"en"}})");
        // Each library has its locale as version, so the answer of Start shows which one was
        // taken.
        for (std::string locale : {"en", "ru"}) ShipDocument(locale, *TestDocument(R"({"version":")" + locale + "\"}"));
    }
    void Ship(const std::string& name, const std::string& content) {
        std::ofstream(shipped.path / name, std::ios::binary) << content;
    }
    void ShipDocument(const std::string& locale, const LibrariesData& document) {
        Ship("Library_" + locale + ".bin", engine::Gzip(ToJson(document)));
    }

    // What a start finds: the version that is installed, and where it comes from. The game itself is replaced.
    std::string Start(int appVersionCode = 1) {
        // Assigning alone would build the new controller while the old one still exists.
        controller.reset();
        controller = std::make_unique<GameLibraryController>(device, appVersionCode);
        bool isDone = false;
        controller->LoadDataFromLocal([&] { isDone = true; });
        // The callback tells of success; a failed start is recognised by its log message.
        while (!isDone) {
            engine::OnPollDevices()();
            if (log.Last().find("initialization failed") != std::string::npos) return "failed";
        }
        // The order has to follow the values of LibrarySource, which serve as the index.
        const char* sources[] = {"Undefined", "Server", "Cache", "Embed"};
        return GameLibraryController::GetCurrentVersionForShow() + " " + controller->CurrentUrl() + " " +
               sources[static_cast<int>(controller->CurrentSource())];
    }

    LogLines log;
    TempFolder shipped, own;
    engine::ShippedFiles shippedFiles{shipped.path};
    engine::UserFolder files{own.path};
    engine::Settings settings{files};
    TestDevice device;
    std::unique_ptr<GameLibraryController> controller;
};

TEST_F(GameLibrary, IsUnpackedOnceForEachVersionOfTheGame) {
    EXPECT_EQ(Start(), "en library/en.json Embed");
    EXPECT_EQ(Start(), "en library/en.json Cache");
    // New shipped content goes unnoticed while the version code stays 1; the stored library is
    // used until the code becomes 2.
    ShipDocument("en", *TestDocument(R"({"version":"new"})"));
    EXPECT_EQ(Start(), "en library/en.json Cache");
    EXPECT_EQ(Start(2), "new library/en.json Embed");
    EXPECT_EQ(device.libVersionCode, 2);
}

TEST_F(GameLibrary, ComesInThePlayersLanguageOrTheDefault) {
    device.locale = "RU";
    EXPECT_EQ(Start(), "ru library/ru.json Embed");
    device.locale = "xx";
    // With the remembered code at 0 the installed library counts as outdated. As xx is not in the
    // list, the default en is unpacked and written back to the device.
    device.libVersionCode = 0;
    EXPECT_EQ(Start(), "en library/en.json Embed");
    EXPECT_EQ(device.locale, "en");
}

TEST_F(GameLibrary, FollowsAChangeOfTheLanguage) {
    Start();
    device.locale = "ru";
    EXPECT_EQ(Start(), "ru library/ru.json Embed");
    EXPECT_EQ(Start(), "ru library/ru.json Cache");
    // No shipped library is in de, so the installed one stays, and the player's choice is not
    // overwritten.
    device.locale = "de";
    EXPECT_EQ(Start(), "ru library/ru.json Cache") << "only the server has it";
    EXPECT_EQ(device.locale, "de");
}

TEST_F(GameLibrary, ThatWasDamagedIsRestored) {
    const std::string stored = "Library/Library.txt";
    Start();
    // The file is deleted, then cut to 500 bytes, then replaced by valid JSON that lacks needed
    // content; last, its address is removed from the settings. Each start after that restores a
    // proper copy, so the next damage begins from a good state.
    for (const auto& damage : std::initializer_list<std::function<void()>>{
             [&] { files.Delete(stored); }, [&] { files.Replace(stored, files.Read(stored).substr(0, 500)); },
             [&] { files.Replace(stored, R"({"version":"without chests"})"); },
             [&] { settings.Delete("localLibraryUrl"); }}) {
        damage();
        EXPECT_EQ(Start(), "en library/en.json Embed");
        EXPECT_EQ(Start(), "en library/en.json Cache");
    }
}

TEST_F(GameLibrary, StoredOneIsUsedWhenTheShippedOneCannotBe) {
    Start();
    // Code 2 asks for unpacking, which fails, so the stored library is taken. The source is still
    // given as Embed.
    Ship("Library_en.bin", "not gzip");
    EXPECT_EQ(Start(2), "en library/en.json Embed");
    files.Delete("Library/Library.txt");
    EXPECT_EQ(Start(2), "failed");
    std::filesystem::remove(shipped.path / "LibraryList.txt");
    EXPECT_EQ(Start(2), "failed");
}

TEST_F(GameLibrary, FromTheServerStaysUntilTheGameIsUpdated) {
    Start();
    int changes = 0;
    // The event is static and outlives the test, so the subscription is held here and ends before
    // changes does.
    auto listening = GameLibraryController::StatusChangedEvent.Add([&] { ++changes; });
    const auto document = TestDocument(R"({"overrideLibrary":"autumn","currency":[{"id":7}]})");
    EXPECT_TRUE(controller->SetData(document, true, "library/autumn.json", LibrarySource::Server, true));
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(controller->CurrentIsActual());
    EXPECT_TRUE(CurrencyLibrary::Instance()->GetItem(7));
    // The document was given an override and no version, hence prod(autumn). After a restart it is
    // still used but no longer counts as actual.
    EXPECT_EQ(Start(), "prod(autumn) library/autumn.json Cache");
    EXPECT_FALSE(controller->CurrentIsActual());
    EXPECT_EQ(Start(2), "en library/en.json Embed");
}

TEST_F(GameLibrary, ThatIsBrokenLeavesTheInstalledOneInPlace) {
    Start();
    // The empty list of chests has to be noticed before anything is replaced: the chests in
    // memory, the address and the stored file stay as they were.
    const auto broken = TestDocument(R"({"version":"broken","chests":[]})");
    EXPECT_FALSE(controller->SetData(broken, true, "library/broken.json", LibrarySource::Server, true));
    EXPECT_TRUE(ChestsLibrary::Instance()->GetItemByType(EChestType::stars));
    EXPECT_EQ(controller->CurrentUrl(), "library/en.json");
    EXPECT_EQ(Start(), "en library/en.json Cache");
}

TEST_F(GameLibrary, ShowsItsVersion) {
    EXPECT_EQ(GameLibraryController::GetCurrentVersionForLog(), "") << "there is none yet";
    ShipDocument("en", *TestDocument());
    Start();
    EXPECT_EQ(GameLibraryController::GetCurrentVersionForLog(), "production");
}

}  // namespace
