#pragma once
#include "base/Event.h"
#include "match3/core/LevelRound.h"

namespace game::match3scene {

// The round's clock: each frame it hands on the whole milliseconds that have passed.
class M3EngineUpdater {
public:
    explicit M3EngineUpdater(match3::LevelRound& round) : _levelRound(round) {}
    void Start();  // starts the clock at 0
    void Stop() { _update = nullptr; }
    // Has so much time pass at once, or less: as long as it is wanted.
    void Hurry(int milliseconds, const std::function<bool()>& isWanted);
    double passedTime = 0;  // the milliseconds that have passed, ahead of the round's time by less than one

private:
    match3::LevelRound& _levelRound;
    Subscription _update;
};

}  // namespace game::match3scene
