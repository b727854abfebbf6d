/*
 * Defines the records that the document keeps of events: a common part, and two kinds that derive
 * from it and add their own progress. Each struct names its members again for JSON, the derived
 * ones after those of EventItem.
 */
#pragma once
#include "base/Json.h"

// The events that this player takes part in.
namespace game::player {

struct EventItem {  // what the document keeps of every event
    bool isActiveState = false;
    int lastWindowShowTime = 0, beginEventDate = 0, beginEventDateLastIteration = 0, stateEndServerTime = 0;
    int eventId = 0;
    FIELDS(isActiveState, lastWindowShowTime, beginEventDate, beginEventDateLastIteration, stateEndServerTime, eventId)
};

struct AutoEventItem : EventItem {
    int lastProcessedDifficultyCurveIndex = 0;
    std::vector<int> completedAutoEventLevels;
    int currentPlayedLevel = 0, currentPlayedLevelIndex = 0;
    FIELDS_AFTER(EventItem, lastProcessedDifficultyCurveIndex, completedAutoEventLevels, currentPlayedLevel,
                 currentPlayedLevelIndex)
};

// A new record starts with a free spin at hand, and its paid spins are numbered from 1.
struct RouletteEventItem : EventItem {
    int paidSpinIndex = 1;
    bool isFirstPaidSpinDone = false, isFirstOpenWindowExist = false, endBuyPaying = false, isFreeSpinAvailable = true;
    FIELDS_AFTER(EventItem, paidSpinIndex, isFirstPaidSpinDone, isFirstOpenWindowExist, endBuyPaying,
                 isFreeSpinAvailable)
};

}  // namespace game::player
