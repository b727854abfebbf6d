/*
 * Holds the words for overlays that cover the game and for short calls above the board, a record
 * for each, with no choice of wording made here.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of overlays, and of what is said above the board.
struct OverlayTexts {
    TEXTS(Welcome, welcome, playBtn, fbBtn);
    TEXTS(Comics, comics, newLocation, button);
    TEXTS(Popup, popup, noMoves, reshuffle, oneMoreGoal, comboEffect, multiMatch);
    TEXTS(Tap, tap, tapSkip);
    TEXTS(Reward, reward, title, btn);
    TEXTS(ZoneReward, zoneReward, title, descriptionZonePassed, btn, adsBtn);
    TEXTS(LevelComplete, levelComplete, top, bottom);
    TEXTS(LevelStart, levelStart, title);
    // The three infos are named strings, not a list, so their number is fixed by this line.
    TEXTS(PiggyInfo, piggyInfo, title, description, firstInfo, secondInfo, thirdInfo, closeBtn);
    FIELDS(welcome, comics, popup, tap, reward, zoneReward, levelComplete, levelStart, piggyInfo)
};

}  // namespace game::library
