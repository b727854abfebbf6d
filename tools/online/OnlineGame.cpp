/*
 * Starts the game hidden and silent and plays it up to a known point. ReachMap and WinLevel run
 * frames until the game is in the state they need, act on it, and let the hand wait a little more
 * before they return.
 */
#include "online/OnlineGame.h"

#include "Places.h"
#include "game/map/IMapGame.h"
#include "game/match3scene/Match3Scene.h"
#include "match3/mechs/input/InputActions.h"
#include "ui/framework/WindowManager.h"

HiddenGame::HiddenGame(const std::filesystem::path& user, const ServerAddress& server, const How& how)
    : stage({.width = how.width, .height = how.height, .hidden = true}),
      hand(stage, how.frameSeconds),
      game({.content = how.content,
            .user = user,
            .silent = true,
            .hasPlayer = how.hasPlayer,
            .locale = how.language,
            .server = server.host,
            .trusted = server.certificate,
            .libver = how.libver,
            .testAnswers = how.answers},
           how.first) {}

void HiddenGame::ReachMap() {
    stage.RunUntil([this] {
        // There may be no map yet while the game loads, hence the null check in each round.
        const auto* map = game::map::IMapGame::Instance();
        return game.IsPlaying() && map && map->IsMapBeingPlayed();
    });
    hand.Wait(1);
    ui::WindowManager::Instance()->CloseAllWindows(true);
    hand.Wait(0.5f);
}

void HiddenGame::WinLevel() {
    using game::match3scene::Match3Scene;
    stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    hand.Wait(3);
    Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
    hand.WaitUntil([] { return engine::Hand::Find("LevelCompleteWindow") != nullptr; }, 60);
    hand.Wait(2);
}

// OnlineGame names this base first: the server is there before HiddenGame takes its address, and
// is destroyed after the game.
OwnServer::OwnServer(const std::filesystem::path& accounts)
    : server({.content = BuildDir() + "/content", .accounts = accounts, .course = engine::CurrentCourse()}) {}
