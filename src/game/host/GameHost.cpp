/*
 * Builds and takes down one running game. Parts owns the services, controllers and content, and
 * GameHost is a thin front that hands out subscriptions to it. The constructor of Parts prepares
 * the device, loads a first picture from shipped bundles, and executes a graph of steps that leads
 * from the local tables over the server session to the content and the player. The steps share the
 * members of Parts, so a step has to require those that fill what it reads. The destructor stops
 * the start first and then takes the rest apart, users before what they use.
 */
#include "game/host/GameHost.h"

#include <cstdlib>

#include "core/Config.h"
#include "core/Juggler.h"
#include "core/audio/AudioController.h"
#include "core/device/Hardware.h"
#include "core/log/Debug.h"
#include "core/process/CompositeProcess.h"
#include "engine/canvas/Picture.h"
#include "engine/device/OnlineStatus.h"
#include "engine/device/Settings.h"
#include "engine/device/ShippedFiles.h"
#include "engine/device/Sound.h"
#include "engine/draw/Font.h"
#include "engine/draw/Window.h"
#include "engine/motion/Frame.h"
#include "engine/scene/World.h"
#include "game/assets/AssetFactory.h"
#include "game/assets/DownloadDispatcher.h"
#include "game/assets/GameAssetsController.h"
#include "game/assets/WebAssetBundleLoadingManager.h"
#include "game/host/ErrorReports.h"
#include "game/host/LibrarySwitch.h"
#include "game/host/NotificationService.h"
#include "game/host/StartGraph.h"
#include "game/levels/LevelImporterController.h"
#include "game/levels/LevelsDownloadDispatcher.h"
#include "game/library/BundleLibrary.h"
#include "game/library/ControlLibrary.h"
#include "game/library/GameLibraryController.h"
#include "game/meta/Areas.h"
#include "game/meta/profile/FramesController.h"
#include "game/player/Player.h"
#include "game/player/RecordedPlayer.h"
#include "game/player/document/PlayerData.h"
#include "game/player/storage/GamePrefsStorage.h"
#include "game/player/sync/GameRequestController.h"
#include "game/server/PingController.h"
#include "services/Outside.h"
#include "services/analytics/AnalyticsController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "services/analytics/StartSteps.h"
#include "services/native/NativeModules.h"
#include "services/purchases/PurchasingService.h"
#include "services/social/SocialPictures.h"
#include "services/social/SocialService.h"
#include "ui/components/bars/WelcomeProgressbar.h"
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

// Each build brings tables of its own. Those of another one, older or newer, count as old: the game unpacks its own.
// Nor do a server's tables hold for a build that asks another server, or none.
void ForgetTablesOfOtherBuilds(const engine::Folder& content, game::shared::DeviceSettings& device,
                               core::IStorage& storage) {
    constexpr const char* List = game::library::LocalLibraryProvider::LIBRARY_LIST_STREAMING_ASSETS_FILENAME;
    if (!content.Exists(List)) return;  // there are no others
    const std::string build = content.Read(List) + core::ServerConfig::PRODUCTION_HOST_URL;
    // Only equality counts here. A mark that differs costs no more than unpacking the shipped
    // tables once again.
    const std::string mark = std::to_string(std::hash<std::string>()(build));
    if (storage.Load("library").Data == mark) return;
    device.SetLibVersionCode(0);
    // Saved after the version is reset: a run that ends between the two finds the old mark next
    // time and resets again.
    storage.Save("library", mark);
}

// What the game can't wait for, since the tables come later: from the bundle of that name that came with it.
std::shared_ptr<assets::AssetFactory> ShippedBundle(const char* name) {
    game::shared::BundleLibItem item;
    // Only the file is filled in, because the library that describes bundles isn't loaded yet at
    // this point.
    item.file.binary = name;
    return std::make_shared<assets::AssetFactory>(std::make_unique<assets::LocalAssetBundleLoader>(item));
}

}  // namespace

