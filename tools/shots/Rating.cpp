// The question for a rating, as a player meets it: behind level 12, back on the map. One player likes the game, one
// doesn't, and one closes the window.
#include "Shots.h"
#include "engine/device/OnlineStatus.h"
#include "game/match3scene/ILevelGame.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "hud/States.h"

namespace {

void AnswerQuestion(shots::Album& album, const std::filesystem::path& folder, const shots::Screen& screen,
                    const char* answer) {
    std::filesystem::remove_all(folder / shots::User);
    hud::Player person(folder / shots::User, screen, shots::Language());
    const auto waitFor = [&](const char* window) {
        person.hand.WaitUntil([window] { return engine::Hand::Find(window) != nullptr; }, 60);
        person.hand.Wait(1.5f);
    };
    waitFor("DailyWindow");  // no question comes before the gift of the day is taken
    person.hand.Tap("DailyWindow/Take");
    person.hand.Wait(3);
    engine::OnlineStatus::Instance()->Force(true);
    game::player::Player& player = *game::player::Player::Instance();
    player.GetData().sessionId = 4;
    player.SetLevel(11, 2);
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[12]});
    person.WinLevel();
    person.hand.Tap("LevelCompleteWindow/Close");
    waitFor("RateUsWithoutStarsWindow");
    if (answer == std::string("Good")) album.Shoot(person.stage, "question");
    person.hand.Tap(std::string("RateUsWithoutStarsWindow/") + answer);
    person.hand.Wait(2);
    album.Shoot(person.stage, std::string("after ") + answer);
}

void ShootRating(const std::filesystem::path& folder, const shots::Group::Arguments&) {
    for (const shots::Screen& screen : shots::Screens) {
        shots::Album album(folder, "rating-" + screen.name);
        for (const char* answer : {"Good", "Bad", "Close"}) AnswerQuestion(album, folder, screen, answer);
    }
}

const shots::Group rating{"rating", "", ShootRating};

}  // namespace
