#include <gtest/gtest.h>

#include "Places.h"
#include "TempFolder.h"
#include "app/session/Session.h"
#include "app/session/Visit.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "game/map/MapScene.h"
#include "game/player/Player.h"

namespace {

using engine::Hand;
using game::map::MapScene;

TEST(NavigatorOnTheMap, LeadsToAPlaceOfAnotherPartAndStaysOpenForTheOneThatIsShown) {
    const TempFolder device;
    engine::Stage stage({.width = 270, .height = 480, .hidden = true});
    const app::Session game({.content = BuildDir() + "/content", .user = device.path, .silent = true, .locale = "en"},
                            {.playsAtOnce = true});
    stage.RunUntil([&] { return game.IsPlaying(); });
    Hand hand(stage);
    auto waitForMap = [&] {
        stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        PutGiftsAside();
        hand.Wait(1);
    };
    waitForMap();
    game::player::Player::Instance()->SetLevel(23, 3);
    for (const int place : {3, 1}) {  // from the top: the fourth place, which is closed yet, down to the first
        const int before = MapScene::Instance()->CurrentZone().order;
        hand.Tap("Compass");
        hand.Wait(1);
        hand.Tap("Navigator/" + std::to_string(4 - before) + "/Go");
        hand.Wait(1);
        EXPECT_EQ(MapScene::Instance()->CurrentZone().order, before);
        hand.Tap("Navigator/" + std::to_string(4 - place) + (place == 1 ? "/Comics" : "/Go"));
        hand.Wait(1);
        waitForMap();
        EXPECT_EQ(MapScene::Instance()->CurrentZone().order, place);
        EXPECT_FALSE(Hand::Find("GamePanelVertical/Navigator"));
    }
}

}  // namespace
