#pragma once
#include <algorithm>

#include "base/Json.h"
#include "game/shared/LevelType.h"

namespace game::shared {

// The list of the level files that come with the game. They lie beside it, with "_" for each "/" of their names.
struct LevelsCacheInfo {
    static constexpr const char* FILE_NAME = "LevelsCacheInfo.txt";
    struct LevelInfo {
        int level = 0;         // the level's number on the map
        std::string fileName;  // the name that the table of levels gives the file
        FIELDS(level, fileName)
    };

    std::vector<LevelInfo> _levels, _eventLevels;
    FIELDS(_levels, _eventLevels)

    bool HasInfo(std::string_view fileName, LevelType levelType) const {
        return std::ranges::count(Levels(levelType), fileName, &LevelInfo::fileName) > 0;
    }
    bool HasLevelInfo(int level, LevelType levelType) const {
        return std::ranges::count(Levels(levelType), level, &LevelInfo::level) > 0;
    }

private:
    const std::vector<LevelInfo>& Levels(LevelType levelType) const {
        return levelType == LevelType::Event ? _eventLevels : _levels;
    }
};

}  // namespace game::shared
