/*
 * Starts a LevelRunner once the host is ready; if that throws, the exception is kept and thrown
 * again whenever IsPlaying is asked.
 */
#include "app/level/LevelGame.h"

namespace app {

LevelGame::LevelGame(const game::host::GameHost::Places& places, const FirstLevel& first) : _host(places) {
    _start = _host.OnReady([this, first] {
        try {
            _level = std::make_unique<LevelRunner>(first);
        } catch (...) {
            _failure = std::current_exception();
        }
    });
}

bool LevelGame::IsPlaying() const {
    if (_failure) std::rethrow_exception(_failure);
    return _level && _level->IsScenePlaying();
}

}  // namespace app