// Holds the whole game in one object, so that the steps can reach each other's results as plain
// members. It is also the Game that the assets controller asks back for the locale, the bundles by
// name and the alert about a failed load.
struct GameHost::Parts final : GameAssetsController::Game {
    explicit Parts(const Setup& setup)
        : setup(setup),
          files(std::filesystem::canonical(setup.content)),  // fails where it has gone
          user(setup.user),
          settings(engine::Folder(setup.user)),
          speakers(setup.silent),
          http(setup.trusted) {
        core::Debug::isDebugBuild = DEVELOPMENT_BUILD;
        core::Hardware::Initialize();
        core::Juggler::Execute();
        speakers.isMuted = engine::Frame::Instance().IsPaused();  // another device's game may come meanwhile
        changes += core::Juggler::AddPauseHandler([this](bool isPaused) { speakers.isMuted = isPaused; });
        LoadFirstPicture();
        // Kept in the member before it is executed, because FinalizePlayerLoad reads the progress
        // from it while it runs.
        starting = CreateStartProcess(StartSteps());
        starting->Execute(While(this, [this] {
            firstPicture.reset();  // who still shows it has it
            ready.Raise();
        }));
    }
    ~Parts() override {
        // First of all, so that no further step begins on parts that are being taken down.
        starting->KillIfIncomplete();
        windows.reset();
        player.Dispose();  // its areas hold content
        outside->purchasing.reset();
        // The queue is emptied before the assets go, so that no download is left to report to a
        // factory of theirs.
        web.Clear();
        assets->Dispose();
        core::AudioController::Dispose();
        sync.Dispose();
        // The clock is declared after the player and so is destroyed before it; the player would
        // be left with a pointer to nothing.
        player.SetServerClock(nullptr);
        // Sending ends before the errors are saved, so that the saved list is not changed by a
        // sync at the same time.
        outside->errors.DeactivateAutoSync();
        outside->errors.SaveErrors();  // for the next start; a game that is made anew still has them
        core::Hardware::Dispose();
        // These objects hang in the scene and belong to no member, so they are destroyed by hand.
        // The canvas is null if the first picture never got as far as making it.
        for (engine::Object* object : {&juggler.object, &screen.object, canvas.Get()})
            if (object) engine::Destroy(object);
    }

    void LoadFirstPicture() {
        changes += firstFont->OnReady([this] {
            // The two fonts load independently. If the controller's own has come first, it has
            // already been set and the shipped one must not take its place.
            if (!assets->FontEu()) engine::Font::main = firstFont->GetFontAsset(GameAssetsController::MAIN_FONT);
        });
        changes += firstPicture->OnPreloadAllAssets([this] {
            canvas = &firstPicture->InstantiateObject<ui::UiCanvas>("UICanvas", nullptr)->object;
            // Raised once the canvas is set, since handlers such as that of the mark use it at
            // once.
            hasCanvas.Raise();
        });
        firstPicture->PreloadAllAssets();
    }

