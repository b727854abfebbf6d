#pragma once
#include <string>

#include "game/library/map/LevelLibrary.h"

namespace ui {

// What players call it: its number on the map, or the statue that it frees.
std::string LevelTitle(const game::library::LevelLibItem& level, int eventNumber = 0);

}  // namespace ui
