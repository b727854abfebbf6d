#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/library/map/LevelLibrary.h"
#include "game/library/prompts/TutorialStepLibrary.h"

namespace engine {
class Template;
}

// What the table of the tutorial and the scripts of the levels want from each other, and whether each script can be
// played.
std::vector<std::string> CheckTutorial(
    const std::function<std::string(const game::library::LevelLibItem& level)>& readLevel);

// The steps whose text is too long for the paper it stands on.
std::vector<std::string> CheckBubbles(const engine::Template& bubble,
                                      const std::vector<game::library::TutorialStepLibItem>& steps);