    // All that the game does on its way to the map, in the order in which it is asked for. A step that belongs to one
    // room is a free function there. What is empty is done elsewhere, and keeps its part of the progress. The player is
    // set up after the analytics services: a level that the last run left is recorded there. Reminders of a game that
    // is made anew don't wait for the server: its player may leave meanwhile.
    std::vector<StartStep> StartSteps() {
        using core::ProcessFactory::FromAsyncAction, core::ProcessFactory::FromSyncAction;
        // Wraps a method into a maker of a process, so that building the list runs none of the
        // steps.
        auto call = [this](void (Parts::*step)()) {
            return [this, step] { return FromSyncAction([this, step] { (this->*step)(); }); };
        };
        auto callOutside = [this](void (*step)(const services::Outside&)) {
            return [this, step] { return FromSyncAction([this, step] { step(*outside); }); };
        };
        // Such a step is complete when it calls done. A path that forgets to do so holds up all
        // steps that require it.
        auto wait = [this](void (Parts::*step)(core::Action)) {
            return [this, step] { return FromAsyncAction([this, step](core::Action done) { (this->*step)(done); }); };
        };
        // When the game is made anew the maker is empty: the step keeps its number and its part of
        // the progress, and others can still require it.
        auto once = [this](decltype(StartStep::make) step) { return setup.isReload ? nullptr : std::move(step); };
        // Each row has a number, a name, a weight in the progress, the numbers it requires and a
        // maker. The weights add up to about 156, of which steps 9, 14 and 15 hold 107. The
        // numbers are names and not the running order: 5 requires 9. The longest way runs 6, 7, 9,
        // 5, 8, 17, 14, 15, 16, 18, 21, 19, then 13 and 20, then 27. A new step has to fit in
        // without closing a circle.
        return {
            {1, "InitAppSettings", 0.01f, {}},
            {2, "InitAnalyticsServices", 0.01f, {}, callOutside(services::InitAnalyticsServices)},
            {3, "InitM3Engine", 0.01f, {}},
            {4, "InitGPGS", 0.01f, {}, once(call(&Parts::InitGameServices))},
            {5, "InitSocialServices", 3, {9, 7}, wait(&Parts::InitSocialServices)},
            {6, "InitGameStorageController", 0.01f, {}},
            {7, "CreatePlayerInitProcess", 5, {6}, [this] { return player.CreateInitProcess(); }},
            {8, "SetPlayerSocialUid", 1, {5}},
            {9, "InitLocalLibrary", 33, {7}, wait(&Parts::InitLocalLibrary)},
            {10, "RequestTrackingAuthorization", 1, {27}},
            {11, "RequestAdvertisingId", 0.01f, {7}, call(&Parts::RequestAdvertisingId)},
            {12, "InitSyncManager", 0.01f, {5, 7, 9}},
            {13, "AddAnalyticsServices", 0.01f, {19}, callOutside(services::AddAnalyticsServices)},
            {14, "CreateAssetController", 37, {9, 17}, wait(&Parts::CreateAssetController)},
            {15, "InitAssetController", 37, {14}, [this] { return assets->ContinueInitProcess(); }},
            {16, "InitWindowManager", 0.01f, {15}, wait(&Parts::InitWindowManager)},
            {17, "CreateRequestController", 5, {7, 9, 5, 8}, call(&Parts::CreateRequestController)},
            {18, "InitRequestController", 5, {17, 12, 16}, [this] { return session->InitProcess(); }},
            {19, "InitRequestContinueController", 15, {18, 21}, [this] { return ContinueSession(); }},
            {20, "SetPlayerLocale", 0.01f, {19}, once(call(&Parts::SetPlayerLocale))},
            {21, "InitDebugLogger", 0.01f, {18}, call(&Parts::InitDebugLogger)},
            {22, "InitDebugFbLogger", 0.01f, {19}, call(&Parts::InitDebugFbLogger)},
            {23, "InitPurchasingService", 0.01f, {19}, [] { return FromSyncAction(services::InitPurchasingService); }},
            {24, "InitNotificationService", 0.01f, {setup.isReload ? 9 : 19}, call(&Parts::InitNotificationService)},
            {25, "InitHudDrop", 0.01f, {19}},
            {26, "InitHudPrice", 0.01f, {19}},
            {27, "FinalizePlayerLoad", 13, {19, 15, 20, 13}, wait(&Parts::FinalizePlayerLoad)},
            {28, "InitUi", 0.01f, {27}},
            {29, "InitSceneController", 0.01f, {27}},
            {30, "InitPlayerFrame", 0.01f, {27}, call(&Parts::InitPlayerFrame)},
            {31, "InitAudioController", 0.01f, {7}, call(&Parts::InitAudioController)},
            {32, "InitPingController", 1, {18}, wait(&Parts::InitPingController)},
            {33, "InitTutorial", 0.01f, {28, 27}},
            {34, "InitStoreReview", 0.01f, {}, once([] { return FromSyncAction(services::StoreReview::Initialize); })}};
    }

