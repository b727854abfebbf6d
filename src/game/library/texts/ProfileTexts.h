/*
 * Holds the words for the player's own pages, the statues, the settings and the requests for a
 * rating, a record for each window. Where a state changes the wording, both versions are strings
 * of the same record, and the window that shows them has to choose.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of the player's profile, statues and settings, and what asks for a rating.
struct ProfileTexts {
    TEXTS(Profile, profile, title, level, stars, collectionButton, boundHint, clanJoinDescription, clanJoinBtn);
    // choosedItem and purchasedItem stand in avatar too, as separate strings.
    TEXTS(Frame, frame, title, choosedItem, framesTab, avatarsTab, purchasedItem);
    TEXTS(Avatar, avatar, title, choosedItem, availableItem, notAvailableItem, purchasedItem, lockHint);
    TEXTS(SetUserName, setUserName, title, userNameTitle, saveButton, cancelButton);
    TEXTS(StatuesCollection, statuesCollection, title, lockHint);
    // needOpenLevel and needOpenLevels are two texts for one need, not one text with a plural
    // form.
    TEXTS(Statue, statue, uncharm, getButton, needOpenLevel, needOpenLevels, help);
    TEXTS(OtherPlayerStatuesCollection, otherPLayerStatues, title);
    // Each network has one button text for signing in and one for signing out, so another network
    // takes two more strings.
    TEXTS(MainSettings, mainSettings, title, signInFBButton, signOutFBButton, signInOKButton, signOutOKButton,
          signInVKButton, signOutVKButton, languageButton, supportButton, disableChat, enableChat);
    TEXTS(LanguageSettings, languageSettings, title);
    TEXTS(RateUsStars, rateUsStars, title, description);
    TEXTS(RateUsReview, rateUsReview, title, description, tellBtn, notNowBtn);
    TEXTS(RateUsWithoutStars, rateUsWithoutStars, title, description, badBtn, goodBtn);
    TEXTS(RateUsDrop, rateUsDrop, title, description);
    FIELDS(profile, frame, avatar, setUserName, statuesCollection, statue, otherPLayerStatues, mainSettings,
           languageSettings, rateUsStars, rateUsReview, rateUsWithoutStars, rateUsDrop)
};

}  // namespace game::library
