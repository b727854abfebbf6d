#pragma once
#include <string>

#include "engine/draw/Sprite.h"

namespace ui::LevelGoalSpriteFactory {

// The picture of what a level asks for; null for what has none. A mechanic can count several kinds: for plain tiles
// `subId` is the colour.
engine::SpritePtr GetGoalSprite(int providerMechId, int subId);

std::string GetGoalImageName(int providerMechId, int subId);  // the name of that picture; empty for what has none

}  // namespace ui::LevelGoalSpriteFactory
