/*
 * Opens the support page for the player's language and number, and shows an alert window instead
 * when the helper answers that it has not opened one.
 */
#include "ui/windows/profile/OpenSupportPage.h"

#include "game/library/texts/AlertTexts.h"
#include "game/player/Player.h"
#include "services/native/Omnidesk.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

void OpenSupportPage() {
    const auto& settings = game::player::Player::Instance()->Settings();
    if (services::TWSupportHelper::OpenSupportWebView(settings.Locale(), settings.Id())) return;
    const auto& texts = game::library::Texts<game::library::AlertTexts>()->alert;
    OpenAlertWindow(texts.title, texts.somethingDescription, texts.btn, {}, true, false);
}

}  // namespace ui
