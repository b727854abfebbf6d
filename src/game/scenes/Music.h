#pragma once
#include <string>

namespace game::scenes {

// One piece sounds at a time, whatever scene asked for it.
void PlayMusic(const std::string& clipName);
void PlayMapMusic();  // one of the map's pieces

}  // namespace game::scenes
