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
    library::Row<library::BoostLibItem> extraStartBoost;  // won beside them; may be null
    int eventNumber = 0;                                  // its number in the endless event; 0: a level of the saga
    engine::SpritePtr background = {};                    // in place of its zone's, if there is one
    bool freeStartBoosts = false;                         // the player keeps what it takes along
    bool debugMode = false;  // a developer's start: it leaves no trace in the player's game
    bool disableBg = false;
    std::shared_ptr<const match3::Replay> replay;  // a recorded round instead of a new one
};

using shared::LevelResult;

}  // namespace game::match3scene
