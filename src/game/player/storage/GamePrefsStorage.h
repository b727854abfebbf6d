#pragma once
#include "base/InstanceOf.h"
#include "core/storage/Storage.h"

namespace game::player {

// Where the game keeps the player's document, the settings of this device and what else has to last.
class GamePrefsStorage final : public core::PlayerPrefsStorage {
public:
    static GamePrefsStorage* Instance() { return InstanceOf<GamePrefsStorage>::Current(); }
    GamePrefsStorage();

private:
    InstanceOf<GamePrefsStorage> _instance{this};
};

}  // namespace game::player
