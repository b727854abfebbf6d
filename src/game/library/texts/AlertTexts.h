/*
 * Holds the words of alerts as one small record of strings per alert, all gathered in one subject.
 * TEXTS declares a record's strings and lists them for JSON in one go, while the closing FIELDS
 * has to name the records by hand.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of alerts.
struct AlertTexts {
    TEXTS(InternetAlert, internetAlert, title, subtitle);
    TEXTS(Alert, alert, title, internetDescription, somethingDescription, serverError, btn, serverErrorButton);
    // The record and its last string are both called confirm, so the button's text is
    // confirm.confirm.
    TEXTS(Confirm, confirm, title, description, cancel, confirm);
    TEXTS(SessionAlert, sessionAlert, title, subtitle);
    TEXTS(FatalErrorAlert, fatalErrorAlert, title, subtitle);
    TEXTS(AssetsUpdate, assetsUpdate, title, description, completeDescription, errorDescription, startBtn, pauseBtn,
          playBtn, repeatBtn);
    TEXTS(WebGLSaveData, webGLSaveData, title, subtitle);
    FIELDS(internetAlert, alert, confirm, sessionAlert, fatalErrorAlert, assetsUpdate, webGLSaveData)
};

}  // namespace game::library
