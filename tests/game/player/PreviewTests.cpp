/*
 * Starts the whole game host on the built content, with a hidden stage and no sound, and checks
 * what a new or returning player gets from it. The stage has to run until the host is ready before
 * a test reads the library singletons. What passes from one start to the next lies in the user
 * folder, so two of the tests start several times on the same one.
 */
#include <gtest/gtest.h>

#include "Places.h"
#include "TempFolder.h"
#include "base/File.h"
#include "core/Config.h"
#include "engine/Stage.h"
#include "engine/device/Settings.h"
#include "game/host/GameHost.h"
#include "game/library/ControlLibrary.h"
#include "game/library/GameLibraryController.h"
#include "game/library/LocalLibraryProvider.h"
#include "game/player/rewards/Drops.h"
#include "game/player/rewards/Price.h"

namespace {

using namespace game::library;
using namespace game::player;

TEST(ShippedGame, HasPicturesForWhatNewPlayersGet) {
    TempFolder own;
    engine::Stage stage{{.hidden = true}};
    game::host::GameHost host({.content = BuildDir() + "/content", .user = own.path, .silent = true, .locale = "en"});
    stage.RunUntil([&] { return host.IsReady(); });

    Drops drops(ControlLibrary::Instance()->Client()->initialDrops);
    std::vector<DropItem> items = drops.boosts;
    // Lives are added by hand, so they are checked whatever the tables give a new player. Without
    // any money in the initial drops, at(0) throws and the test fails.
    items.insert(items.end(), {drops.money.at(0), LivesDropItem(1), InfiniteLivesDropItem(30)});
    using enum DropItem::PreviewSize;
    for (auto& item : items)
        for (auto size : {VerySmall, Small, Normal}) EXPECT_TRUE(item.GetPreview(size)) << item.type << " " << item.id;
    for (auto& item : {MoneyPriceItem(1, 1), MoneyPriceItem(2, 1), LivesPriceItem(1)})
        EXPECT_TRUE(item.GetPreview()) << item.type << " " << item.id;
    // Currency 3 has no picture and yields an empty preview, which shows that the checks above are
    // able to fail.
    EXPECT_FALSE(MoneyPriceItem(3, 1).GetPreview());
}

TEST(ShippedGame, StartsWithTheStoredTablesWhereItsOwnAreMissing) {
    TempFolder own, content;
    // The folder is filled with links, so the removal below deletes only a link and the built file
    // stays for other tests.
    for (const auto& file : std::filesystem::directory_iterator(BuildDir() + "/content"))
        std::filesystem::create_symlink(file.path(), content.path / file.path().filename());
    // The complete round must come first: the second one starts on the user folder that it has
    // left behind.
    for (const bool areMissing : {false, true}) {
        if (areMissing)
            std::filesystem::remove(content.path / LocalLibraryProvider::LIBRARY_LIST_STREAMING_ASSETS_FILENAME);
        engine::Stage stage{{.hidden = true}};
        game::host::GameHost host({.content = content.path, .user = own.path, .silent = true, .locale = "en"});
        stage.RunUntil([&] { return host.IsReady(); });
    }
}

// Only the server that has sent tables has the levels and pictures that they name.
TEST(ShippedGame, KeepsTheTablesOfTheServerThatItAsks) {
    TempFolder own;
    const std::string content = BuildDir() + "/content";
    const std::string list = ReadFile(content + "/" + LocalLibraryProvider::LIBRARY_LIST_STREAMING_ASSETS_FILENAME);
    const auto start = [&] {
        engine::Stage stage{{.hidden = true}};
        game::host::GameHost host({.content = content, .user = own.path, .silent = true, .locale = "en"});
        stage.RunUntil([&] { return host.IsReady(); });
        return GameLibraryController::Instance()->CurrentUrl();
    };
    start();
    for (const std::string server : {"", "former.example.com"}) {  // as a build that asks this one leaves a device
        {
            engine::Settings settings{engine::Folder(own.path)};
            // The hash covers list and server together, so another server alone changes it. It is
            // computed here because std::hash has to repeat its results only within one run of a
            // program.
            settings.Set("library", std::to_string(std::hash<std::string>()(list + server)));
            settings.Set(LocalLibraryProvider::LIBRARY_URL_PLAYER_PREFS_KEY, "library/en-sent.json");
        }
        EXPECT_EQ(start() == "library/en-sent.json", server == core::ServerConfig::PRODUCTION_HOST_URL) << server;
    }
}

}  // namespace
