#include "ui/windows/alerts/AlertWindow.h"

#include "game/library/LocaleLibrary.h"
#include "windows/Sample.h"

static const windows::Sample alert{"AlertWindow", [] {
                                       const auto& texts =
                                           game::library::LocaleLibrary::Instance()->Locale()->windows.lastLevelAlert;
                                       ui::OpenAlertWindow(texts.title, texts.description, texts.btn);
                                   }};
