// The first visits of somebody who has just installed the game, by touch. He does what the tutorial's hand shows, takes
// what he is given, and presses what leads on. He quits after the first level, comes back, and again the next day.
#include <fmt/core.h>

#include "Shots.h"
#include "base/Text.h"
#include "engine/Course.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/meta/ads/GameAdsController.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "match3/mechs/input/InputActions.h"
#include "tutorial/Walker.h"

namespace {

using engine::Hand;
using game::match3scene::Match3Scene;
using game::tutorial::TutorialController;

// What leads on, wherever the game is. The first one that is there is pressed.
constexpr const char* Buttons[] = {"ComicsOverlay/Continue",
                                   "ZoneRewardOverlay/Take",
                                   "PresentRewardOverlay/Take",
                                   "AllGoalCompleteOverlay/Take",
                                   "AdminDropWindow/Take",
                                   "DailyWindow/Take",
                                   "SetUserNameWindow/Save",
                                   "RateUsWithoutStarsWindow/Close",
                                   "StatueDescriptionWindow/Get",
                                   "StatueDescriptionWindow/Uncharm",
                                   "StatueDescriptionWindow/Close",
                                   "ClanInfoWindow/Close",
                                   "ClansWindow/Close",
                                   "SlotWindow/Close",
                                   "AlertWindow/Ok",
                                   "StartLevelWindow/PlayToo",
                                   "StartLevelWindow/Play",
                                   "LevelCompleteWindow/Play"};

class Newcomer {
public:
    // The album is only referred to and has to outlive the person. The walker takes up whatever
    // the user's folder holds, which is how a later visit continues an earlier one.
    Newcomer(const std::filesystem::path& user, shots::Album& album, const shots::Screen& screen)
        : _album(album), _walker(user, screen.width, screen.height, shots::Language()) {}

    // Takes step after step until the level is reached. Each new level renews the patience, so
    // only a long stretch without progress ends in the exception. If the level is reached already,
    // nothing is done.
    void PlayUntil(int level) {
        constexpr int Patience = 60;  // steps without a new level
        for (int before = Level(), left = Patience; Level() < level && left > 0; --left) {
            GoOn();
            if (Level() > before) left = Patience;
            before = Level();
        }
        if (Level() < level) throw std::runtime_error(fmt::format("there is no way on from level {}", Level()));
    }
    // That nobody has asked for.
    static int CountAdverts() {
        using enum game::shared::EAdsPlace;
        // The sum over these four places. It asks the controller of the running game, so it is
        // called while the person still exists.
        int count = 0;
        for (const auto place : {Level_Fail, Main, Victory_curtains, ChangeZone})
            count += game::meta::GameAdsController::Instance()->GetShowsCount(place);
        return count;
    }

private:
    static int Level() { return game::player::Player::Instance()->Levels()->CurrentLevelOrder(); }
    // A loaded round isn't enough: as long as the overlay of the start is up, the level doesn't
    // count as played.
    static bool IsLevelPlayed() {
        const auto* scene = Match3Scene::Instance();
        return scene && scene->IsActive() && scene->LevelRoundIsLoaded() && !Hand::Find("LevelStartOverlay");
    }
    static bool IsOnMap() {
        const auto& map = *game::map::IMapGame::Instance();
        return map.IsMapBeingPlayed() && !map.IsMapCovered();
    }
    // The order of the list decides when several buttons are there at once.
    static const char* ButtonThatLeadsOn() {
        for (const char* button : Buttons)
            if (Hand::Find(button)) return button;
        return nullptr;
    }
    bool IsSomethingThere() const { return TutorialController::Instance()->IsShown() || ButtonThatLeadsOn(); }

