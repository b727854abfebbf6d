#pragma once
#include <string>

#include "game/library/map/LevelLibrary.h"

namespace ui {

// What players call the level: by its number on the map, or by the statue that it frees.
std::string LevelTitle(const game::library::LevelLibItem& level, int eventNumber = 0);

}  // namespace ui
