#include "game/host/GameHost.h"

#include <cstdlib>

#include "core/Config.h"
#include "core/Juggler.h"
#include "core/audio/AudioController.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Settings.h"
#include "engine/device/ShippedFiles.h"
#include "engine/device/Sound.h"
#include "engine/scene/World.h"
#include "game/assets/GameAssetsController.h"
#include "game/levels/LevelImporterController.h"
#include "game/library/BundleLibrary.h"
#include "game/library/GameLibraryController.h"
#include "ui/framework/GameWindowManager.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/GameDialogs.h"

namespace game::host {
namespace {

using assets::GameAssetsController;
using library::GameLibraryController;

// Changes with the tables that come with the game.
std::string LibraryMark(const std::filesystem::path& content) {
    const std::string list =
        engine::Folder(content).Read(game::library::LocalLibraryProvider::LIBRARY_LIST_STREAMING_ASSETS_FILENAME);
    return std::to_string(std::hash<std::string>()(list));
}

class LocalSettings final : public core::BaseSettingsController, public game::shared::DeviceSettings {
public:
    static constexpr int AppVersionCode = 1;
    explicit LocalSettings(std::string libraryMark) : _libraryMark(std::move(libraryMark)) {}

    bool IsMusicEnabled() const override { return _settings.Get("music", "on") == "on"; }
    void SetMusicEnabled(bool enabled) override { SetSwitch("music", enabled); }
    bool IsSoundsEnabled() const override { return _settings.Get("sounds", "on") == "on"; }
    void SetSoundsEnabled(bool enabled) override { SetSwitch("sounds", enabled); }
    std::string Locale() const override { return _settings.Get("locale", "en"); }
    void SetLocale(const std::string& locale) override { _settings.Set("locale", locale); }
    // Tables of another build, older or newer, count as old: the game unpacks its own.
    int LibVersionCode() const override { return _settings.Get("library", "") == _libraryMark ? AppVersionCode : 0; }
    void SetLibVersionCode(int) override { _settings.Set("library", _libraryMark); }

private:
    void SetSwitch(const char* key, bool on) {
        _settings.Set(key, on ? "on" : "off");
        CallOnChanged();
    }
    engine::Settings& _settings = *engine::Settings::Instance();
    std::string _libraryMark;
};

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
          localSettings(LibraryMark(places.content)) {
        core::Juggler::Execute();
        core::AudioController::Init(localSettings);
        library.LoadDataFromLocal(While(this, [this] { LoadContent(); }));
    }
    ~Parts() override {
        windows.reset();
        assets.Dispose();
        core::AudioController::Dispose();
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
            ready.Raise();
        }));
    }

    std::string Locale() const override { return localSettings.Locale(); }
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
    engine::OnlineStatus online;
    engine::Speakers speakers;
    LocalSettings localSettings;
    core::Juggler& juggler = engine::World::Root().AddChild("Juggler").Add<core::Juggler>();
    GameLibraryController library{localSettings, LocalSettings::AppVersionCode};
    ui::ScreenWatcher& screen = engine::World::Root().AddChild("ScreenWatcher").Add<ui::ScreenWatcher>();
    NoWeb web;
    GameAssetsController assets{*this, web};
    engine::Http http;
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
