#pragma once

namespace game::shared {

// How a round has ended.
struct LevelResult {
    bool isVictory = false;
    int starsAquaired = 0;
    bool fromAutoEvent = false;  // the round was one of the endless levels, not of the saga
};

}  // namespace game::shared
