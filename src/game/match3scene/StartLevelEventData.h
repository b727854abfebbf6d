#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Sprite.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/shop/BoostLibrary.h"
#include "game/shared/LevelResult.h"

namespace match3 {
class Replay;
}

namespace game::match3scene {

// What a level is started with.
struct StartLevelEventData {
    library::Row<library::LevelLibItem> level;
    std::string levelText = {};  // to be played in place of the level's file, if there is one
    std::vector<library::Row<library::BoostLibItem>> startBoosts;
    // A start boost that was won beside the chosen ones; null: none.
    library::Row<library::BoostLibItem> extraStartBoost;
    int eventNumber = 0;                // the level's number in the endless event; 0: it is a level of the saga
    engine::SpritePtr background = {};  // a background in place of that of the level's zone; null: the zone's
    bool freeStartBoosts = false;       // start boosts cost nothing: the player keeps them
    bool debugMode = false;             // a developer's start: it leaves no trace in the player's game
    bool disableBg = false;
    std::shared_ptr<const match3::Replay> replay;  // a recorded round instead of a new one
};

using shared::LevelResult;

}  // namespace game::match3scene
