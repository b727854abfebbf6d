/*
 * Gives the round its time: frames add up as fractions of a millisecond, and Hurry adds whole
 * steps to the same sum.
 */
#include "game/match3scene/M3EngineUpdater.h"

#include "core/Juggler.h"
#include "engine/Clock.h"

namespace game::match3scene {

void M3EngineUpdater::Start() {
    passedTime = 0;
    _update = core::Juggler::AddUpdateHandler([this] {
        passedTime += engine::Clock::Instance().Delta() * 1000;
        // With passedTime at 33.4 and the round at 16, it gets 17; the 0.4 waits.
        _levelRound.Update(static_cast<int>(passedTime) - _levelRound.PassedTime());
    });
}

void M3EngineUpdater::Hurry(int milliseconds, const std::function<bool()>& isWanted) {
    constexpr int Step = match3::LevelRound::UPDATE_STEP_TIME;
    for (; milliseconds > 0 && isWanted(); milliseconds -= Step) {
        passedTime += Step;
        _levelRound.Update(Step);
    }
}

}  // namespace game::match3scene
