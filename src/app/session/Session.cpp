#include "app/session/Session.h"

#include "engine/device/Later.h"
#include "game/app/WelcomeScreen.h"

namespace app {

Session::Session(const game::host::GameHost::Places& places, const FirstLevel& first) : _places(places) {
    Begin(first);
    _places.locale.clear();  // from now on the player's choice counts
    _places.libver.reset();
}

void Session::Begin(const FirstLevel& first) {
    _host = std::make_unique<game::host::GameHost>(_places);
    _reloadWanted = _host->OnReloadWanted([this] { Reload(); });
    _download = _host->OnDownload(game::app::WelcomeScreen::ShowDownload);
    _start = _host->OnReady([this, first] {
        try {
            _flow = std::make_unique<GameFlow>(first, _mapPopups);
        } catch (...) {
            _failure = std::current_exception();
        }
    });
}

// What is ended in one frame has gone for good in the next.
void Session::Reload() {
    if (_reload) return;
    _reload = engine::OnPollDevices().Add([this] {
        if (_host) {
            _start = _reloadWanted = _download = nullptr;
            _flow.reset();
            _host.reset();
            return;
        }
        const Subscription thisCall = std::move(_reload);
        Begin({.playsAtOnce = true});
    });
}

bool Session::IsPlaying() const {
    if (_failure) std::rethrow_exception(_failure);
    return _flow && _flow->IsScenePlaying();
}

}  // namespace app
