// The settings, as a player meets them: a switch, the languages, and the whole game in another one.
#include "Shots.h"
#include "hud/States.h"

namespace {

// The switch is set before the language is changed, because the last picture has to show whether
// it has outlived the change.
void ChangeLanguage(const std::filesystem::path& folder, const shots::Screen& screen) {
    std::filesystem::remove_all(folder / shots::User);
    shots::Album album(folder, "settings-" + screen.name);
    hud::Player person(folder / shots::User, screen, shots::Language());
    const auto tap = [&](const std::string& name, const char* title) {
        person.hand.Tap(name);
        person.hand.Wait(1.5f);
        album.Shoot(person.stage, title);
    };
    person.ReachMap();
    tap(hud::Fitting("SettingsPanel") + "/Gear", "settings");
    tap("SettingsWindow/Music", "music off");
    tap("SettingsWindow/Language", "languages");
    // Not by the helper, which would wait and take a picture while the game is starting over.
    person.hand.Tap("LanguageSettingsWindow/ru");
    // The game has to stop playing first. Otherwise ReachMap could be content with the map in the
    // old language.
    person.hand.WaitUntil([&] { return !person.game.IsPlaying(); });
    person.ReachMap();
    album.Shoot(person.stage, "all in Russian");
    tap(hud::Fitting("SettingsPanel") + "/Gear", "music still off");
}

const shots::Group settings{"settings", "", [](const auto& folder, const auto&) {
                                for (const shots::Screen& screen : shots::Screens) ChangeLanguage(folder, screen);
                            }};

}  // namespace
