#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/library/map/LevelLibrary.h"

// What the table of the tutorial and the scripts of the levels want from each other, and whether each script can be
// played.
std::vector<std::string> CheckTutorial(
    const std::function<std::string(const game::library::LevelLibItem& level)>& readLevel);
