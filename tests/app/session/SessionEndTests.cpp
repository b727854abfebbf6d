/*
 * Wins a level while the server answers a sync request with a session error, then goes back to the
 * map and expects the error window there. The fault is planned once the level has loaded, so the
 * start doesn't meet it.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "game/map/IMapGame.h"
#include "game/match3scene/Match3Scene.h"
#include "game/server/RequestController.h"
#include "match3/mechs/input/InputActions.h"
#include "online/OnlineGame.h"
#include "server/Faults.h"

namespace {

using engine::Hand;
using game::match3scene::Match3Scene;

// The player goes on at another device, and has just won here. On the way back to the map nobody may miss that.
TEST(SessionEnd, IsToldAlsoToWhoeverLeavesALevel) {
    TempFolder device;
    OnlineGame phone(device.path, {.width = 270, .height = 480, .first = {.number = 1}});
    phone.stage.RunUntil([] { return Match3Scene::Instance() && Match3Scene::Instance()->LevelRoundIsLoaded(); });
    int errors = 0;
    auto hearing = game::server::RequestController::Instance()->OnSessionError.Add([&] { ++errors; });
    phone.server.Plan(devserver::ReadFault("sync.getData=error:6"));
    Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
    // Both must hold before the tap: the error has been heard while the level's last window is
    // still up, so it can't first arrive on the map.
    phone.stage.RunUntil([&] { return errors > 0 && Hand::Find("LevelCompleteWindow/Close"); });
    phone.hand.Wait(1);
    phone.hand.Tap("LevelCompleteWindow/Close");
    phone.stage.RunUntil([] { return game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    phone.hand.Wait(1);
    EXPECT_TRUE(Hand::Find("SessionErrorWindow/Ok"));
}

}  // namespace