    void InitLocalLibrary(core::Action done) {
        if (!setup.isReload) trial.TakeBack();  // who signs in on the first screen goes on with the new ones
        if (!setup.locale.empty()) player.Settings().SetLocale(setup.locale);
        // Must come before the tables are loaded, since it resets the version by which the shipped
        // ones are found to be newer.
        ForgetTablesOfOtherBuilds(engine::Folder(setup.content), player.Settings(), storage);
        library.LoadDataFromLocal(done);
    }
    void InitGameServices() { services::GoogleSocialService(outside->gameServices).Initialize({}); }
    void InitSocialServices(core::Action done) {
        social.Initialize(While(this, [this, done = std::move(done)] {
            // Goes before the test below: if it clears the social id, that test sees the empty id
            // and logs out of the network in the same run.
            LogOutOnce();
            if (player.Settings().SocialId().empty()) social.Logout();  // the last run has ended before it heard of it
            done();
        }));
    }
    // The network knows the game by another number than when the oldest documents began.
    void LogOutOnce() {
        // The exchange sets the flag whatever the rest of the condition gives, so a document
        // passes this test at most once. A flag that was false gives true here if IsPlayerCreated
        // is false; from the next start on it gives false.
        const bool isOldest = !std::exchange(player.GetData().fbAppIdChangeLogout, true) && !player.IsPlayerCreated();
        if (!isOldest || player.Settings().SocialId().empty()) return;
        player.GenerateHash();  // this device's own player gets their game back
        player.Settings().SetChangedHands(true);
        // This doesn't ask for a reload, because FinalizePlayerLoad listens for changes of the id
        // only later: step 27 comes after step 5 by way of 19, 18 and 17.
        player.Settings().SetSocialId({});
    }
    void RequestAdvertisingId() {  // nothing waits for it
        outside->GetAdvertisingId(While(this, [this](const std::string& id, bool tracking, const std::string& error) {
            DEBUG_LOG("AdvertisingId={} trackingEnabled:{}, errorLog:{}", id, tracking, error);
            player.AdvertisingId = id;
        }));
    }
    void InitPlayerFrame() { meta::FramesController::Instance()->AddDefaultFrame(); }
    void InitAudioController() { core::AudioController::Init(player.Settings()); }
    void CreateAssetController(core::Action done) {
        // The action goes on to the levels, so the step is complete when both the assets and the
        // levels have been set up.
        assets->CreateInitProcess(While(this, [this, done] { levels.CreateInitProcess(done); }));
    }
    void InitWindowManager(core::Action done) {
        // The canvas comes from the first picture, which loads outside the graph of steps, so its
        // arrival can't be a requirement and is waited for here. It may also have happened long
        // ago, as when the content is exchanged.
        changes += hasCanvas.Add([this, done] {
            const ui::UiCanvas& layers = *ui::UiCanvas::Instance();
            windows = std::make_unique<ui::GameWindowManager>(layers.WindowsLayer(), layers.PendingWindowsLayer());
            // Without the atlas or the sprite the window keeps the icon it has.
            if (const auto cat = assets->GetSpriteFromAtlasByName("AvatarsAtlas", "ava_1"))
                engine::Window::Instance()->SetIcon(*cat);
            done();
        });
    }
    // Nobody shall take a development build for the one that players get.
    void ShowDevServerMark() {
        if (!core::Debug::isDebugBuild || !setup.hasPlayer) return;
        changes += hasCanvas.Add([this] {
            engine::Picture& mark = canvas->AddChild("DevServerMark").Add<engine::Picture>();
            mark.SetColor({1, 0, 0, 1});
            // It lies over the game and must not take touches meant for what is beneath it.
            mark.SetTouchable(false);
            mark.rectangle.SetAnchors({0, 0}, {1, 0});
            mark.rectangle.SetPivot({0.5f, 0});
            mark.rectangle.SetSizeDelta({8, 8});
        });
    }
    // A run without a server is offline, whatever the network says; one on this machine needs none.
    void CreateRequestController() {
        ShowDevServerMark();
        std::string host = setup.server.empty() ? core::ServerConfig::GetHostUrl() : setup.server;
        // A server counts as named if the setup or the debug configuration gives one. If neither
        // does and the run isn't a player's own, the host is cleared and the game plays offline.
        const bool isNamed = !setup.server.empty() || !core::ServerConfig::DEBUG_HOST_URL.empty();
        if (!isNamed && !setup.isPlayersOwn) host.clear();
        // An empty host forces offline, a development server forces online, and with any other
        // host the device's real state counts.
        if (host.empty() || core::ServerConfig::IsDevServer(host)) online.Force(!host.empty());
        session.emplace(player, sync, host);
        session->wantedLibver = setup.libver;
        changes += session->OnUserType.Add([this](const std::string& type) { onUserType(type); });
        // Comes after the session, which it takes by reference. That is also why it is optional
        // and not built with the other members.
        librarySwitch.emplace(player, *session, library, trial);
        changes += librarySwitch->content.OnProgress.Add(
            [this](uint64_t downloaded, uint64_t total) { onDownload(downloaded, total); });
        // Without a host the clock stays empty, which InitPingController takes as a sign to end at
        // once.
        if (host.empty()) return;  // the device's clock counts
        clock.emplace(player.OwnClock());
        // The player keeps a pointer into the optional, so the clock must neither be replaced nor
        // destroyed before the destructor has set this back to null.
        player.SetServerClock(&*clock);
    }
    std::shared_ptr<core::Process> ContinueSession() {
        auto process = std::make_shared<core::SerialProcess>();
        // In series, because the check within the first item can switch the library, and the
        // second has to see whether it did.
        process->AddItem(session->InitContinueProcess(
            [this](core::Action done) { librarySwitch->TryCheckAbTest(std::move(done)); }));
        process->AddAsyncAction([this](core::Action done) { TakeContentOfNewLibrary(std::move(done)); });
        return process;
    }
    // What is on the screen stays until all of it is there.
    void TakeContentOfNewLibrary(core::Action done) {
        if (!librarySwitch->HasSwitched()) return done();
        // Disposing takes the old controller out of its place as the current instance and clears
        // its factories, before emplace destroys it and builds the new one.
        assets->Dispose();
        assets.emplace(*this, web);
        auto showIt = While(this, [this, done] {
            // The old manager goes before the new one is made; a plain assignment would build the
            // new one while the old still stood on the same layers.
            windows.reset();
            InitWindowManager(done);
        });
        // Repeats what steps 14 and 15 do, now with the new library, and shows the result only
        // when all of it has been read.
        CreateAssetController([this, showIt] { assets->ContinueInitProcess()->Execute(showIt); });
    }
    void SetPlayerLocale() {
        // An empty locale from the server leaves the player's own in place. Step 27 requires this
        // one and starts to listen for language changes later, so the change made here doesn't ask
        // for a reload.
        if (const std::string& locale = session->GetAuthData().locale; session->IsInited() && !locale.empty())
            player.Settings().SetLocale(locale);
    }
    void InitDebugLogger() { reports.Begin(session->InitResponseControl()); }
    void InitDebugFbLogger() {
        const auto& wish = game::library::ControlLibrary::Instance()->Client()->facebook;
        if (outside->appEvents->IsInitialized())
            outside->appEvents->SetAutoLog(wish && wish->setAutoLogAppEventsEnabled);
    }
    void InitNotificationService() { notifications.emplace(); }
    // The greeting has brought the time, if all went well. Who hasn't answered it won't tell that either.
    void InitPingController(core::Action done) {
        clock && session->IsInited() ? clock->GetCachedServerTime([done](int64_t) { done(); }) : done();
    }
    void FinalizePlayerLoad(core::Action done) {
        sync.Finalize(session->InitResponseControl(), While(this, [this, done] {
                          // Activated after the sync has been finalized and before the player is,
                          // so the player's last steps already run with an active sync.
                          sync.Activate();
                          player.CreateFinalizationProcess()->Execute([this, done] {
                              // The start fills only a share of the progress bar, so its own
                              // progress is scaled to what the player sees.
                              const float progress = starting->GetProgress() * ui::WelcomeProgressbar::ShareOfStart;
                              services::GameAnalyticsController::LogEvent(
                                  services::LoadingProgressData(true, progress, "FinalizePlayerLoad"));
                              done();
                          });
                          // These three are added this late on purpose of order: earlier steps
                          // change the language and the social id themselves, and each of those
                          // changes would otherwise ask to make the game anew.
                          changes += player.Settings().OnLanguageChanged.Add([this] { onReloadWanted(); });
                          changes += player.Settings().OnSocialIdChanged.Add([this] { onReloadWanted(); });
                          changes += sync.OnDataReplaced.Add([this] { onReloadWanted(); });
                      }));
    }

