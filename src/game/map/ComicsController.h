#pragma once
#include "game/library/map/LevelLibrary.h"
#include "game/library/map/ZoneLibrary.h"

namespace game::map {

// Opens the next zone with its comic once the last level of one is won.
class ComicsController {
public:
    void TryShowComics(const library::LevelLibItem& level);  // whose stars have just landed

private:
    static bool FinishesZone(const library::LevelLibItem& level, const library::ZoneLibItem& zone);
};

}  // namespace game::map
