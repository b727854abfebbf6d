#include <gtest/gtest.h>

#include "Places.h"
#include "TempFolder.h"
#include "app/session/Session.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "engine/device/OnlineStatus.h"
#include "game/map/IMapGame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/server/RequestController.h"
#include "match3/mechs/input/InputActions.h"
#include "server/Faults.h"
#include "server/Server.h"

namespace {

using engine::Hand;
using game::match3scene::Match3Scene;

// The player goes on at another device, and has just won here. On the way back to the map nobody may miss that.
TEST(SessionEnd, IsToldAlsoToWhoeverLeavesALevel) {
    TempFolder device, accounts;
    devserver::Server server{{.content = BuildDir() + "/content", .accounts = accounts.path}};
    engine::Stage stage{{.width = 270, .height = 480, .hidden = true}};
    Hand hand{stage};
    app::Session game{{.content = BuildDir() + "/content",
                       .user = device.path,
                       .silent = true,
                       .locale = "en",
                       .server = server.Host(),
                       .trusted = server.Certificate()},
                      {.number = 1}};
    stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
    stage.RunUntil([] { return Hand::Find("LevelCompleteWindow/Close") != nullptr; });

    int errors = 0;
    auto hearing = game::server::RequestController::Instance()->OnSessionError.Add([&] { ++errors; });
    server.Plan(devserver::ReadFault("sync.getData=error:6"));
    engine::OnlineStatus::Instance()->Force(false);
    engine::OnlineStatus::Instance()->Force(true);
    stage.RunUntil([&] { return errors > 0; });
    hand.Wait(1);
    hand.Tap("LevelCompleteWindow/Close");
    stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    hand.Wait(1);
    EXPECT_TRUE(Hand::Find("SessionErrorWindow/Ok"));
}

}  // namespace
