#include "ui/windows/profile/MainSettingsWindow.h"

#include "game/library/LocaleLibrary.h"
#include "game/player/Player.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

void OpenSettingsWindow() {
    const auto& texts = game::library::LocaleLibrary::Instance()->Locale()->windows;
    OpenAlertWindow(texts.mainSettings.title,
                    "User id: " + std::to_string(game::player::Player::Instance()->Settings().Id()), texts.alert.btn);
}

}  // namespace ui
