#pragma once
#include "base/Json.h"
#include "game/shared/LevelType.h"

// How far the player has come, and the rewards of coming further.
namespace game::player {

struct BonusStarItem {
    int levelOrder = 0, starsCount = 0;
    FIELDS(levelOrder, starsCount)
};
struct PlayingLevel {
    uint32_t levelId = 0, countPlaying = 0;
    FIELDS(levelId, countPlaying)
};
struct PlannedLevelInfo {
    uint32_t LevelId = 0;  // 0: none is planned
    shared::LevelType LevelType{};
    bool fromAutoEvent = false;
    FIELDS(LevelId, LevelType, fromAutoEvent)
};
struct LevelData {
    bool isPlayingLevel = false;  // also at the next start, when the program ended in a level
    uint32_t currentLevelOrder = 1;
    std::vector<uint32_t> currentBonusLevelOrders;  // won ones, by their point on the map
    int lastPlayedSeed = 0;
    uint32_t totalStars = 0;
    uint32_t rating = 0;          // the server's
    std::vector<uint32_t> stars;  // of the saga's levels, in their order
    std::vector<BonusStarItem> bonusStars;
    std::vector<PlayingLevel> playingLevels;
    std::vector<uint32_t> getedDropLevelIds;  // whose reward was taken
    uint32_t failStreak = 0;
    PlannedLevelInfo plannedLevel;
    bool removedBonusStars = false;  // they were once part of totalStars
    FIELDS(isPlayingLevel, currentLevelOrder, currentBonusLevelOrders, lastPlayedSeed, totalStars, rating, stars,
           bonusStars, playingLevels, getedDropLevelIds, failStreak, plannedLevel, removedBonusStars)
};

struct StatueItem {
    int id = 0;
    bool isCollected = false, isDropGot = false;
    FIELDS(id, isCollected, isDropGot)
};
struct StatuesData {
    std::vector<StatueItem> statues;
    bool statuesCleaned = false;  // the document came from the old web game
    FIELDS(statues, statuesCleaned)
};

struct TutorialData {
    std::vector<int> closedStepIds;
    FIELDS(closedStepIds)
};

struct DailyData {
    int currentDayIndex = 0;
    int64_t lastPickupTime = 0;
    int weekIndex = 0;
    bool isFirstOpenWindowExist = false;
    FIELDS(currentDayIndex, lastPickupTime, weekIndex, isFirstOpenWindowExist)
};

struct ChestsData {
    int newStarsGet = 0, lastLevelProgressChestGet = 0;
    FIELDS(newStarsGet, lastLevelProgressChestGet)
};

// The test that this player takes part in, with its version of the tables.
struct ABTestData {
    int id = 0;  // 0: none
    std::string libver, track;
    FIELDS(id, libver, track)

    // They return whether that changed anything.
    bool SetData(int newId, const std::string& newLibver, const std::string& newTrack);
    bool SetMainMode() { return SetData(0, "null", ""); }
    bool SetAbMode(int abId, const std::string& abLibver, const std::string& abTrack) {
        return SetData(abId, abLibver, abTrack);
    }
};

}  // namespace game::player
