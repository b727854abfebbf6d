/*
 * Holds the words for the windows before, during and after a level. Most are flat records made by
 * TEXTS; outOfTurns is written out, because it has a window of its own inside.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of all that opens around a level.
struct LevelTexts {
    TEXTS(StartLevel, startLevel, buyRightNow, playButton, firstBoostHint, secondBoostHint, thirdBoostHint,
          bombAndLineHint, watchBtn);
    TEXTS(Quit, quit, description);
    // The loose strings and the nested record both have to be named in this struct's own FIELDS;
    // the outer one sees only outOfTurns.
    struct OutOfTurns {
        std::string title, conditions, addTurns, postBtn, adBtn, buyBtn;
        TEXTS(ConfirmWindow, confirmWindow, title, question, questionWithLife, cancel, apply);
        FIELDS(title, conditions, addTurns, postBtn, adBtn, buyBtn, confirmWindow)
    } outOfTurns;
    TEXTS(ExitLevel, exitLevel, title, exitButton, description, infinityLivesDescription);
    TEXTS(LevelDone, levelDone, title, playBtn);
    TEXTS(LevelFailed, levelFailed, title, level, selectBoosters, replayButton);
    // Both ways to lose share this record: each has its own title and description, and
    // conditionLabel serves the two. The member is levelFailByMech, and FIELDS goes by that name,
    // not by the type's.
    TEXTS(LevelFailedByMech, levelFailByMech, timerBombTitle, timerBombDescription, conditionLabel, snitchTitle,
          snitchDescription);
    TEXTS(LastLevelAlert, lastLevelAlert, title, description, endlessDescription, btn);
    TEXTS(LoadingScreen, loadingScreen, title);
    FIELDS(startLevel, quit, outOfTurns, exitLevel, levelDone, levelFailed, levelFailByMech, lastLevelAlert,
           loadingScreen)
};

}  // namespace game::library
