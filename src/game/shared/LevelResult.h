#pragma once

namespace game::shared {

// How a round has ended.
struct LevelResult {
    bool isVictory = false;
    int starsAquaired = 0;
    bool fromAutoEvent = false;  // it was played for the event that goes on by itself, not for the saga
};

}  // namespace game::shared
