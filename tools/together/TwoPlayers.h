#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "engine/Stage.h"

// Two games on one server, each a process of its own, played by touch.
namespace together {

// One founds a clan, the other asks to join and is let in, they talk, and one life goes from one to the other. After
// each stage `onStage` is told, in the game of that player. Throws if it doesn't go on. The program must have no window
// and no thread yet.
using OnStage = std::function<void(const std::string& player, const engine::Stage& stage, const std::string& title)>;
void PlayInOneClan(const std::filesystem::path& folder, const OnStage& onStage);

}  // namespace together
