#pragma once
#include <memory>
#include <optional>
#include <string>

#include "base/InstanceOf.h"

namespace match3 {
class Replay;
}

namespace game::shared {

enum class OpenFrom { None = 0, FromPillow = 1, FromGamePanel = 2, FromLevelWin = 3, FromStatue = 4 };

// A level that the player is to be offered.
struct LevelWish {
    int levelId = 0;
    OpenFrom from = OpenFrom::None;
    int eventNumber = 0;     // the level's number among the endless ones; 0: it is a level of the map
    bool debugMode = false;  // a developer's start: it costs and brings nothing
    std::shared_ptr<const match3::Replay> replay = {};
};

struct ReloadWish {
    std::optional<std::string> libver = {};  // the version of the tables to change to; empty: the usual ones
    bool forgetServer = false;  // from now on the stored server counts, not the one that was named at the start
};

// What windows, panels and the map ask of the game as a whole.
class IApp {
public:
    static IApp* Instance() { return InstanceOf<IApp>::Current(); }
    virtual ~IApp() = default;

    virtual void TryPlayCertainLevel(const LevelWish& wish) = 0;  // opens the level's start window
    virtual void TryReloadGame(const ReloadWish& wish) = 0;       // the whole game is made anew within the next frames

private:
    InstanceOf<IApp> _instance{this};
};

}  // namespace game::shared