    std::string Locale() const override { return game::shared::DeviceSettings::Instance()->Locale(); }
    int BundlesCacheExpiration() const override {
        return game::library::ControlLibrary::Instance()->Client()->bundlesCacheExpiration;
    }
    const game::shared::BundleLibItem* GetBundleByName(const std::string& name, bool nullAllowed) const override {
        // Hands out a plain pointer without ownership. Who needs the item for longer than the
        // current tables has to copy it.
        return game::library::BundleLibrary::Instance()->GetBundleByName(name, nullAllowed).get();
    }
    // Before any window can be made, content of the installed tables has gone from this device. Those that came with
    // the game have all of theirs with them; the server may bring the others again.
    void OpenInternetAlertWindow(core::Action onClosed) override {
        // Both tests are needed. While the content is exchanged the old windows still stand, but
        // the new controller has no interface bundle yet, so the dialog would have nothing to be
        // made from.
        if (windows && assets->MainUi()) return dialogs.OpenInternetAlertWindow(std::move(onClosed));
        // The delay keeps a bundle that fails at once from being tried over and over without a
        // pause.
        core::Juggler::Invoke(this, 1, [this, onClosed = std::move(onClosed)] {
            // Version 0 makes the shipped tables count as newer, so the next line loads them. The
            // action then tries again and looks the bundle up by its name, which now leads to the
            // item of the shipped tables.
            player.Settings().SetLibVersionCode(0);
            library.LoadDataFromLocal(onClosed);
        });
    }

