#include "TempFolder.h"
#include "core/process/Process.h"
#include "engine/Stage.h"
#include "engine/device/Settings.h"
#include "engine/device/ShippedFiles.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/GameLibraryController.h"
#include "game/library/TestLibrary.h"
#include "game/player/rewards/Drops.h"
#include "game/player/rewards/Price.h"

namespace {

using namespace game::assets;
using namespace game::library;
using namespace game::player;

// The library and the bundles that ship, as a start finds them.
struct ShippedGame : testing::Test, GameAssetsController::Game, IWebBundles {
    std::string Locale() const override { return device.locale; }
    const game::shared::BundleLibItem* GetBundleByName(const std::string& name, bool nullAllowed) const override {
        return BundleLibrary::Instance()->GetBundleByName(name, nullAllowed).get();
    }
    void OpenInternetAlertWindow(core::Action) override { FAIL() << "a bundle isn't there"; }
    void AddRequest(Request) override {}
    void Start() override {}
    bool HasCached(const std::string&) const override { return false; }
    bool DeleteCached(const std::string&) override { return false; }

    void RunUntilDone(const std::function<void(core::Action)>& begin) {
        bool isDone = false;
        begin([&] { isDone = true; });
        while (!isDone) stage.Run(0.001f);
    }

    TempFolder own;
    engine::Stage stage{{.hidden = true}};
    engine::ShippedFiles shipped{BUILD_DIR "/content"};
    engine::UserFolder files{own.path};
    engine::Settings settings{files};
    TestDevice device;
    GameLibraryController library{device, 1};
    GameAssetsController assets{*this, *this};
};

TEST_F(ShippedGame, HasPicturesForWhatNewPlayersGet) {
    RunUntilDone([&](auto done) { library.LoadDataFromLocal(done); });
    RunUntilDone([&](auto done) { assets.CreateInitProcess(done); });
    RunUntilDone([&](auto done) { assets.ContinueInitProcess()->Execute(done); });

    Drops drops(ControlLibrary::Instance()->Client()->initialDrops);
    std::vector<DropItem> items = drops.boosts;
    items.insert(items.end(), {drops.money.at(0), LivesDropItem(1), InfiniteLivesDropItem(30)});
    using enum DropItem::PreviewSize;
    for (auto& item : items)
        for (auto size : {VerySmall, Small, Normal}) EXPECT_TRUE(item.GetPreview(size)) << item.type << " " << item.id;
    for (auto& item : {MoneyPriceItem(1, 1), MoneyPriceItem(2, 1), LivesPriceItem(1)})
        EXPECT_TRUE(item.GetPreview()) << item.type << " " << item.id;
    EXPECT_FALSE(MoneyPriceItem(3, 1).GetPreview());
    assets.Dispose();
}

}  // namespace
