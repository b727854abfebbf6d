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
    uint32_t LevelId = 0;  // the level that comes next; 0: none is planned
    shared::LevelType LevelType{};
    bool fromAutoEvent = false;
    FIELDS(LevelId, LevelType, fromAutoEvent)
};
// What a celebration is going to end with: the next start counts it if the program ends first.
struct KeptWin {
    int levelId = 0;  // 0: there is none
    int stars = 0, turnsLeft = 0;
    bool fromAutoEvent = false;
    FIELDS(levelId, stars, turnsLeft, fromAutoEvent)
};
struct LevelData {
    bool isPlayingLevel = false;  // whether a level is being played; at the next start: the program has ended in one
    uint32_t currentLevelOrder = 1;
    std::vector<uint32_t> currentBonusLevelOrders;  // bonus levels that were won, by their points on the map
    int lastPlayedSeed = 0;
    uint32_t totalStars = 0;
    uint32_t rating = 0;          // the player's rating on the server
    std::vector<uint32_t> stars;  // the stars of the saga's levels, in their order
    std::vector<BonusStarItem> bonusStars;
    std::vector<PlayingLevel> playingLevels;
    std::vector<uint32_t> getedDropLevelIds;  // ids of levels whose reward was taken
    uint32_t failStreak = 0;
    PlannedLevelInfo plannedLevel;
    // Whether the stars of bonus levels were taken out of totalStars, of which they once were part.
    bool removedBonusStars = false;
    KeptWin keptWin;  // counts only while a level is being played
    FIELDS(isPlayingLevel, currentLevelOrder, currentBonusLevelOrders, lastPlayedSeed, totalStars, rating, stars,
           bonusStars, playingLevels, getedDropLevelIds, failStreak, plannedLevel, removedBonusStars, keptWin)
};

struct StatueItem {
    int id = 0;
    bool isCollected = false, isDropGot = false;
    FIELDS(id, isCollected, isDropGot)
};
struct StatuesData {
    std::vector<StatueItem> statues;
    bool statuesCleaned = false;  // whether the statues of a document from the old web game have been cleared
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
    int id = 0;  // the test's id; 0: the player is in none
    std::string libver, track;
    FIELDS(id, libver, track)

    // These say whether anything has changed.
    bool SetData(int newId, const std::string& newLibver, const std::string& newTrack);
    bool SetMainMode() { return SetData(0, "null", ""); }
    bool SetAbMode(int abId, const std::string& abLibver, const std::string& abTrack) {
        return SetData(abId, abLibver, abTrack);
    }
};

}  // namespace game::player
