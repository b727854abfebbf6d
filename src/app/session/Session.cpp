/*
 * Builds the game, wires it to its surroundings and builds it again on request. Begin makes a
 * GameHost and subscribes to its stages: the canvas brings the question templates and the welcome
 * screen, and readiness brings the tutorial and the GameFlow. A reload ends these in one poll of
 * the devices and calls Begin in a later one, while the questions, the map popups and the setup
 * live on.
 */
#include "app/session/Session.h"

#include "core/device/Plugins.h"
#include "engine/device/Later.h"
#include "game/app/WelcomeScreen.h"
#include "game/assets/IAssetFactory.h"
#include "game/host/LibraryTrial.h"
#include "game/tutorial/TutorialController.h"
#include "services/Outside.h"
#include "ui/framework/UiCanvas.h"

namespace app {

Session::Session(const game::host::GameHost::Setup& setup, const FirstLevel& first)
    : _setup(setup), _hasTutorial(first.hasTutorial), _touch(first.touch), _devtools(setup.hasPlayer) {
    // Seed and outside come before Begin, which hands the setup to the host.
    game::player::SessionGameSettings::DebugSetSeed = first.seed;
    _setup.outside = MakeOutside();
    Begin(first);
}

Session::~Session() = default;

std::shared_ptr<services::Outside> Session::MakeOutside() {
    auto outside = std::make_shared<services::Outside>();
    services::UseTestServices(*outside, _setup.testAnswers, _setup.user);
    // The wrapper takes the plugins that are there already, so this has to follow UseTestServices.
    if (_setup.printsPlugins) outside->plugins = std::make_shared<core::PrintedPlugins>(outside->plugins);
    // Without a player nobody could answer a panel, so the test answers stay in place.
    if (!_setup.hasPlayer) return outside;
    outside->UseDesktop();
    outside->ask = [this](auto& title, auto& answers, auto onAnswer) {
        _questions.Ask(title, answers, std::move(onAnswer));
    };
    outside->showAdvert = [this](auto onEnd) { _questions.ShowAdvert(std::move(onEnd)); };
    return outside;
}

void Session::Begin(const FirstLevel& first) {
    _host = std::make_unique<game::host::GameHost>(_setup);
    // The host has been given these already. Clearing them makes them count for one start only,
    // unless a reload wish sets the version again.
    _setup.locale.clear();  // from now on the player's choice counts
    _setup.libver.reset();
    _setup.isReload = true;
    _reloadWanted = _host->OnReloadWanted([this] { TryReloadGame({}); });
    _userType = _host->OnUserType([this](const std::string& type) { _devtools.OnAuthorized(type); });
    // The handlers run after Begin may have returned, so they copy what they need of first instead
    // of keeping the reference.
    _canvas = _host->OnCanvas([this, isLevel = first.IsAsked()](auto& firstPicture) {
        _questions.TakeTemplates(firstPicture);
        _devtools.OnCanvas();
        if (!isLevel) ShowWelcomeScreen(firstPicture);
    });
    _download = _host->OnDownload(game::app::WelcomeScreen::ShowDownload);
    _start = _host->OnReady([this, first] {
        try {
            if (_hasTutorial) _tutorial = std::make_unique<game::tutorial::TutorialController>();
            _flow = std::make_unique<GameFlow>(first, _mapPopups);
            _firstScene = _flow->OnFirstScene.Add([] { game::host::LibraryTrial::Instance()->Pass(); });
        } catch (...) {
            // Kept for IsPlaying, which throws it to whoever asks, outside the host's callback.
            _failure = std::current_exception();
        }
    });
}

// While all else comes.
void Session::ShowWelcomeScreen(game::assets::IAssetFactory& firstPicture) {
    auto& welcome = *firstPicture.InstantiateObject<game::app::WelcomeScreen>(
        "WelcomeScreen", &ui::UiCanvas::Instance()->WelcomeLayer());
    welcome.Show();
    welcome.SetLoadingProcess(_host->Starting(), 0, ui::WelcomeProgressbar::ShareOfStart);
}

void Session::TryPlayCertainLevel(const game::shared::LevelWish& wish) {
    // A wish that comes before the game is ready, or during a reload, is dropped.
    if (_flow) _flow->TryPlayCertainLevel(wish);
}

// What is ended in one frame has gone for good in the next.
void Session::TryReloadGame(const game::shared::ReloadWish& wish) {
    // Wishes are noted even if a reload is under way: a second call that comes before Begin still
    // has its say, but doesn't start another reload.
    if (wish.libver) _setup.libver = wish.libver;
    if (wish.forgetServer) _setup.server.clear();
    if (_reload) return;
    _reload = engine::OnPollDevices().Add([this] {
        if (_host) {
            // The subscriptions go first, so that no handler runs into a half-ended game. Then the
            // tutorial goes before the flow, and the flow before the host they were built on.
            _start = _canvas = _reloadWanted = _userType = _download = nullptr;
            _tutorial.reset();
            _flow.reset();
            _host.reset();
            return;
        }
        // Frees _reload for a new wish, and keeps this handler alive until it has run to its end.
        const Subscription thisCall = std::move(_reload);
        try {
            Begin({.playsAtOnce = true, .touch = _touch});
        } catch (...) {  // its folder may have gone
            _failure = std::current_exception();
        }
    });
}

bool Session::IsPlaying() const {
    if (_failure) std::rethrow_exception(_failure);
    return _flow && _flow->IsScenePlaying();
}

}  // namespace app
