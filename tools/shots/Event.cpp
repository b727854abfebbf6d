// Behind the last level: the invitation to the endless event, its place, a level, and the way back, by touch.
#include "Shots.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"
#include "game/map/AutoEventScene.h"
#include "game/map/IMapGame.h"
#include "game/player/Player.h"
#include "ui/framework/WindowManager.h"

namespace {

using engine::Hand;
using hud::Fitting;

void ShootEvent(const std::filesystem::path& folder, const shots::Group::Arguments&) {
    for (const shots::Screen& screen : shots::Screens) {
        shots::Album album(folder, "event-" + screen.name);
        // Each screen has a user folder of its own within this run, so the level set for one isn't
        // carried into the next.
        HiddenGame played(folder / shots::User / screen.name, {},
                          {.width = screen.width, .height = screen.height, .language = shots::Language()});
        engine::Stage& stage = played.stage;
        Hand& hand = played.hand;
        // There may be no map yet, hence the test for null. It serves twice: after the start and
        // on the way back.
        auto isOnMap = [] {
            const auto* map = game::map::IMapGame::Instance();
            return map && map->IsMapBeingPlayed();
        };
        stage.RunUntil(isOnMap);
        // The status is a single object that outlives this game, so the forced value has to be
        // lifted again at the end of each round.
        engine::OnlineStatus::Instance()->Force(true);
        // Puts the player at the last level that the game's own library knows, so this needn't
        // change when levels are added.
        game::player::Player::Instance()->SetLevel(
            static_cast<uint32_t>(game::library::ControlLibrary::Instance()->Client()->lastLevel), 3);
        ui::WindowManager::Instance()->CloseAllWindows(true);
        hand.WaitUntil([] { return Hand::Find(Fitting("AutoEventPanel")) != nullptr; }, 60);
        hand.Wait(1);
        // Closes windows a second time, since more may have opened while waiting for the panel;
        // they would cover it in the picture and catch the tap.
        ui::WindowManager::Instance()->CloseAllWindows(true);
        album.Shoot(stage, "panel");
        hand.Tap(Fitting("AutoEventPanel") + "/Button");
        hand.Wait(1.5f);
        album.Shoot(stage, "invitation");
        hand.Tap("AutoEventTransitionWindow/Go");
        // Waits for both the scene and its panel, because the panel is what gets tapped next.
        hand.WaitUntil([] { return game::map::AutoEventScene::Instance() && Hand::Find(Fitting("GamePanel")); }, 60);
        hand.Wait(2);
        album.Shoot(stage, "place");
        hand.Tap(Fitting("GamePanel") + "/Play");
        hand.Wait(1.5f);
        album.Shoot(stage, "start");
        hand.Tap("StartLevelWindow/Play");
        played.WinLevel();
        album.Shoot(stage, "won");
        hand.Tap("LevelCompleteWindow/Play");
        hand.Wait(2);
        album.Shoot(stage, "next");
        // Declining the next level leads back to the event's place, so its panel is awaited again
        // before the compass can be tapped.
        hand.Tap("StartLevelWindow/Close");
        hand.WaitUntil([] { return Hand::Find(Fitting("GamePanel")) != nullptr; }, 60);
        hand.Wait(2);
        album.Shoot(stage, "place-again");
        hand.Tap(Fitting("GamePanel") + "/Compass");
        hand.Wait(1);
        album.Shoot(stage, "compass");
        hand.Tap("Navigator/1/Go");
        hand.WaitUntil(isOnMap, 60);
        hand.Wait(1);
        album.Shoot(stage, "map");
        // An empty value ends the forcing, so the next screen starts with the status as it
        // normally is.
        engine::OnlineStatus::Instance()->Force({});
    }
}

const shots::Group event{"event", "", ShootEvent};

}  // namespace
