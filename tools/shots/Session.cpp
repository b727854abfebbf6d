// From the start to the map, into a level and back, by touch, with a picture of each stage.
#include "Shots.h"
#include "engine/Random.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "game/player/resources/LiveController.h"
#include "match3/mechs/input/InputActions.h"

namespace {

using engine::Hand;
using game::map::MapScene;
using game::match3scene::Match3Scene;

class Journey : HiddenGame {
public:
    // Each screen has a user's folder of its own, so the journeys don't share a player.
    Journey(const std::filesystem::path& folder, const shots::Screen& screen)
        : HiddenGame(folder / shots::User / screen.name, {},
                     {.width = screen.width,
                      .height = screen.height,
                      .language = shots::Language(),
                      .first = {},
                      .frameSeconds = 1 / 60.f}),
          _album(folder, "session-" + screen.name) {
        engine::random::Seed(7);
    }

    // Uses two levels more than it is given. For 1 it wins level 1 by way of the map, wins level 2
    // straight on, and loses level 3.
    void Play(int levels) {
        // The button is the sign that the start is over; only then can the welcome be shot and
        // tapped.
        stage.RunUntil([] { return Hand::Find("PlayBtn") != nullptr; });
        hand.Wait(0.5f);
        Shoot("welcome");
        hand.Tap("PlayBtn");
        WaitForMap();
        Shoot("map");
        hand.Wait(3);
        if (Hand::Find("DailyWindow")) {  // it comes only where a server tells the time
            Shoot("gift");
            hand.Tap("DailyWindow/Take");
            hand.Wait(3);
        }
        for (int level = 1; level <= levels; ++level) Win(level);
        GoStraightOn(levels + 1);
        Look();
        Lose(levels + 2);
    }

private:
    // By the cross, so over the map.
    void Win(int level) {
        // Expects the map with the level's node in sight, and leaves it so for the next one.
        PlayLevel(level);
        hand.Tap("LevelCompleteWindow/Close");
        hand.Wait(1.4f);
        Shoot("comic");
        WaitForMap();
        // WaitForMap has already waited 0.6 seconds, so the stars are shot 1.3 seconds after the
        // map is back, and the walk 0.7 later.
        hand.Wait(0.7f);
        Shoot("stars");
        hand.Wait(0.7f);
        Shoot("walk");
        hand.Wait(3);
        Shoot("next-level");
    }

    // By the button: the next level is offered where the last one was won.
    void GoStraightOn(int level) {
        PlayLevel(level);
        hand.Tap("LevelCompleteWindow/Play");
        // The offer of the next level is photographed and declined, which leads back to the map.
        Answer("StartLevelWindow", "Close");
        WaitForMap();
        Shoot("next-level");
    }

    void PlayLevel(int level) {
        TapNode(level);
        hand.WaitUntil([] { return Hand::Find("StartLevelWindow") != nullptr; });
        hand.Wait(1.5f);
        Shoot("start");
        hand.Tap("StartLevelWindow/Play");
        hand.Wait(0.3f);
        Shoot("way");
        WaitForLevel();
        Shoot("level");
        // A debug action wins at once, so the journey doesn't depend on what the board looks like.
        Trigger(match3::InputActionId::DbgWin);
        hand.WaitUntil([] { return Hand::Find("LevelCompleteWindow") != nullptr; }, 60);
        hand.Wait(2);
        Shoot("won");
    }

    // Out of turns, more bought, out again, given up; tried again with a booster, left; the last life is gone, and more
    // are bought.
    void Lose(int level) {
        // Asked of the game and not tapped on the map, which Look has dragged away from the node
        // by now.
        game.TryPlayCertainLevel({.levelId = game::library::LevelLibrary::Instance()->LevelsByOrder()[level]->id});
        Answer("StartLevelWindow", "Play");
        // The first time round, turns are bought and the level goes on, so it can run out once
        // more. The second time the offer is closed.
        for (const char* answer : {"Buy", "Close"}) {
            WaitForLevel();
            hand.WaitUntil(
                [] {
                    // The condition also does the work: each check spends a turn until the window
                    // appears, so the number of turns needn't be known.
                    Trigger(match3::InputActionId::DbgEmptyTurn);
                    return Hand::Find("OutOfTurnsWindow") != nullptr;
                },
                60);
            Answer("OutOfTurnsWindow", answer);
        }
        Answer("OutOfTurnsConfirmWindow", "Confirm");
        // Chooses the booster. The window stays open, so it is answered a second time to play.
        Answer("RestartLevelWindow", "2");
        Answer("RestartLevelWindow", "Play");
        WaitForLevel();
        hand.Wait(0.6f);
        hand.Tap("Settings");
        hand.Wait(0.6f);
        Shoot("settings");
        hand.Tap("Exit");
        game::player::LiveController& lives = *game::player::Player::Instance()->Lives();
        // Takes away whatever is left, 4 lives by a change of -4. With none left, the next attempt
        // to play leads to the window that sells them.
        lives.ChangeLiveDatas(-lives.Count());
        Answer("LevelQuitWindow", "Quit");
        Answer("RestartLevelWindow", "Play");
        Answer("LivesBuyWindow", "Buy");
        // Buying only leads back to this window, so play has to be pressed once more.
        Answer("RestartLevelWindow", "Play");
        WaitForLevel();
        Shoot("again");
    }
    // Waits for the window and for its opening to end, then shoots it under its own name and taps.
    // Steps of Lose can therefore follow one another directly.
    void Answer(const std::string& window, const std::string& button) {
        hand.WaitUntil([&] { return Hand::Find(window) != nullptr; }, 60);
        hand.Wait(1.5f);
        Shoot(window);
        hand.Tap(window + "/" + button);
    }
    // Static, so that the condition in Lose can call it without capturing anything.
    static void Trigger(int action) { Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(action); }
    void WaitForLevel() {
        hand.Wait(0.5f);
        hand.WaitUntil(
            [this] {
                // The scene is checked before it is asked about its round, for there may be none
                // while the game is still on its way to the level.
                return game.IsPlaying() && Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded() &&
                       !Hand::Find("LevelStartOverlay");
            },
            20);
    }
    void WaitForMap() {
        hand.WaitUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); }, 20);
        hand.Wait(0.6f);
    }

    void TapNode(int level) {
        MapScene& map = *MapScene::Instance();
        hand.PressAt(map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(level)->Place()));
        // Lets time pass between press and release, so that the game sees a tap with both its
        // ends.
        hand.Wait();
        hand.Release();
    }

    // Up the map, as far as it goes.
    void Look() {
        const engine::Vec2 middle = engine::Screen::Instance().Size() * 0.5f;
        for (int i = 0; i < 3; ++i) {
            hand.PressAt(middle);
            // The finger goes from the middle to a fifth of that height. On a screen of 540 by
            // 1260 that is from 630 to 126.
            hand.MoveTo({middle.x, middle.y * 0.2f}, 0.3f);
            hand.Release();
            hand.Wait(1);
            Shoot("further");
        }
    }

    void Shoot(const std::string& title) { _album.Shoot(stage, title); }

    shots::Album _album;
};

const shots::Group session{"session", "", [](const auto& folder, const auto&) {
                               const shots::Screen Tall{"tall", 540, 1260};
                               // The journey is a temporary, so each game has ended before the
                               // next one starts.
                               for (const auto& screen : shots::Screens) Journey(folder, screen).Play(1);
                               Journey(folder, Tall).Play(1);
                           }};

}  // namespace
