/*
 * Opens the navigator with the compass, goes to a place and checks which part of the map and which
 * level come into view. Places hold ten levels each, so place p begins at level 10p - 9, and the
 * navigator lists them from the last down, which is why a row is the last order less that of the
 * place. WaitForMap follows each journey, since the map may be made anew and gifts may cover it.
 */
#include <gtest/gtest.h>

#include "app/session/Visit.h"
#include "engine/Screen.h"
#include "game/library/ControlLibrary.h"
#include "game/library/map/ZoneLibrary.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/progress/ChestsController.h"
#include "game/player/progress/LevelController.h"

namespace {

using engine::Hand;
using game::map::MapScene;

struct Compass : testing::Test, Phone {
    Compass() {
        // The game has to be playing before the map is asked for.
        stage.RunUntil([&] { return game.IsPlaying(); });
        WaitForMap();
    }
    void WaitForMap() {
        stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        PutGiftsAside();
        hand.Wait(1);
    }
    void Open() {
        hand.Tap("Compass");
        hand.Wait(1);
    }
    // How far down the screen the level's pillow is as the camera stands now.
    static float HeightOf(int level) {
        const MapScene& map = *MapScene::Instance();
        return map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(level)->Place()).y;
    }
};

TEST_F(Compass, LeadsToAPlaceOfAnotherPart) {
    game::player::Player::Instance()->SetLevel(23, 3);
    // Place 3 is row 4 - 3 = 1 and is reached by "Go", place 1 is row 3 and is reached by its
    // comics.
    for (const int place : {3, 1}) {  // from the top: the fourth place, which is closed yet, down to the first
        Open();
        hand.Tap("Navigator/" + std::to_string(4 - place) + (place == 1 ? "/Comics" : "/Go"));
        hand.Wait(1);
        WaitForMap();
        EXPECT_EQ(MapScene::Instance()->CurrentZone().order, place);
        EXPECT_FALSE(Hand::Find("GamePanelVertical/Navigator"));
    }
}

// Also in the place that is shown already. In a finished one that is its last one, or the one that was played last.
TEST_F(Compass, ShowsTheLevelWithWhichThePlayerGoesOn) {
    game::player::Player& player = *game::player::Player::Instance();
    player.SetLevel(25, 3);
    const auto& levels = game::library::LevelLibrary::Instance()->LevelsByOrder();
    // Each has the level played, the place to go to and the level expected. With 25 won, place 3
    // shows 26, the next one. Place 2 is finished: after level 15, which is in it, it shows 15,
    // and after 21 its last, 20. Place 1 shows 10, as 15 lies outside it.
    for (const auto& [played, place, level] : {std::tuple(15, 2, 15), {15, 1, 10}, {21, 3, 26}, {21, 2, 20}}) {
        player.Levels()->SetPlayingLevel(*levels[static_cast<size_t>(played)]);
        player.Levels()->FinishLevel({});
        // The first round comes from another place, the second from the place that is shown
        // already.
        for (const bool isThere : {false, true}) {
            Open();
            hand.Tap("Navigator/" + std::to_string(4 - place) + "/Go");
            hand.Wait(1);
            WaitForMap();
            // 240 is the middle of an upright screen of 480.
            EXPECT_NEAR(HeightOf(level), 240, 50) << "place " << place << ", played " << played << ", " << isThere;
            EXPECT_FALSE(Hand::Find("GamePanelVertical/Navigator"));
            MapScene& map = *MapScene::Instance();
            // Moves away to the place's first level, 11 for place 2. Otherwise the second round
            // would find the level in view without any work by the navigator.
            map.MoveCameraToPoint(map.GetUsualLevelPillow(10 * place - 9)->Place(), true);
        }
    }
}

// They are locked while the stars of a win land.
TEST_F(Compass, LeavesTheChestsToSomebodyQuick) {
    game::player::Player& player = *game::player::Player::Instance();
    player.SetLevel(11, 0);
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[3]});
    WinLevel();
    hand.Tap("LevelCompleteWindow/Close");
    hand.WaitUntil([&] { return player.Chests()->ComicsShowed; }, 60);
    MapScene::Instance()->ChangeZone(game::library::ZoneLibrary::Instance()->GetItemByOrder(2),
                                     MapScene::EChangeZoneType::Navigator, false);
    hand.Wait(1);
    WaitForMap();
    // Elsewhere the tap on the chest would say nothing, so the test stops here.
    ASSERT_EQ(MapScene::Instance()->CurrentZone().order, 2);
    hand.Tap("ChestForStarsPanelVertical/Button");
    hand.Wait(1);
    EXPECT_TRUE(Hand::Find("ChestForStarsWindow"));
}

// Also to the part that the map had before: it comes up where the place begins.
TEST_F(Compass, LeadsToAnyPlaceFromTheEndlessEvent) {
    game::player::Player::Instance()->SetLevel(
        static_cast<uint32_t>(game::library::ControlLibrary::Instance()->Client()->lastLevel), 3);
    const int last = game::library::ZoneLibrary::Instance()->LastZone()->order;
    // The next to last place in both shapes of the screen, then the last one lying.
    for (const auto& [place, isLying] : {std::pair(last - 1, false), {last - 1, true}, {last, true}}) {
        hand.WaitUntil([] { return game::meta::EventsController::Instance()->AutoEvent().IsReadyToShow(); }, 60);
        game::map::IMapGame::Instance()->TryShowAutoEvent();
        // The window keeps the shape of the round before until it is resized below, so either
        // panel may be the one that comes.
        hand.WaitUntil(
            [] { return Hand::Find("AutoEventPanelVertical/Back") || Hand::Find("AutoEventPanelHorizontal/Back"); },
            60);
        stage.window.SetSize(isLying ? 480 : 270, isLying ? 270 : 480);
        hand.Wait(1);
        Open();
        hand.Tap("Navigator/" + std::to_string(last - place) + "/Go");
        hand.Wait(1);
        EXPECT_TRUE(Hand::Find("ComicsOverlay"));
        WaitForMap();
        const MapScene& map = *MapScene::Instance();
        EXPECT_EQ(map.CurrentZone().order, place);
        // The place's first level, 31 for place 4, has to be within the height of the screen.
        const float first = HeightOf(place * 10 - 9);
        EXPECT_TRUE(first > 0 && first < engine::Screen::Instance().Size().y) << first;
    }
}

}  // namespace
