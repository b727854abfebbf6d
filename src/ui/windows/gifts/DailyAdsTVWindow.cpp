#include "ui/windows/gifts/DailyAdsTVWindow.h"

#include "game/library/LocaleLibrary.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

void OpenDailyAdsTVWindow() {
    const auto texts = game::library::LocaleLibrary::Instance()->Locale();
    OpenAlertWindow(texts->windows.adv.title, texts->windows.adv.description, texts->windows.alert.btn);
}

}  // namespace ui