    // Members are built from the top down and destroyed from the bottom up, so one that another
    // takes in its initializer has to stand above it: setup before outside, outside before
    // reports, storage before player. Moving a line can break this without an error from the
    // compiler.
    Life life;
    const Setup setup;
    engine::ShippedFiles files;
    engine::UserFolder user;
    engine::Settings settings;
    static std::shared_ptr<services::Outside> MakeOutside(const Setup& setup) {
        auto outside = std::make_shared<services::Outside>();
        services::UseTestServices(*outside, setup.testAnswers, setup.user);
        return outside;
    }
    // Services that are handed in are shared with the caller and can outlive this game; otherwise
    // test services are made from the setup.
    const std::shared_ptr<services::Outside> outside = setup.outside ? setup.outside : MakeOutside(setup);
    ErrorReports reports{outside->errors};
    const services::NativeMessages nativeMessages;
    engine::OnlineStatus online;
    engine::Speakers speakers;
    engine::Http http;
    services::FacebookSocialService social{outside->socialNetwork};
    services::SocialPictures pictures{outside->socialNetwork ? outside->socialNetwork->PictureHosts()
                                                             : std::vector<std::string>()};
    GamePrefsStorage storage;
    Player player{storage, meta::MakeAreas};
    const player::RecordedPlayer recordedPlayer{player};
    services::AnalyticsController analytics;
    player::SyncManager sync{player};
    // Empty until step 17, when the host is known. The steps that use it, such as 18 and 19,
    // require that one directly or through others.
    std::optional<player::GameRequestController> session;
    std::optional<server::PingController> clock;
    core::Juggler& juggler = engine::World::Root().AddChild("Juggler").Add<core::Juggler>();
    GameLibraryController library{player.Settings(), core::CiConfig::VersionCode};
    LibraryTrial trial{player};
    ui::ScreenWatcher& screen = engine::World::Root().AddChild("ScreenWatcher").Add<ui::ScreenWatcher>();
    // The session is still empty when this function is stored, and is looked up at each call.
    // Downloads may therefore begin only after step 17, which is why step 14 requires it.
    assets::WebAssetBundleLoadingManager web{user, [this](auto& file) { return session->GetFullStaticUrl(file); }};
    assets::AssetsDownloadDispatcher downloads;
    game::levels::LevelsDownloadDispatcher awaitedLevels;
    // Optional so that it can be replaced in place when a new library brings other content; it is
    // filled from the beginning.
    std::optional<GameAssetsController> assets{std::in_place, *this, web};
    game::levels::WebLevelLoadingManager levelDownloads{[] { return true; }};
    game::levels::LevelImporterController levels{levelDownloads,
                                                 [this](auto& file) { return session->GetFullStaticUrl(file); }};
    std::optional<LibrarySwitch> librarySwitch;
    // Both are made before the constructor's body runs, since LoadFirstPicture subscribes to them
    // there.
    std::shared_ptr<assets::AssetFactory> firstPicture = ShippedBundle("start"),
                                          firstFont = ShippedBundle(GameAssetsController::FONTS_EU_BUNDLE_ID);
    std::shared_ptr<core::Process> starting;
    engine::Ref<engine::Object> canvas;
    Signal hasCanvas;
    std::unique_ptr<ui::GameWindowManager> windows;
    ui::GameDialogs dialogs;
    std::optional<NotificationService> notifications;
    Signal ready;
    Event<> onReloadWanted;
    Event<const std::string&> onUserType;
    Event<uint64_t, uint64_t> onDownload;
    // Last, so that it is destroyed first: the subscriptions end while the events and objects they
    // belong to are still there.
    Subscriptions changes;
};

