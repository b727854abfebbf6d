// From the start to the map, into a level and back, by touch, with a picture of each stage.
#include "app/session/Session.h"
#include "Places.h"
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

class Journey {
public:
    Journey(const std::filesystem::path& folder, const shots::Screen& screen)
        : _album(folder, "session-" + std::string(screen.name)),
          _stage({.title = "Zembrel", .width = screen.width, .height = screen.height, .hidden = true}),
          _game({.content = BuildDir() + "/content",
                 .user = folder / ("user-" + std::string(screen.name)),
                 .silent = true,
                 .locale = shots::Language()},
                {}) {
        engine::random::Seed(7);
    }

    void Play(int levels) {
        _stage.RunUntil([] { return Hand::Find("PlayBtn") != nullptr; });
        _hand.Wait(0.5f);
        Shoot("welcome");
        _hand.Tap("PlayBtn");
        WaitForMap();
        Shoot("map");
        _hand.Wait(3);
        if (Hand::Find("DailyWindow")) {  // it comes only where a server tells the time
            Shoot("gift");
            _hand.Tap("DailyWindow/Take");
            _hand.Wait(3);
        }
        for (int level = 1; level <= levels; ++level) Win(level);
        GoStraightOn(levels + 1);
        Look();
        Lose(levels + 2);
    }

private:
    // By the cross, so over the map.
    void Win(int level) {
        PlayLevel(level);
        _hand.Tap("LevelCompleteWindow/Close");
        _hand.Wait(1.4f);
        Shoot("comic");
        WaitForMap();
        _hand.Wait(0.7f);
        Shoot("stars");
        _hand.Wait(0.7f);
        Shoot("walk");
        _hand.Wait(3);
        Shoot("next-level");
    }

    // By the button: the next level is offered where the last one was won.
    void GoStraightOn(int level) {
        PlayLevel(level);
        _hand.Tap("LevelCompleteWindow/Play");
        Answer("StartLevelWindow", "Close");
        WaitForMap();
        Shoot("next-level");
    }

    void PlayLevel(int level) {
        TapNode(level);
        _hand.WaitUntil([] { return Hand::Find("StartLevelWindow") != nullptr; });
        _hand.Wait(1.5f);
        Shoot("start");
        _hand.Tap("StartLevelWindow/Play");
        _hand.Wait(0.3f);
        Shoot("way");
        WaitForLevel();
        Shoot("level");
        Trigger(match3::InputActionId::DbgWin);
        _hand.WaitUntil([] { return Hand::Find("LevelCompleteWindow") != nullptr; }, 60);
        _hand.Wait(2);
        Shoot("won");
    }

    // Out of turns, more bought, out again, given up; tried again with a booster, left; the last life is gone, and more
    // are bought.
    void Lose(int level) {
        _game.TryPlayCertainLevel({.levelId = game::library::LevelLibrary::Instance()->LevelsByOrder()[level]->id});
        Answer("StartLevelWindow", "Play");
        for (const char* answer : {"Buy", "Close"}) {
            WaitForLevel();
            _hand.WaitUntil(
                [] {
                    Trigger(match3::InputActionId::DbgEmptyTurn);
                    return Hand::Find("OutOfTurnsWindow") != nullptr;
                },
                60);
            Answer("OutOfTurnsWindow", answer);
        }
        Answer("OutOfTurnsConfirmWindow", "Confirm");
        Answer("RestartLevelWindow", "2");
        Answer("RestartLevelWindow", "Play");
        WaitForLevel();
        _hand.Wait(0.6f);
        _hand.Tap("Settings");
        _hand.Wait(0.6f);
        Shoot("settings");
        _hand.Tap("Exit");
        game::player::LiveController& lives = *game::player::Player::Instance()->Lives();
        lives.ChangeLiveDatas(-lives.Count());
        Answer("LevelQuitWindow", "Quit");
        Answer("RestartLevelWindow", "Play");
        Answer("LivesBuyWindow", "Buy");
        Answer("RestartLevelWindow", "Play");
        WaitForLevel();
        Shoot("again");
    }
    void Answer(const std::string& window, const std::string& button) {
        _hand.WaitUntil([&] { return Hand::Find(window) != nullptr; }, 60);
        _hand.Wait(1.5f);
        Shoot(window);
        _hand.Tap(window + "/" + button);
    }
    static void Trigger(int action) { Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(action); }
    void WaitForLevel() {
        _hand.Wait(0.5f);
        _hand.WaitUntil(
            [this] {
                return _game.IsPlaying() && Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded() &&
                       !Hand::Find("LevelStartOverlay");
            },
            20);
    }
    void WaitForMap() {
        _hand.WaitUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); }, 20);
        _hand.Wait(0.6f);
    }

    void TapNode(int level) {
        MapScene& map = *MapScene::Instance();
        _hand.PressAt(map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(level)->Place()));
        _hand.Wait();
        _hand.Release();
    }

    // Up the map, as far as it goes.
    void Look() {
        const engine::Vec2 middle = engine::Screen::Instance().Size() * 0.5f;
        for (int i = 0; i < 3; ++i) {
            _hand.PressAt(middle);
            _hand.MoveTo({middle.x, middle.y * 0.2f}, 0.3f);
            _hand.Release();
            _hand.Wait(1);
            Shoot("further");
        }
    }

    void Shoot(const std::string& title) { _album.Shoot(_stage, title); }

    shots::Album _album;
    engine::Stage _stage;
    Hand _hand{_stage, 1 / 60.f};
    app::Session _game;
};

const shots::Group session{"session", "", [](const auto& folder, const auto&) {
                               constexpr shots::Screen Tall{"tall", 540, 1260};
                               for (const auto& screen : shots::Screens) Journey(folder, screen).Play(1);
                               Journey(folder, Tall).Play(1);
                           }};

}  // namespace
