/*
 * Mirrors the old web game's save as nested structs, one for each part, whose fields are listed
 * for JSON beside them. PlayerData carries one of these as oldData. ConverOldWebData builds a new
 * document from parts of it, and SetOldWebSettings applies the settings on their own.
 */
#pragma once
#include "game/player/document/SocialData.h"

namespace game::player {

// What the server keeps of a player of the old web game, until it is converted.
struct WebPlayerOldData {
    struct Lives {
        int count = 0, maxBase = 0, maxTemp = 0, lastAutoIncrementStamp = 0;
        bool hasReservedLife = false;
        FIELDS(count, maxBase, maxTemp, lastAutoIncrementStamp, hasReservedLife)
    };
    struct Levels {
        bool isPlayingLevel = false;
        // The order is that of a finished level; the level to play is one more.
        int lastCompletedLevelOrder = 0, lastPlayedStamp = 0, totalStars = 0;
        std::vector<uint32_t> completed;  // stars of each level
        FIELDS(isPlayingLevel, lastCompletedLevelOrder, lastPlayedStamp, totalStars, completed)
    };
    struct DailyBonus {
        int currentDayIndex = 0, lastPickupTime = 0;
        FIELDS(currentDayIndex, lastPickupTime)
    };
    struct Currency {
        int currencyId = 0, count = 0;
        FIELDS(currencyId, count)
    };
    struct Money {
        std::vector<Currency> currencyCounts{{1, 0}};
        FIELDS(currencyCounts)
    };
    struct Boost {
        int boostId = 0, count = 0;
        FIELDS(boostId, count)
    };
    struct Boosts {
        std::vector<Boost> boosts;
        FIELDS(boosts)
    };
    struct Buff {
        // The end isn't stored: it is startStamp plus duration. The conversion takes itemId 6 to
        // 13 as infinite lives.
        int itemId = 0, count = 0, startStamp = 0, duration = 0;
        FIELDS(itemId, count, startStamp, duration)
    };
    struct Buffs {
        std::vector<Buff> buffList;
        FIELDS(buffList)
    };
    struct Tutorial {
        std::string data;
        bool isTutorial = false;
        FIELDS(data, isTutorial)
    };
    struct Statues {
        std::vector<int> completedList;
        FIELDS(completedList)
    };
    struct Frames {
        int current = 0;
        // Ids in the old numbering, which the conversion maps to new ones.
        std::vector<int> list;
        // The names in the text must keep the order of the members after them.
        void Fields(JsonFields& fields) { fields.All("current, list", current, list); }
    };
    struct Settings {
        bool musicEnabled = false, soundEnabled = false;
        int musicVolume = 0, soundVolume = 0;
        FIELDS(musicEnabled, soundEnabled, musicVolume, soundVolume)
    };

    Lives lives;
    Levels levels;
    DailyBonus dailyBonus;
    Money moneyData;
    Boosts boostData;
    Buffs buffData;
    Tutorial tutorialData;
    Statues statueData;
    Frames frameData;
    // This type belongs to the new document too, so a change to its fields changes both formats.
    AvatarsData avatarsData;
    Settings settings;
    FIELDS(lives, levels, dailyBonus, moneyData, boostData, buffData, tutorialData, statueData, frameData, avatarsData,
           settings)
};

}  // namespace game::player
