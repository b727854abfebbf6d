#pragma once
#include "game/match3scene/Match3Scene.h"

namespace ui {

// The round of the level on the screen.
inline match3::MechApi& CurrentRound() { return *game::match3scene::Match3Scene::Instance()->LevelRound()->MechApi(); }

}  // namespace ui
