#pragma once
#include <functional>

#include "base/Event.h"
#include "engine/draw/Sprite.h"

namespace ui {

// The player's account in a social network, by which the game is the same on each device. Who signs in or out is
// another player from then on: the game is made anew with that one's document.
bool CanSignIn();  // whether there is a social network, and nobody has signed in
bool IsSignedIn();
// Signs in; false: it came to nothing, and the player knows why. A recorded login is told to analytics.
void SignIn(std::function<void(bool)> onDone, bool isRecorded = false);
// Gives up a login that the player doesn't want to wait for any longer. False: nobody waits for one; it may have
// something to ask.
bool StopSigningIn();
void SignOut();

// The player's own face there; null if there is none. Dropping what this returns gives up.
[[nodiscard]] Subscription GetPicture(int width, int height, std::function<void(engine::SpritePtr)> onDone);

}  // namespace ui
