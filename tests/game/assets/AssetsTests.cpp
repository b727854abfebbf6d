/*
 * Tests how asset bundles are found, loaded, shared, preloaded and disposed. Device gives a test a
 * temporary folder of shipped files and a stage that runs frames; Web stands in for the network
 * and is answered by hand. AssetsTest adds a small controller with made up bundles, while
 * GameAssetsTest runs the game's controller on copies of the real ones. Files have to be shipped
 * before Start reads the list of them, and results come only while the stage runs, which is what
 * RunUntil is for.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "LogLines.h"
#include "Places.h"
#include "TempFolder.h"
#include "base/File.h"
#include "core/audio/AudioController.h"
#include "core/process/ProcessFactory.h"
#include "engine/Stage.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/ShippedFiles.h"
#include "engine/draw/Renderer.h"
#include "game/assets/GameAssetsController.h"
#include "game/assets/PreloadedBundle.h"

namespace {

using namespace game::assets;
using engine::Archive;
using engine::ArchiveEntry;
using engine::AssetKind;
using game::shared::BundleLibItem;

// Records requests and answers none of them: a test calls onDone or onError itself, at the moment
// it needs.
struct Web : IWebBundles {
    void AddRequest(Request request) override { requests.push_back(std::move(request)); }
    void Start() override { isPaused = false; }
    bool HasCached(const std::string& name) const override { return name == cached; }
    // Only tells whether the name matches; cached stays as it is.
    bool DeleteCached(const std::string& name) override { return name == cached; }
    void DeleteUnused(int days) override { keptDays = days; }
    std::vector<Request> requests;
    std::string cached;
    int keptDays = 0;
    bool isPaused = false;
};

// Makes the least of the abstract parts: nothing to do in the second stage of the start, and a
// table in place of the game's list of bundles.
struct Controller : AssetsController {
    using AssetsController::AssetsController;
    std::shared_ptr<core::Process> ContinueInitProcess() override { return core::ProcessFactory::CreateEmpty(); }
    const BundleLibItem* FindBundle(const std::string& name) const override {
        const auto found = std::ranges::find(table, name, &BundleLibItem::title);
        return found == table.end() ? nullptr : &*found;
    }
    std::vector<BundleLibItem> table;
};

// A device with a few shipped files.
struct Device : testing::Test {
    // Item(1, "ui/main") gets the file "ui/main-1.bin", which Ship stores as "bundles_ui_main".
    BundleLibItem Item(int id, const std::string& title) { return {id, title, {.binary = title + "-1.bin"}}; }
    void Write(const std::string& name, const std::string& bytes) {
        std::ofstream(folder.path / name, std::ios::binary) << bytes;
    }
    // Writes the bundle, then the whole list again with the new entry. A bundle missing from the
    // list does not count as shipped.
    void Ship(const BundleLibItem& item, const std::vector<ArchiveEntry>& entries) {
        Write(GetLocalBundleName(item.file.binary), Archive::Write(entries));
        list.bundles.push_back({item.id, item.file.binary});
        Write(BundlesCacheInfo::FILE_NAME, ToJson(list));
    }
    void RunUntil(const std::function<bool()>& happened) {
        // Limited by real time and not by the stage's, because short frames can pass faster than a
        // file is read. The condition is checked first, so one that already holds costs no frame.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);  // files are read beside it
        while (!happened() && std::chrono::steady_clock::now() < end) stage.Run(0.001f);
        // Ends this function only. The test itself goes on after a failure here.
        ASSERT_TRUE(happened());
    }
    // The words pile up in heard, so one comparison checks which callbacks came, how often and in
    // what order.
    core::Action Hear(const char* what) {
        return [this, what] { heard += std::string(what) + " "; };
    }

    // The order of the members counts: the listeners go first at the end, and the folder outlives
    // the stage and whatever reads from it.
    TempFolder folder;
    engine::Stage stage{{.width = 30, .height = 30, .hidden = true}};
    engine::ShippedFiles files{folder.path};
    BundlesCacheInfo list;
    Web web;
    LogLines log;
    std::string heard;
    Subscriptions listeners;
};

struct AssetsTest : Device {
    void Start() {
        bool done = false;
        controller.CreateInitProcess([&] { done = true; });
        RunUntil([&] { return done; });
    }
    // Returns on success and on failure alike, so the caller has to ask which it was.
    AssetFactoryPtr Load(const BundleLibItem& item) {
        auto factory = controller.GetAssetFactory(&item);
        RunUntil([&] { return factory->IsLoaded() || factory->IsError(); });
        return factory;
    }
    // Disposes while the stage and the web, which belong to the base, are still alive.
    ~AssetsTest() override { controller.Dispose(); }

    Controller controller{web};
    const BundleLibItem ui = Item(1, "ui/main"), map = Item(2, "map");
};

std::string MessageOf(const std::function<void()>& call) {
    try {
        call();
    } catch (const std::exception& error) {
        return error.what();
    }
    // Differs from the messages expected in the tests, so a call that fails to throw shows up in
    // the comparison.
    return "nothing";
}

TEST_F(AssetsTest, OneFactoryABundleGivesWhatItHoldsByName) {
    // The object has a name of its own, "other", to show below that the asset's name wins.
    Ship(ui, {{AssetKind::Template, "Shop", "<object name='other'><SpriteRenderer/></object>"}});
    Start();
    auto factory = controller.GetAssetFactory(&ui);
    EXPECT_EQ(factory, controller.GetAssetFactory(&ui));
    EXPECT_EQ(controller.GetAssetFactory(nullptr), nullptr);
    listeners += factory->OnReady([&] {
        heard += "first ";
        // Subscribes from within a callback. The new listener has to be called in the same round,
        // before the late one.
        listeners += factory->OnReady(Hear("inside"));
    });
    EXPECT_EQ(heard, "");
    Load(ui);
    // The bundle is loaded by now, so this is answered at once, without another frame.
    listeners += factory->OnReady(Hear("late"));
    EXPECT_EQ(heard, "first inside late ");

    // The ending ".xml" may be given or left out.
    EXPECT_EQ(factory->InstantiateObject("Shop.xml", nullptr)->name, "Shop");
    EXPECT_TRUE(factory->InstantiateObject<engine::SpriteRenderer>("Shop", &engine::World::Root()));
    // With true at the end a missing asset gives null; without it, as in the next check, it
    // throws.
    EXPECT_EQ(factory->InstantiateObject("Bank", nullptr, true), nullptr);
    EXPECT_EQ(MessageOf([&] { factory->GetSprite("star"); }), "AssetFactory 'bundles_ui_main': asset 'star' not found");
    controller.DestroyAssetFactory(factory);
    EXPECT_FALSE(factory->IsLoaded());
    // The test still holds the factory, but after the disposal it throws even where a missing
    // asset would be allowed.
    EXPECT_EQ(MessageOf([&] { factory->GetTemplate("Shop", true); }),
              "AssetFactory 'bundles_ui_main': factory was disposed!");
    EXPECT_NE(factory, controller.GetAssetFactory(&ui));
}

TEST_F(AssetsTest, APausedDownloadGoesOnAsSoonAsSomebodyWaitsForIt) {
    Start();
    web.isPaused = true;
    // The map is not shipped, so it has to come from the network. Asking for its factory alone
    // leaves the download paused; preloading starts it.
    const auto factory = controller.GetAssetFactory(&map);
    EXPECT_TRUE(web.isPaused);
    factory->PreloadAllAssets();
    EXPECT_FALSE(web.isPaused);
}

TEST_F(AssetsTest, ABundleWithoutAFileFails) {
    Start();
    // The item has an id and a title, but no name of a file.
    const BundleLibItem item{5, "map"};
    EXPECT_TRUE(Load(item)->IsError());
    EXPECT_EQ(std::ranges::count(log, "E: bundleLibItem id - 5 - doesn't have a file"), 1);
}

TEST_F(AssetsTest, WhatFailedIsLoadedAnewWhenAskedForAgain) {
    Ship(ui, {});
    // Overwrites the bundle but leaves it in the list, so it is still looked for among the shipped
    // files and fails there.
    Write("bundles_ui_main", "damaged");
    Start();
    auto failed = Load(ui);
    EXPECT_TRUE(failed->IsError());
    EXPECT_EQ(log.Last(), "E: Local bundle 'ui/main-1.bin' loading error! not a bundle");
    // Late listeners of a failed factory: the one for errors is called at once, the one for
    // readiness not at all.
    listeners += failed->OnReady(Hear("ready"));
    listeners += failed->OnError(Hear("error"));
    EXPECT_EQ(heard, "error ");
    Ship(ui, {});
    // Asking again after a failure makes a new factory, which reads the mended file. The old one
    // keeps its error.
    EXPECT_TRUE(Load(ui)->IsLoaded());
    EXPECT_TRUE(failed->IsError());
}

TEST_F(AssetsTest, WhatIsNotShippedComesFromTheNetwork) {
    BundleLibItem other = ui;
    // The same name but for two capitals, which is enough to make it another file.
    other.file.binary = "UI/main-1.bin";
    Ship(ui, {});
    Start();
    EXPECT_TRUE(controller.HasBundle(ui));
    EXPECT_FALSE(controller.HasBundle(other)) << "letters are told apart";
    // The cache goes by the file's name without folder and ending: "UI/main-1.bin" is "main-1".
    web.cached = "main-1";
    EXPECT_TRUE(controller.HasBundle(other));

    auto factory = controller.GetAssetFactory(&other);
    listeners += factory->OnProgressChange.Add([&](float progress) { heard += fmt::format("{} ", progress); });
    ASSERT_EQ(web.requests.size(), 1u);
    web.requests[0].onProgressChange(0.5f);
    web.requests[0].onDone(engine::Bundle::Open(Archive::Write({})));
    EXPECT_TRUE(factory->IsLoaded());
    EXPECT_EQ(heard, "0.5 ");

    // The second request. Once it has failed, the next call for the same bundle makes a third.
    auto failed = controller.GetAssetFactory(&map);
    web.requests[1].onError("no network");
    EXPECT_TRUE(failed->IsError());
    auto dropped = controller.GetAssetFactory(&map);
    controller.DestroyAssetFactory(dropped);
    // The answer comes after the factory was destroyed and must not bring it back to life.
    web.requests[2].onDone(engine::Bundle::Open(Archive::Write({})));
    EXPECT_FALSE(dropped->IsLoaded());

    // Cutting off folder and ending leaves nothing, "." or ".." of these, none of which can name a
    // file. They have to fail at once, and the count of 3 below shows that none of them got as far
    // as a request.
    for (const char* hostile : {"", "a/", "a/..bin", "a/...bin", "..."}) {
        BundleLibItem item = map;
        item.file.binary = hostile;
        EXPECT_TRUE(controller.GetAssetFactory(&item)->IsError()) << hostile;
        EXPECT_FALSE(controller.HasBundle(item)) << hostile;
    }
    EXPECT_EQ(web.requests.size(), 3u);
}

TEST_F(AssetsTest, ADamagedListDoesNotHoldUpTheStart) {
    // Not valid JSON. The start still finishes, with a warning, and nothing counts as shipped.
    Write(BundlesCacheInfo::FILE_NAME, "{");
    Start();
    EXPECT_FALSE(controller.CheckInStreamingAssets(ui.file.binary));
    EXPECT_TRUE(log.Last().starts_with("W: AssetsController.LoadBundlesCacheInfo"));
}

// One bundle has an atlas, the other a template that shows a picture of it.
struct PicturesTest : AssetsTest {
    PicturesTest() {
        // The atlas and its texture share the name "map", and "sky" covers the single pixel. The
        // template refers to it as 'map/sky', bundle first.
        Ship(map, {{AssetKind::Atlas, "map", R"({"sprites": [{"name": "sky", "x": 0, "y": 0, "w": 1, "h": 1}]})"},
                   {AssetKind::Texture, "map", engine::Image{1, 1, {1, 2, 3, 255}}.Png()}});
        Ship(ui, {{AssetKind::Template, "Sky", "<object><SpriteRenderer sprite='map/sky'/></object>"}});
        Start();
    }
};

TEST_F(PicturesTest, WhoCanWaitIsAnsweredLater) {
    auto factory = controller.GetAssetFactory(&map);
    factory->GetSpriteAsync("sky", [&](const auto& sprite) { heard += sprite->name + " "; });
    factory->GetAtlasAsync("map", [&](const auto& atlas) { heard += fmt::format("{} ", atlas->Sprites().size()); });
    factory->InstantiateObjectAsync(
        "Sea", [&](const engine::Object* sea) { heard += sea ? "sea " : "none "; }, nullptr, true);
    EXPECT_EQ(heard, "");
    // The answers "sky ", "1 " and "none " have 11 letters together and at most 9 without one of
    // them, so more than 10 means that all have come. Their order is left open.
    RunUntil([&] { return heard.size() > 10; });
    for (const char* answer : {"sky ", "1 ", "none "}) EXPECT_NE(heard.find(answer), std::string::npos) << answer;
    // Assets have been given out one by one already, which rules out preloading the whole bundle.
    EXPECT_EQ(MessageOf([&] { factory->PreloadAllAssets(); }),
              "AssetFactory 'bundles_map': preloading is not allowed after instantiations of assets");
}

TEST_F(PicturesTest, AreSeenOnceTheirAtlasHasCome) {
    const auto& shown = *Load(ui)->InstantiateObject<engine::SpriteRenderer>("Sky", nullptr);
    // The object exists before its atlas does and shows a nameless picture meanwhile. The same
    // renderer gets the real one once the map is loaded, without being made anew.
    EXPECT_EQ(shown.Sprite()->name, "");
    Load(map);
    EXPECT_EQ(shown.Sprite()->name, "sky");
}

TEST_F(PicturesTest, ABundleTellsWhenAllThatItNeedsIsThere) {
    // The table knows the map but not "gone". A dependency that cannot be found must not keep the
    // callback from coming.
    controller.table = {map};
    BundleLibItem needy = ui;
    needy.file.dependencies = {"map", "gone"};
    auto factory = controller.GetAssetFactory(&needy, true);
    listeners +=
        factory->OnDependenciesReady([&] { heard += controller.GetAssetFactory(&map)->IsLoaded() ? "all" : "few"; });
    RunUntil([&] { return !heard.empty(); });
    EXPECT_EQ(heard, "all");
}

TEST_F(PicturesTest, PreloadingWaitsForTheBundleAndIsNotCutShort) {
    auto factory = controller.GetAssetFactory(&map);
    EXPECT_EQ(controller.GetSpriteFromAtlasByName("map", "sky"), nullptr);
    factory->PreloadAllAssets();
    // Asking twice has no further effect: "all" is heard once.
    factory->PreloadAllAssets();
    listeners += factory->OnPreloadAllAssets(Hear("all"));
    // The bundle is there but its assets are still loading, and in between the factory refuses to
    // be destroyed.
    listeners += factory->OnReady([&] {
        EXPECT_EQ(MessageOf([&] { controller.DestroyAssetFactory(factory); }),
                  "AssetFactory 'bundles_map': dispose is not allowed while all assets loading");
    });
    RunUntil([&] { return !heard.empty(); });
    listeners += factory->OnPreloadAllAssets(Hear("late"));
    EXPECT_EQ(heard, "all late ");

    auto sky = controller.GetSpriteFromAtlasByName("map", "sky");
    EXPECT_TRUE(sky);
    // Compares pointers: the template of the other bundle uses the very sprite that the atlas
    // gives, not a copy.
    EXPECT_EQ(Load(ui)->InstantiateObject<engine::SpriteRenderer>("Sky", nullptr)->Sprite(), sky);
    controller.DestroyAssetFactory(factory);
    EXPECT_EQ(controller.GetSpriteFromAtlasByName("map", "sky"), nullptr);
    auto again = controller.GetAssetFactory(&map);
    again->PreloadAllAssets();
    // Unlike DestroyAssetFactory, disposing of the controller works in the midst of preloading.
    // The destructor of the fixture calls Dispose once more, so it has to bear a second call.
    listeners += again->OnReady([&] { controller.Dispose(); });
    RunUntil([&] { return again->Disposed(); });
}

// The bundles that the game really ships.
struct GameAssetsTest : Device, GameAssetsController::Game {
    GameAssetsTest() {
        // Copies, because the tests damage and replace bundles.
        for (auto& file : std::filesystem::directory_iterator(BuildDir() + "/content"))
            std::filesystem::copy_file(file, folder.path / file.path().filename());
        items = FromJson<std::vector<BundleLibItem>>(ReadFile(BuildDir() + "/packing/bundle.json"));
        // Ship writes the whole list, so it has to begin with the real entries; otherwise one
        // added bundle would drop all the others.
        FromJson(ReadFile(folder.path / BundlesCacheInfo::FILE_NAME), list);
    }
    std::string Locale() const override { return locale; }
    int BundlesCacheExpiration() const override { return expiration; }
    // Points into items, which may move when one is added. So the tests add theirs before they
    // make the controller.
    const BundleLibItem* GetBundleByName(const std::string& name, bool) const override {
        for (auto& item : items)
            if (item.title == name) return &item;
        return nullptr;
    }
    // Closes the window at once, so a failing start tries again by itself and each round leaves
    // one "alert " in heard.
    void OpenInternetAlertWindow(core::Action onClosed) override {
        heard += "alert ";
        onClosed();
    }
    void Start(GameAssetsController& controller) {
        bool done = false;
        // The start has two stages; the second is asked for only when the first is done.
        controller.CreateInitProcess([&] { controller.ContinueInitProcess()->Execute([&] { done = true; }); });
        RunUntil([&] { return done; });
    }

    std::vector<BundleLibItem> items;
    std::string locale = "en";
    int expiration = 10;
};

TEST_F(GameAssetsTest, StartsFromWhatItShips) {
    GameAssetsController controller(*this, web);
    Start(controller);
    EXPECT_EQ(web.requests.size(), 0u);
    EXPECT_TRUE(controller.MainUi()->GetSprite("button-green"));
    EXPECT_TRUE(controller.MainM3()->GetSprite("simpleTile-purple"));
    EXPECT_EQ(controller.ArtdesShared()->GetMaterial("pillowGrayscale")->amount, 1);
    EXPECT_TRUE(controller.GetSpriteFromAtlasByName("BoostsAtlas", "boost_1_128"));
    EXPECT_EQ(engine::Font::main, controller.FontEu()->GetFontAsset(GameAssetsController::MAIN_FONT));
    auto sounds = controller.AudioShared()->GetDataAsset<core::AudioDatabase>(GameAssetsController::AUDIO_DATABASE);
    EXPECT_GT(sounds->clips.size(), 30u);

    // The game asks for 10 days, but fewer than 30 are not accepted. The 45 further down are taken
    // as they are.
    EXPECT_EQ(web.keptDays, 30) << "at least";

    auto ui = controller.MainUi();
    expiration = 45;
    Start(controller);
    EXPECT_EQ(web.keptDays, 45);
    // A second start on the same controller finds the bundles loaded and keeps the factories.
    EXPECT_EQ(controller.MainUi(), ui) << "nothing is loaded twice";
    controller.Dispose();
    EXPECT_EQ(GameAssetsController::Instance(), nullptr);
    EXPECT_EQ(MessageOf([&] { ui->GetSprite("button-green"); }),
              "AssetFactory 'bundles_ui_main_ui': factory was disposed!");
}

TEST_F(GameAssetsTest, ALanguageBringsItsFontAndTakesItAlong) {
    // Replaces the main font by a known one. The width of the Greek word then tells whether
    // another font supplies its letters.
    Ship(*GetBundleByName("font/eu", false), {{AssetKind::Font, GameAssetsController::MAIN_FONT,
                                               ReadFile(SourceDir() + "/content/fonts/Nunito-ExtraBold.ttf")}});
    const std::string letters = ReadFile(SourceDir() + "/content/fonts/OpenSans-Bold.ttf");
    items.push_back(Item(9, "font/jp"));
    Ship(items.back(), {{AssetKind::Font, "jp", letters}});
    items.push_back(Item(10, "font/ch"));
    Ship(items.back(), {});
    // In the list, but unreadable: the start has to get by without this font.
    Write("bundles_font_ch", "damaged");

    GameAssetsController controller(*this, web);
    auto width = [&](const char* language) {
        locale = language;
        Start(controller);
        return engine::Text::PreferredSize("Ωμέγα", engine::TextFormat()).x;
    };
    const float without = width("en"), with = width("jp");
    EXPECT_NE(with, without);
    // These come right after "jp", so equal widths show that its font was taken away again. The
    // check after the loop shows that it can come back.
    for (const char* fontless : {"ru", "kr", "ch"}) EXPECT_EQ(width(fontless), without) << fontless;
    EXPECT_EQ(width("jp"), with);
    controller.Dispose();
}

TEST_F(GameAssetsTest, TriesAgainUntilEachMainBundleIsThereWithWhatTheStartAsksFor) {
    const std::string empty = Archive::Write({});
    // Two ways to go wrong: a file that is no bundle, and a proper bundle that lacks the font or
    // the sounds the start asks for.
    for (const auto& [name, spoilt] : {std::pair("bundles_m3_main_m3", std::string("damaged")),
                                       {"bundles_font_eu", empty},
                                       {"bundles_audio__shared", empty}}) {
        SCOPED_TRACE(name);
        const std::string bytes = ReadFile(folder.path / name);
        heard.clear();
        Write(name, spoilt);
        GameAssetsController controller(*this, web);
        controller.CreateInitProcess([&] { controller.ContinueInitProcess()->Execute(Hear("done")); });
        // An "alert " has 6 letters, so more than 20 are reached with the fourth one. By then the
        // start has clearly tried again several times.
        RunUntil([&] { return heard.size() > 20; });
        EXPECT_TRUE(heard.starts_with("alert alert alert "));
        // The right bytes return while the controller is still trying, and the start goes through
        // without being called again. The next round finds the folder whole, too.
        Write(name, bytes);
        RunUntil([&] { return heard.ends_with("done "); });
        controller.Dispose();
    }
}

TEST_F(GameAssetsTest, PicturesThatWereWantedWithoutANetworkComeWithIt) {
    engine::OnlineStatus online;
    // Set before the controller is made, so the first request falls into the time without a
    // network.
    online.Force(false);
    GameAssetsController controller(*this, web);
    PreloadedBundle pictures;
    pictures.Load(Item(99, "event"), Hear("error"));
    web.requests.at(0).onError("no network");
    EXPECT_EQ(heard, "error ");
    // Coming online is enough: the second request is made without another Load.
    online.Force(true);
    ASSERT_EQ(web.requests.size(), 2u);
    web.requests[1].onDone(engine::Bundle::Open(Archive::Write({})));
    RunUntil([&] { return pictures.Factory() != nullptr; });
    // Lets go of the pictures while the controller that made their factory is still there.
    pictures.Clear();
    controller.Dispose();
}

}  // namespace
