#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

#include "player/Game.h"

struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Does a step such as "win:2". What the game would refuse is said in one line, and changes nothing.
std::string TakeStep(Game& game, std::string_view step);
std::string StepsHelp();
