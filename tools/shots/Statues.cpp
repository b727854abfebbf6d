// A statue with three levels is freed by touch: found in the profile, locked, with two of its levels won, free, taken.
#include "Shots.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/player/progress/StatuesController.h"
#include "hud/States.h"

namespace {

constexpr int TURTLE = 3;

// Wins the first `count` levels of the statue through the controllers, without playing them, and
// collects after each. `count` may not exceed the number of the statue's levels, as the index
// isn't checked.
void WinBonusLevels(size_t count) {
    game::player::Player& player = *game::player::Player::Instance();
    const auto statue = game::library::StatueLibrary::Instance()->GetItem(TURTLE);
    for (size_t i = 0; i < count; ++i) {
        // FinishLevel isn't told which level it ends, so the level has to be set as the playing
        // one first.
        player.Levels()->SetPlayingLevel(*game::library::LevelLibrary::Instance()->GetItem(statue->levels[i]));
        player.Levels()->FinishLevel({.isVictory = true, .starsAquaired = 3});
        player.Statues()->Collect(TURTLE);
    }
}

void FreeStatue(const std::filesystem::path& folder, const shots::Screen& screen) {
    // The player of the screen before has already freed the statue. The folder has to go before
    // the game below opens it, or there would be no locked statue to show.
    std::filesystem::remove_all(folder / shots::User);
    shots::Album album(folder, "statues-" + screen.name);
    hud::Player person(folder / shots::User, screen, shots::Language());
    auto& hand = person.hand;
    auto shoot = [&](const char* title) {
        hand.Wait(1.5f);
        album.Shoot(person.stage, title);
    };
    person.ReachMap();
    game::player::Player& player = *game::player::Player::Instance();
    player.SetLevel(30, 3);
    for (const int done : {1, 2}) player.Statues()->ApplyDrop(done);
    hand.Tap(hud::Fitting("ProfilePanel") + "/Face");
    shoot("profile");
    hand.Tap("ProfileWindow/Statues");
    shoot("list");
    hand.Drag("StatuesWindow/List", {0, 200});  // to the last one
    hand.Wait(1);
    hand.Tap("StatuesWindow/View/View");
    hand.Wait(0.5f);
    album.Shoot(person.stage, "locked");
    // Both windows are closed again because the statue's own button, tapped further down, is on
    // the map.
    hand.Tap("StatuesWindow/Close");
    hand.Wait(1);
    hand.Tap("ProfileWindow/Close");
    hand.Wait(1);
    // The last of the three levels is left over, to be begun by Uncharm and won by touch.
    WinBonusLevels(2);
    hand.Wait(1);
    hand.Tap(hud::Fitting("StatuePanel") + "/Button");
    shoot("2 of 3 levels");
    hand.Tap("StatueDescriptionWindow/Uncharm");
    hand.Wait(1.5f);
    // Beside the offer of an advert another button begins the level.
    hand.Tap(engine::Hand::Find("StartLevelWindow/PlayToo") ? "StartLevelWindow/PlayToo" : "StartLevelWindow/Play");
    // Only after this level can the statue's window show Get, which is tapped at the end.
    person.WinLevel();
    hand.Tap("LevelCompleteWindow/Play");
    person.ReachMap();  // the gift of the day comes first
    hand.WaitUntil([] { return engine::Hand::Find("StatueDescriptionWindow") != nullptr; }, 60);
    shoot("free");
    hand.Tap("StatueDescriptionWindow/Get");
    shoot("taken");
}

void ShootStatues(const std::filesystem::path& folder, const shots::Group::Arguments&) {
    // One game after the other: each has ended, and its sheet is written, before the next one
    // clears the folder they share.
    for (const shots::Screen& screen : shots::Screens) FreeStatue(folder, screen);
}

const shots::Group statues{"statues", "", ShootStatues};

}  // namespace
