/*
 * Interrupts rewards on their way to the counters and checks that nothing is left behind. The
 * player owns a reward as soon as it is applied, while the shown count follows when the keys land;
 * a cut between the two must still bring both together. The other tests make sure that what
 * follows a reward doesn't intrude on the next level, and that an unknown reward doesn't stop a
 * win.
 */
#include <gtest/gtest.h>

#include "app/session/Visit.h"
#include "game/map/MapScene.h"
#include "game/match3scene/Match3Scene.h"
#include "game/player/Player.h"
#include "game/player/resources/DropController.h"
#include "game/player/resources/MoneyController.h"
#include "match3/mechs/input/InputActions.h"
#include "ui/framework/WindowManager.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/gifts/RewardGetOverlay.h"

namespace {

using game::match3scene::Match3Scene;
using game::player::Player;

struct RewardInTheAir : testing::Test, Phone {};
struct RewardOfALevel : testing::Test, Phone {};

// Whatever comes between while a reward flies, the counters end with what the player has.
TEST_F(RewardInTheAir, IsCountedWhenItIsCutShort) {
    // Applies the reward first and hands the result to the overlay, so the real count is up before
    // anything flies.
    auto give = [](int keys) {
        const auto reward = game::player::Drops::CreateMoneyDrop(keys);
        ui::ShowRewardGetOverlay(reward, Player::Instance()->Drop()->ApplyAnimatedDrop(reward), {});
    };
    // The names only tell in a failure which cut it was. The level comes last, since it leaves the
    // map where each round has to begin.
    const std::pair<const char*, std::function<void()>> cuts[] = {
        {"another reward",
         [&] {
             give(30);
             hand.Wait(1);
             give(20);
             hand.Wait(1);
             hand.Tap("AllGoalCompleteOverlay/Take");
         }},
        {"a reload", [&] { game.TryReloadGame({}); }},
        {"a level",
         [] {
             game::match3scene::ILevelGame::Instance()->TryStartLevel(
                 {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1]});
         }},
    };
    for (const auto& [name, cut] : cuts) {
        stage.RunUntil([&] { return game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
        PutGiftsAside();
        hand.Wait(1);
        give(50);
        hand.Wait(1);
        hand.Tap("AllGoalCompleteOverlay/Take");
        hand.Wait(1.2f);
        // Asks for the player's money anew each time, because the reload between the two checks
        // may put another object in its place.
        auto money = [] { return Player::Instance()->Money(); };
        // Proves that the keys are still flying 1.2 seconds after the tap. Had they landed, the
        // cut would cut nothing.
        EXPECT_LT(money()->GetFakeHardCount(), money()->GetHardCount()) << name;
        cut();
        hand.Wait(4);
        stage.RunUntil([&] { return game.IsPlaying(); });
        EXPECT_EQ(money()->GetFakeHardCount(), money()->GetHardCount()) << name;
        EXPECT_FALSE(engine::Hand::Find("AllGoalCompleteOverlay")) << name;
    }
}

// The television comes back, for one. Who has gone on by then doesn't want it.
TEST_F(RewardInTheAir, LeavesNoWindowInTheLevelThatFollows) {
    stage.RunUntil([&] { return game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    PutGiftsAside();
    const auto reward = game::player::Drops::CreateMoneyDrop(50);
    // The callback stands for a window that is opened when the reward is done.
    ui::ShowRewardGetOverlay(reward, Player::Instance()->Drop()->ApplyAnimatedDrop(reward),
                             [] { ui::OpenAlertWindow("More adverts", "", "Fine"); });
    hand.Wait(1);
    hand.Tap("AllGoalCompleteOverlay/Take");
    // Half a second is too short for the reward to end, so the level starts while the callback is
    // still due.
    hand.Wait(0.5f);
    game::match3scene::ILevelGame::Instance()->TryStartLevel(
        {.level = game::library::LevelLibrary::Instance()->LevelsByOrder()[1]});
    hand.Wait(3);
    stage.RunUntil([&] { return game.IsPlaying(); });
    EXPECT_FALSE(ui::WindowManager::Instance()->HasOpenedWindows());
}

// A later version's tables may have one of a kind that this one doesn't know.
TEST_F(RewardOfALevel, NeverKeepsThePlayerInTheLevel) {
    stage.RunUntil([&] { return game.IsPlaying() && game::map::IMapGame::Instance()->IsMapBeingPlayed(); });
    PutGiftsAside();
    auto& table = *game::library::LevelLibrary::Instance();
    auto levels = std::make_shared<std::vector<game::library::LevelLibItem>>();
    // Copies the items, so that the changed list can be loaded as a new table without touching the
    // one being read.
    for (const auto& level : table.EnumerateItems()) levels->push_back(*level);
    // Every level gets a drop of just this one unknown kind, so whichever is played brings it.
    for (auto& level : *levels) level.drop = {{._id = 9}};
    table.Load(levels);
    // Asked for after the load, so that the level is one with the changed drop.
    game::match3scene::ILevelGame::Instance()->TryStartLevel({.level = table.LevelsByOrder()[1]});
    hand.Wait(1);
    hand.WaitUntil([&] { return game.IsPlaying() && Match3Scene::Instance()->LevelRoundIsLoaded(); }, 60);
    hand.Wait(3);
    Match3Scene::Instance()->LevelRound()->TryTriggerInputAction(match3::InputActionId::DbgWin);
    // The window has to come although the reward can't be given as usual.
    hand.WaitUntil([] { return engine::Hand::Find("LevelCompleteWindow") != nullptr; }, 60);
}

}  // namespace
