#pragma once
#include "game/player/PlayerSubcontroller.h"

namespace game::meta {

// The player's further areas, each after those that it asks in its Init.
player::Areas MakeAreas();

}  // namespace game::meta