GameHost::GameHost(const Setup& setup) : _parts(std::make_unique<Parts>(setup)) {}
// Has to stand where Parts is complete, because the unique pointer deletes it here.
GameHost::~GameHost() = default;

Subscription GameHost::OnCanvas(std::function<void(assets::IAssetFactory&)> handler) {
    // The handler is kept until the canvas exists and then gets the factory that made it, so the
    // caller can take more from the same bundle.
    return _parts->hasCanvas.Add([handler = std::move(handler), &parts = *_parts] { handler(*parts.firstPicture); });
}
const std::shared_ptr<core::Process>& GameHost::Starting() const { return _parts->starting; }

Subscription GameHost::OnReady(std::function<void()> handler) { return _parts->ready.Add(std::move(handler)); }
Subscription GameHost::OnReloadWanted(std::function<void()> handler) {
    return _parts->onReloadWanted.Add(std::move(handler));
}
Subscription GameHost::OnDownload(std::function<void(uint64_t, uint64_t)> handler) {
    return _parts->onDownload.Add(std::move(handler));
}
Subscription GameHost::OnUserType(std::function<void(const std::string&)> handler) {
    return _parts->onUserType.Add(std::move(handler));
}
bool GameHost::IsReady() const { return _parts->ready.Happened(); }

std::filesystem::path ShippedContent() {
    // On Linux this link leads to the running program, so the content is found beside it whatever
    // the working directory is: a program at /opt/game/run gives /opt/game/content. It throws if
    // the link can't be resolved.
    return std::filesystem::canonical("/proc/self/exe").parent_path() / "content";
}

std::filesystem::path UserPlace() {
    // A variable that is set but empty counts as not set.
    if (const char* place = std::getenv("XDG_DATA_HOME"); place && *place)
        return std::filesystem::path(place) / "zembrel";
    const char* home = std::getenv("HOME");
    // With HOME as /home/me the place lies under /home/me/.local/share; without HOME it lies under
    // the working directory. The path is only put together here, and no folder is made.
    return std::filesystem::path(home && *home ? home : ".") / ".local/share/zembrel";
}

}  // namespace game::host
