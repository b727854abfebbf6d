#pragma once
#include "base/Json.h"

namespace game::shared {

// The list of the level files that come with the game. They lie beside it, with "_" for each "/" of their names.
struct LevelsCacheInfo {
    static constexpr const char* FILE_NAME = "LevelsCacheInfo.txt";
    struct LevelInfo {
        int level = 0;         // its place on the map
        std::string fileName;  // as the table of levels has it
        FIELDS(level, fileName)
    };

    std::vector<LevelInfo> _levels, _eventLevels;
    FIELDS(_levels, _eventLevels)
};

}  // namespace game::shared
