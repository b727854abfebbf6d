#pragma once
#include "game/assets/DownloadDispatcher.h"
#include "game/library/map/LevelLibrary.h"

namespace game::levels {

// The book of level files that the player waits for. It is kept as long as the game runs, for whoever downloads many at
// once; a single level comes in a moment, behind the curtain, and isn't entered.
class LevelsDownloadDispatcher final : public assets::DownloadDispatcher<library::LevelLibItem> {
public:
    static LevelsDownloadDispatcher* Instance() { return InstanceOf<LevelsDownloadDispatcher>::Current(); }
    void AddLevel(const library::LevelLibItem& item) { Add(item); }

private:
    InstanceOf<LevelsDownloadDispatcher> _instance{this};
};

}  // namespace game::levels
