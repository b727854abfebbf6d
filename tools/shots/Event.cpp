// Behind the last level: the invitation to the endless event, its place, a level, and the way back, by touch.
#include "Places.h"
#include "Shots.h"
#include "app/session/Session.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/map/AutoEventScene.h"
#include "game/map/IMapGame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "match3/mechs/input/InputActions.h"
#include "ui/framework/ScreenWatcher.h"
#include "ui/framework/WindowManager.h"

namespace {

using engine::Hand;
using game::match3scene::Match3Scene;

std::string Form(const std::string& panel) {
    return panel + (ui::ScreenWatcher::Instance()->IsVertical() ? "Vertical" : "Horizontal");
}

void WinLevel(Hand& hand) {
    hand.WaitUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); }, 60);
    hand.Wait(1);
    Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
    hand.WaitUntil([] { return Hand::Find("LevelCompleteWindow") != nullptr; }, 60);
    hand.Wait(2);
}

void ShootEvent(const std::filesystem::path& folder, const shots::Group::Arguments&) {
    for (const shots::Screen& screen : shots::Screens) {
        shots::Album album(folder, "event-" + std::string(screen.name));
        engine::Stage stage({.width = screen.width, .height = screen.height, .hidden = true});
        Hand hand{stage};
        const auto user = folder / ("event-user-" + std::string(screen.name));
        std::filesystem::remove_all(user);
        app::Session game(
            {.content = BuildDir() + "/content", .user = user, .silent = true, .locale = shots::Language()},
            {.playsAtOnce = true});
        auto isOnMap = [] {
            const auto* map = game::map::IMapGame::Instance();
            return map && map->IsMapBeingPlayed();
        };
        stage.RunUntil(isOnMap);
        engine::OnlineStatus::Instance()->Force(true);
        game::player::Player::Instance()->SetLevel(
            static_cast<uint32_t>(game::library::ControlLibrary::Instance()->Client()->lastLevel), 3);
        ui::WindowManager::Instance()->CloseAllWindows(true);
        hand.WaitUntil([] { return Hand::Find(Form("AutoEventPanel")) != nullptr; }, 60);
        hand.Wait(1);
        ui::WindowManager::Instance()->CloseAllWindows(true);
        album.Shoot(stage, "panel");
        hand.Tap(Form("AutoEventPanel") + "/Button");
        hand.Wait(1.5f);
        album.Shoot(stage, "invitation");
        hand.Tap("AutoEventTransitionWindow/Go");
        hand.WaitUntil([] { return game::map::AutoEventScene::Instance() && Hand::Find(Form("GamePanel")); }, 60);
        hand.Wait(2);
        album.Shoot(stage, "place");
        hand.Tap(Form("GamePanel") + "/Play");
        hand.Wait(1.5f);
        album.Shoot(stage, "start");
        hand.Tap("StartLevelWindow/Play");
        WinLevel(hand);
        album.Shoot(stage, "won");
        hand.Tap("LevelCompleteWindow/Play");
        hand.Wait(2);
        album.Shoot(stage, "next");
        hand.Tap("StartLevelWindow/Close");
        hand.WaitUntil([] { return Hand::Find(Form("GamePanel")) != nullptr; }, 60);
        hand.Wait(2);
        album.Shoot(stage, "place-again");
        hand.Tap(Form("GamePanel") + "/Compass");
        hand.Wait(1);
        album.Shoot(stage, "compass");
        hand.Tap("Navigator/1/Go");
        hand.WaitUntil(isOnMap, 60);
        hand.Wait(1);
        album.Shoot(stage, "map");
        engine::OnlineStatus::Instance()->Force({});
    }
}

const shots::Group event{"event", "", ShootEvent};

}  // namespace
