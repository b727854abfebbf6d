#pragma once
#include <string>

namespace game::scenes {

// Plays a piece in place of the one that sounds, whichever scene has asked for that.
void PlayMusic(const std::string& clipName);
void PlayMapMusic();  // plays one of the map's pieces, by chance

}  // namespace game::scenes
