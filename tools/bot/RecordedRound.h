#pragma once
#include <filesystem>
#include <string>

#include "match3/core/Replay.h"

// A round that tests/match3/rounds has a record of: its level, and what was done in it.
struct RecordedRound {
    explicit RecordedRound(const std::filesystem::path& file);

    std::string level;  // the level's text as the game reads it
    match3::Replay replay;
};
