#include <gtest/gtest.h>

#include "LogLines.h"
#include "TempFolder.h"
#include "app/session/Session.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "game/player/progress/LevelController.h"
#include "game/player/resources/LiveController.h"
#include "match3/mechs/input/InputActions.h"
#include "ui/framework/WindowManager.h"

namespace {

using engine::Hand;
using game::map::MapScene;
using game::match3scene::Match3Scene;

// From the start to the map, into a level and back, by somebody who is impatient or turns the device all the time.
enum class Player { Calm, TapsTwice, Turns };

struct Road : testing::TestWithParam<Player> {
    void Tap(const std::string& name) {
        stage.RunUntil([&] { return Hand::Find(name) != nullptr; });
        Turn();
        hand.Wait(1);
        hand.Tap(name);
        if (GetParam() != Player::TapsTwice) return;
        try {
            hand.Tap(name);
        } catch (const std::exception&) {  // it has gone, as it should
        }
    }
    void Turn() {
        if (GetParam() != Player::Turns) return;
        isUpright = !isUpright;
        stage.window.SetSize(isUpright ? 270 : 480, isUpright ? 480 : 270);
    }
    void TapNode(int level) {
        MapScene& map = *MapScene::Instance();
        const auto place = map.MainCamera().WorldToScreen(map.GetUsualLevelPillow(level)->Place());
        for (int i = 0; i < (GetParam() == Player::TapsTwice ? 2 : 1); ++i) {
            hand.PressAt(place);
            hand.Wait();
            hand.Release();
        }
    }
    void WaitForMap() {
        Turn();
        stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        hand.Wait(3);
    }

    LogLines log;
    TempFolder device;
    engine::Stage stage{{.width = 270, .height = 480, .hidden = true}};
    Hand hand{stage};
    app::Session game{{.content = BUILD_DIR "/content", .user = device.path, .silent = true, .locale = "en"}, {}};
    bool isUpright = true;
};

TEST_P(Road, LeadsToTheMapIntoALevelAndBack) {
    Tap("PlayBtn");
    for (int level = 1; level <= 2; ++level) {
        WaitForMap();
        TapNode(level);
        Tap("StartLevelWindow/Play");
        Turn();
        stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
        Turn();
        Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(
            std::make_shared<match3::PlainAction>(match3::InputActionId::DbgWin));
        Tap("LevelCompleteWindow/Close");
    }
    WaitForMap();
    game::player::Player& player = *game::player::Player::Instance();
    EXPECT_EQ(player.Levels()->CurrentLevelOrder(), 3);
    EXPECT_EQ(player.Lives()->Count(), 5);
    EXPECT_FALSE(player.GetData().levels.isPlayingLevel);
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
    for (const std::string& line : log) EXPECT_FALSE(line.starts_with("E") || line.starts_with("X")) << line;
}

INSTANTIATE_TEST_SUITE_P(By, Road, testing::Values(Player::Calm, Player::TapsTwice, Player::Turns), [](auto& info) {
    return std::string(
        std::array{"SomebodyCalm", "SomebodyWhoTapsTwice", "SomebodyWhoTurnsTheDevice"}[size_t(info.param)]);
});

struct OnTheMap {
    explicit OnTheMap(const TempFolder& device)
        : game({.content = BUILD_DIR "/content", .user = device.path, .silent = true, .locale = "en"},
               {.playsAtOnce = true}) {
        stage.RunUntil([&] { return game.IsPlaying(); });
    }
    engine::Stage stage{{.width = 270, .height = 480, .hidden = true}};
    Hand hand{stage};
    app::Session game;
};

TEST(Places, TheLastLevelOfOneOpensTheNext) {
    TempFolder device;
    {
        OnTheMap before(device);
        game::player::Player::Instance()->SetLevel(9, 3);
        before.hand.Wait();
    }
    OnTheMap now(device);
    Hand& hand = now.hand;
    MapScene& map = *MapScene::Instance();
    ASSERT_EQ(map.CurrentZone().order, 1);
    game::map::IMapGame::Instance()->TryPlayCertainLevel(game::library::LevelLibrary::Instance()->LevelsByOrder()[10]);
    hand.Wait(1);
    hand.Tap("StartLevelWindow/Play");
    hand.WaitUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); }, 30);
    Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(
        std::make_shared<match3::PlainAction>(match3::InputActionId::DbgWin));
    hand.WaitUntil([] { return Hand::Find("LevelCompleteWindow") != nullptr; }, 60);
    hand.Wait(2);
    hand.Tap("LevelCompleteWindow/Play");
    hand.WaitUntil([] { return Hand::Find("ZoneRewardOverlay/Take") != nullptr; });
    hand.Wait(1);
    hand.Tap("ZoneRewardOverlay/Take");
    hand.WaitUntil([&] { return map.CurrentZone().order == 2 && game::map::IMapGame::Instance()->IsMapBeingPlayed(); },
                   30);
    hand.Wait(2);
    EXPECT_TRUE(map.GetUsualLevelPillow(11));
}

}  // namespace