    // One step: wait until there is something to react to, winning the level if that is what it
    // takes, then react to one thing. If nothing turns up and the map isn't free either, the step
    // passes idly and costs PlayUntil some patience.
    void GoOn() {
        const auto& teacher = *TutorialController::Instance();
        // Looks up to 40 times, a tenth of a second apart, so about 4 seconds.
        for (int i = 0; i < 40 && !IsSomethingThere(); ++i) {
            // After five empty looks, about half a second, the level is won by a debug action. It
            // isn't while a lesson is playing, which would be cut short. The action is repeated at
            // each look until something shows.
            if (i > 4 && IsLevelPlayed() && !teacher.IsPlaying())
                Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
            _walker.hand.Wait(0.1f);
        }
        // Time for what has just appeared to come in fully, both for the picture and for the tap.
        _walker.hand.Wait(1.2f);
        // A lesson goes before any button, even one that is on the list and on screen.
        if (teacher.IsShown()) return DoLesson(teacher.PlayingStep()->id);
        if (const char* button = ButtonThatLeadsOn()) return Press(button);
        // Last, since the button of the map is not on the list: it starts the next level only when
        // nothing else wants an answer.
        if (IsOnMap()) Press("GamePanel/Play");
    }
    void DoLesson(int id) {
        // Shot before the answer, while the hand still points.
        Shoot(fmt::format("lesson {}", id));
        _walker.Answer();
        _walker.hand.Wait(0.5f);
    }
    void Press(const std::string& button) {
        // "GamePanel/Play" is no real name but stands for one of two, depending on how the screen
        // is held.
        const std::string there = button == "GamePanel/Play" ? PlayButton() : button;
        // With the slash gone, "DailyWindow/Take" gives a title such as "3 DailyWindow Take".
        Shoot(text::Replace(there, "/", " "));
        try {
            _walker.hand.Tap(there);
        } catch (const std::exception& cantBe) {
            // A button that can't be tapped is reported and not fatal: the next step looks again,
            // and if it stays so, the patience of PlayUntil runs out.
            fmt::print("level {}: {}\n", Level(), cantBe.what());
        }
        _walker.hand.Wait(0.5f);
    }
    static std::string PlayButton() {
        const engine::Vec2 screen = engine::Screen::Instance().Size();
        return screen.x < screen.y ? "GamePanelVertical/Play" : "GamePanelHorizontal/Play";
    }
    void Shoot(const std::string& title) { _album.Shoot(_walker.stage, fmt::format("{} {}", Level(), title)); }

    shots::Album& _album;
    tutorial::Walker _walker;
};

struct Visit {
    const char* name;
    // How many days after today the visit takes place.
    int64_t day;
    int until;  // that level comes next
};

void ShootVisits(const std::filesystem::path& folder, const shots::Group::Arguments& arguments) {
    // Without an argument, or with one that is no number, it is 20.
    const int levels = arguments.empty() ? 20 : text::ToNumber<int>(arguments[0]).value_or(20);
    constexpr int64_t Day = 24 * 60 * 60 * 1000;
    for (const shots::Screen& screen : shots::Screens) {
        // Wiped once for each screen and not between visits, so the three visits share one saved
        // player.
        std::filesystem::remove_all(folder / shots::User);
        // The second visit goes to 13 twentieths of the way, rounded down: level 13 of 20, or 6 of
        // 10.
        for (const Visit& visit :
             {Visit{"first-visit", 0, 2}, {"second-visit", 0, levels * 13 / 20}, {"next-day", 1, levels}}) {
            shots::Album album(folder, fmt::format("newcomer-{}-{}", screen.name, visit.name));
            // Set before the game starts, so that it finds the new day from its first moment. For
            // the next day it is 86400000 milliseconds ahead.
            engine::SetCourse({.ahead = visit.day * Day});
            // Lives for one visit only. Its end at the end of the pass is the quitting.
            Newcomer person(folder / shots::User, album, screen);
            person.PlayUntil(visit.until);
            fmt::print("{}, {}: {} adverts that nobody wanted\n", screen.name, visit.name, Newcomer::CountAdverts());
        }
        // Back to the usual time, or whatever runs afterwards would be a day ahead.
        engine::SetCourse({});
    }
}

const shots::Group newcomer{"newcomer", "[LEVELS]", ShootVisits};

}  // namespace
