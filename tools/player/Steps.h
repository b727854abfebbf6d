#pragma once
#include <string>
#include <string_view>

#include "devtools/steps/Step.h"
#include "player/Game.h"

using devtools::Failure;

// Does a step such as "win:2", or one that concerns the game around the player: the time that passes, its start and
// end.
std::string TakeStep(Game& game, std::string_view step);
std::string StepsHelp();
