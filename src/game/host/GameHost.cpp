#include "game/host/GameHost.h"

#include <cstdlib>

#include "core/Config.h"
#include "core/Juggler.h"
#include "core/audio/AudioController.h"
#include "core/log/Debug.h"
#include "core/log/DebugLogger.h"
#include "core/process/CompositeProcess.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Settings.h"
#include "engine/device/ShippedFiles.h"
#include "engine/device/Sound.h"
#include "engine/scene/World.h"
#include "game/assets/GameAssetsController.h"
#include "game/levels/LevelImporterController.h"
#include "game/library/BundleLibrary.h"
#include "game/library/GameLibraryController.h"
#include "game/player/Player.h"
#include "game/player/storage/GamePrefsStorage.h"
#include "game/player/sync/GameRequestController.h"
#include "game/server/PingController.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/GameDialogs.h"

namespace game::host {
namespace {

using assets::GameAssetsController;
using library::GameLibraryController;
using player::GamePrefsStorage;
using player::Player;

constexpr int AppVersionCode = 1;

// Each build brings tables of its own. Those of another one, older or newer, count as old: the game unpacks its own.
void ForgetTablesOfOtherBuilds(const engine::Folder& content, game::shared::DeviceSettings& device,
                               core::IStorage& storage) {
    const std::string list = content.Read(game::library::LocalLibraryProvider::LIBRARY_LIST_STREAMING_ASSETS_FILENAME);
    const std::string mark = std::to_string(std::hash<std::string>()(list));
    if (storage.Load("library").Data == mark) return;
    device.SetLibVersionCode(0);
    storage.Save("library", mark);
}

class NoWeb final : public game::assets::IWebBundles {
public:
    void AddRequest(Request request) override { request.onError("there is no content network yet"); }
    void Start() override {}
    bool HasCached(const std::string&) const override { return false; }
    bool DeleteCached(const std::string&) override { return false; }
};

}  // namespace

struct GameHost::Parts final : GameAssetsController::Game {
    explicit Parts(const Places& places)
        : files(places.content),
          user(places.user),
          settings(engine::Folder(places.user)),
          speakers(places.silent),
          http(places.trusted) {
        core::Debug::isDebugBuild = DEVELOPMENT_BUILD;
        core::Juggler::Execute();
        player.CreateInitProcess()->Execute();
        if (!places.locale.empty()) player.Settings().SetLocale(places.locale);
        ForgetTablesOfOtherBuilds(engine::Folder(places.content), player.Settings(), storage);
        core::AudioController::Init(player.Settings());
        library.LoadDataFromLocal(While(this, [this, host = places.server] {
            Connect(host.empty() ? core::ServerConfig::GetHostUrl() : host);
            LoadContent();
        }));
    }
    ~Parts() override {
        windows.reset();
        assets.Dispose();
        core::AudioController::Dispose();
        sync.Dispose();
        player.SetServerClock(nullptr);
        errors.DeactivateAutoSync();
        errors.SaveErrors();
    }
    void LoadContent() {
        assets.CreateInitProcess(While(this, [this] {
            starting = assets.ContinueInitProcess();
            starting->Execute(While(this, [this] { LoadLevelList(); }));
        }));
    }
    void LoadLevelList() {
        levels.CreateInitProcess(While(this, [this] {
            const auto& canvas = *assets.MainUi()->InstantiateObject<ui::UiCanvas>("UICanvas", nullptr);
            windows = std::make_unique<ui::GameWindowManager>(canvas.WindowsLayer(), canvas.PendingWindowsLayer());
            starting = session->InitProcess();
            starting->Execute(While(this, [this] { LoadPlayer(); }));
        }));
    }

    // A run without a server is offline, whatever the network says; one on this machine needs none.
    void Connect(const std::string& host) {
        if (host.empty() || core::ServerConfig::IsDevServer(host)) online.Force(!host.empty());
        session.emplace(player, sync, host);
        if (host.empty()) return;  // and the device's clock counts
        clock.emplace(player.OwnClock());
        player.SetServerClock(&*clock);
    }
    void LoadPlayer() {
        auto process = std::make_shared<core::SerialProcess>();
        process->AddItem(session->InitContinueProcess());
        process->AddAsyncAction(
            [this](core::Action done) { sync.Finalize(session->InitResponseControl(), std::move(done)); });
        process->AddSyncAction([this] { sync.Activate(); });
        process->AddItem(player.CreateFinalizationProcess());
        starting = process;
        starting->Execute(While(this, [this] { ready.Raise(); }));
    }

    std::string Locale() const override { return game::shared::DeviceSettings::Instance()->Locale(); }
    const game::shared::BundleLibItem* GetBundleByName(const std::string& name, bool nullAllowed) const override {
        return game::library::BundleLibrary::Instance()->GetBundleByName(name, nullAllowed).get();
    }
    // Before there is any window it is tried again by itself.
    void OpenInternetAlertWindow(core::Action onClosed) override {
        windows ? dialogs.OpenInternetAlertWindow(std::move(onClosed))
                : core::Juggler::Invoke(this, 1, std::move(onClosed));
    }

    Life life;
    engine::ShippedFiles files;
    engine::UserFolder user;
    engine::Settings settings;
    core::DebugLogger errors;  // from here on: who has nobody to send them to keeps them
    engine::OnlineStatus online;
    engine::Speakers speakers;
    engine::Http http;
    GamePrefsStorage storage;
    Player player{storage};
    player::SyncManager sync{player};
    std::optional<player::GameRequestController> session;
    std::optional<server::PingController> clock;
    core::Juggler& juggler = engine::World::Root().AddChild("Juggler").Add<core::Juggler>();
    GameLibraryController library{player.Settings(), AppVersionCode};
    ui::ScreenWatcher& screen = engine::World::Root().AddChild("ScreenWatcher").Add<ui::ScreenWatcher>();
    NoWeb web;
    GameAssetsController assets{*this, web};
    game::levels::WebLevelLoadingManager levelDownloads{[] { return true; }};
    game::levels::LevelImporterController levels{levelDownloads, [](auto&) { return ""; }};
    std::shared_ptr<core::Process> starting;
    std::unique_ptr<ui::GameWindowManager> windows;
    ui::GameDialogs dialogs;
    Signal ready;
};

GameHost::GameHost(const Places& places) : _parts(std::make_unique<Parts>(places)) {}
GameHost::~GameHost() = default;

Subscription GameHost::OnReady(std::function<void()> handler) { return _parts->ready.Add(std::move(handler)); }
bool GameHost::IsReady() const { return _parts->ready.Happened(); }

std::filesystem::path ShippedContent() {
    return std::filesystem::canonical("/proc/self/exe").parent_path() / "content";
}

std::filesystem::path UserPlace() {
    if (const char* place = std::getenv("XDG_DATA_HOME"); place && *place)
        return std::filesystem::path(place) / "zembrel";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home && *home ? home : ".") / ".local/share/zembrel";
}

}  // namespace game::host
