/*
 * Lets the player pick the game's language from a grid of buttons. The window makes one button per
 * available language and gives each a callback that closes the window; the button itself checks
 * the connection, closes, logs and sets the locale.
 */
#include "ui/windows/profile/LanguageSettingsWindow.h"

#include <algorithm>

#include "core/util/InternetChecker.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/player/Player.h"
#include "game/server/RequestController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "ui/windows/alerts/InternetAlertWindow.h"

namespace ui {

using game::player::Player;

COMPONENT(LanguageButton, Component, _button, _chosen)
COMPONENT(LanguageSettingsWindow, Window, _title, _gridLayoutGroup, _languageButton)

// ---- One

void LanguageButton::Load(std::string key, const std::string& name, core::Action close) {
    _lang = std::move(key);
    _callback = std::move(close);
    _button->SetText(name);
    _chosen->SetActive(_lang == Player::Instance()->Settings().Locale());
    // Assigning replaces the subscription of an earlier Load, so one tap is never handled twice.
    _click = _button->OnClick.Add([this](auto&) { OnClick(); });
}

void LanguageButton::OnClick() {
    auto& settings = Player::Instance()->Settings();
    const bool isNew = _lang != settings.Locale();
    // Without a server all languages have come with the game.
    const bool hasServer = !game::server::RequestController::Instance()->GetAuthData().apiUrl.empty();
    if (isNew && hasServer && !core::InternetChecker::IsConnectionAvailable()) return (void)OpenInternetAlertWindow();
    // The subscription now ends with this call, so a further tap does nothing while the window
    // closes. It is taken only after the connection check: a tap refused there leaves the button
    // working for another try.
    const Subscription thisCall = std::move(_click);
    _callback();
    // Tapping the current language just closes the window, with no log entry and no restart.
    if (!isNew) return;
    services::GameAnalyticsController::LogEvent(services::SettingsMetaData({.status = "tab", .tab = _lang}));
    settings.SetLocale(_lang);  // the game begins anew in the next frame
}

// ---- All

void LanguageSettingsWindow::Load(const IWindowArgs&) {
    const auto& control = *game::library::ControlLibrary::Instance()->Client();
    _title->SetText(Texts<game::library::ProfileTexts>().languageSettings.title);
    std::vector<std::string> keys = control.localeAvailable;
    const std::string current = Player::Instance()->Settings().Locale();
    // The player's own language is offered even if the list lacks it: with "en" and "de" available
    // and "fr" set, "fr" comes last.
    if (std::ranges::find(keys, current) == keys.end()) keys.push_back(current);
    for (const std::string& key : keys) {
        const auto language = std::ranges::find(control.languages, key, [](const auto& entry) { return entry.key; });
        // A key without an entry in languages has no name to show and gets no button.
        if (language == control.languages.end()) continue;
        engine::Object& button = _languageButton->Instantiate(*_gridLayoutGroup);
        button.name = key;
        button.Get<LanguageButton>()->Load(key, language->value, While(this, [this] { Close(); }));
    }
}

LanguageSettingsWindow& OpenLanguageSettingsWindow(bool useQueue, engine::Object* opener) {
    return GameWindowManager::OpenWindow<LanguageSettingsWindow>("LanguageSettingsWindow", IWindowArgs(), useQueue,
                                                                 opener);
}

}  // namespace ui
