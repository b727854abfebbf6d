/*
 * Picks the first language from that of the device, and stores a new language or id through Set,
 * which calls OnChanged before the special event follows.
 */
#include "game/player/settings/SettingsController.h"

#include "engine/device/Machine.h"

namespace game::player {

std::string PlayerGameSettings::SystemLocale() {
    static constexpr std::pair<const char*, const char*> LocaleByLanguage[] = {
        {"be", "ru"}, {"ru", "ru"}, {"uk", "ru"}, {"zh", "ch"}, {"fr", "fr"}, {"de", "de"},
        {"it", "it"}, {"ja", "jp"}, {"ko", "kr"}, {"pt", "pt"}, {"es", "es"},
    };
    // The code has to match exactly; "uk" gives "ru", and one that isn't listed, such as "pl",
    // gives "en".
    const std::string system = engine::machine::Language();
    for (auto& [language, locale] : LocaleByLanguage)
        if (system == language) return locale;
    return "en";
}

void SettingsController::SetLocale(const std::string& locale) {
    if (Set(_settings.locale, locale)) OnLanguageChanged();
}

void SettingsController::SetSocialId(const std::string& id) {
    if (Set(_settings.sid, id)) OnSocialIdChanged();
}

void SettingsController::SetMobileId(const std::string& id) {
    if (!id.empty() && Set(_settings.pid, id)) OnMobileIdChanged();
}

}  // namespace game::player
