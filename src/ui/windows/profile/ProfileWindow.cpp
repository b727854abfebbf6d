#include "ui/windows/profile/ProfileWindow.h"

#include "game/library/LocaleLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/shared/NameOf.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

void OpenProfileWindow() {
    const auto& texts = game::library::LocaleLibrary::Instance()->Locale()->windows;
    game::player::Player& player = *game::player::Player::Instance();
    OpenAlertWindow(texts.profile.title, game::shared::NameOf("", player.Settings().Id()), texts.alert.btn);
}

}  // namespace ui
