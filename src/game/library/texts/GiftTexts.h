/*
 * Holds the words for daily gifts, the slot, chests and events, one record for each. Two of the
 * records share their type and member names with records in HudTexts, but their strings are kept
 * apart.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of daily gifts, chests and events.
struct GiftTexts {
    TEXTS(Daily, daily, title, description, takeBtn, takeWithBonusBtn, day);
    TEXTS(Slot, slot, title, takeButton, freeSpinWait);
    TEXTS(UpdateReward, updateReward, takeButton);
    TEXTS(ChestForLevel, chestForLevel, title, description, nextBtn);
    TEXTS(ChestForStars, chestForStars, title, description, nextBtn);
    TEXTS(AutoEvent, autoEvent, btn);
    FIELDS(daily, slot, updateReward, chestForLevel, chestForStars, autoEvent)
};

}  // namespace game::library
