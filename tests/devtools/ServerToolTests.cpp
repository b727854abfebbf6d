/*
 * Drives the server tools with the walker's hand and checks both what their windows say and the
 * state behind them. Each test then reloads the game and walks to the map again, to see what
 * outlasts a reload. The set of requests to fail is static, so the first test also takes its entry
 * out again.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "devtools/Walker.h"
#include "engine/device/Settings.h"
#include "game/player/Player.h"
#include "game/server/RequestController.h"

namespace {

using engine::Hand;
using game::server::RequestController;

struct ServerTools : testing::Test {
    void Type(const char* field, const char* text) {
        hand.Tap(field);
        hand.Type(text);
    }
    // The order matters: the walker starts in the folder, and the hand is a reference into the
    // walker.
    TempFolder folder;
    devwalk::Walker walker{folder.path, {"", 540, 960}};
    Hand& hand = walker.player.hand;
};

TEST_F(ServerTools, NameWhatFailsUntilTheProgramEnds) {
    walker.OpenTool("Server", "Filter");
    Type("Filter_hud/Method/Typed", "sync.setData");
    hand.Tap("Filter_hud/Add");
    Type("Filter_hud/Method/Typed", "sync.setData");
    hand.Tap("Filter_hud/Add");
    // The second Add only leaves a message, so one Remove is enough to empty the set.
    EXPECT_EQ(hand.Read("Filter_hud/Message"), "sync.setData fails already");
    walker.player.game.TryReloadGame({});
    hand.Wait();
    walker.player.ReachMap();
    EXPECT_EQ(RequestController::RequestsToFail, std::set<std::string>{"sync.setData"});
    hand.Tap("Filter_hud/sync.setData/Remove");
    EXPECT_TRUE(RequestController::RequestsToFail.empty());
    EXPECT_FALSE(Hand::Find("Filter_hud/sync.setData"));
}

TEST_F(ServerTools, ForgetWhatWasDownloadedButNotThePlayer) {
    game::player::Player::Instance()->SetLevel(7, 2);
    hand.Wait(0.1f);
    // Were the folder not there yet, its absence after the reset would prove nothing.
    ASSERT_TRUE(exists(folder.path / "zembrel/Library"));
    walker.OpenTool("Server", "Library");
    hand.Tap("Library_hud/Development");
    EXPECT_EQ(engine::Settings::Instance()->Get("DEBUG_HOST"), "127.0.0.1:4430");
    hand.Tap("Library_hud/Emergency reset");
    EXPECT_FALSE(exists(folder.path / "zembrel/Library"));
    EXPECT_FALSE(engine::Settings::Instance()->Has("DEBUG_HOST"));
    walker.player.game.TryReloadGame({});
    hand.Wait();
    walker.player.ReachMap();
    // Level 7 was set above, so 8 comes next, although the reset has removed the folder.
    EXPECT_EQ(game::player::Player::Instance()->CurrentLevelOrder(), 8);
}

}  // namespace
