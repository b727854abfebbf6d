#pragma once
#include <functional>

#include "engine/draw/Sprite.h"

namespace ui {

// The player's account in a social network, by which the game is the same on each device.
void SignIn(std::function<void(bool)> onDone);  // false: it came to nothing
void SignOut();
bool IsSignedIn();
// The player's own face there; null if there is none.
void GetPicture(int width, int height, std::function<void(engine::SpritePtr)> onDone);

}  // namespace ui
