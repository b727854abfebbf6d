/*
 * Shows the alert with the texts for the last level, which are looked up when the sample is
 * opened, not when the program starts.
 */
#include "ui/windows/alerts/AlertWindow.h"

#include "game/library/texts/LevelTexts.h"
#include "windows/Sample.h"

static const windows::Sample alert{"AlertWindow", [] {
                                       const auto& texts =
                                           game::library::Texts<game::library::LevelTexts>()->lastLevelAlert;
                                       ui::OpenAlertWindow(texts.title, texts.description, texts.btn);
                                   }};
