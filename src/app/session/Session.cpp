#include "app/session/Session.h"

namespace app {

Session::Session(const game::host::GameHost::Places& places, const FirstLevel& first) : _host(places) {
    _start = _host.OnReady([this, first] {
        try {
            _flow = std::make_unique<GameFlow>(first);
        } catch (...) {
            _failure = std::current_exception();
        }
    });
}

bool Session::IsPlaying() const {
    if (_failure) std::rethrow_exception(_failure);
    return _flow && _flow->IsScenePlaying();
}

}  // namespace app
