#pragma once
#include <optional>
#include <string>

#include "match3/core/Level.h"
#include "match3/core/LevelRound.h"

// Lets the bot play a level, to see how hard it is. It doesn't look at the goals: people win more often.
class Judge {
public:
    explicit Judge(const std::string& levelText);  // throws if it is no level

    std::optional<int> Play(int seed);  // the turns left when all goals were reached; nothing if they weren't

private:
    match3::Level _level;
    match3::LevelRound _round;
};
