/*
 * Changes the language in the settings as a player would, which ends the running game, and then
 * reaches the map a second time to see that the texts are new while the player and the data are
 * the same.
 */
#include <gtest/gtest.h>

#include "TempFolder.h"
#include "game/meta/profile/MyDataController.h"
#include "game/player/Player.h"
#include "hud/States.h"

namespace {

// With what was done a moment before, and as the same player of the server.
TEST(Language, BringsTheWholeGameBack) {
    TempFolder device;
    hud::Player person(device.path, hud::Screens(270)[0], "en");
    person.ReachMap();
    const uint32_t id = game::player::Player::Instance()->Settings().Id();
    // If no id had been given, the comparison after the restart would hold for two players without
    // one.
    EXPECT_NE(id, 0u);
    person.hand.Tap(hud::Fitting("SettingsPanel") + "/Gear");
    person.hand.Wait(1);
    person.hand.Tap("SettingsWindow/Language");
    person.hand.Wait(1);
    // Set right before the restart, so that it is lost unless the game saves it on its way out.
    game::meta::MyDataController::Instance()->SetTypedName("Tom");
    person.hand.Tap("LanguageSettingsWindow/ru");
    person.hand.WaitUntil([&] { return !person.game.IsPlaying(); });
    person.ReachMap();
    EXPECT_EQ(person.hand.Read(hud::Fitting("GamePanel") + "/Play"), "Уровень 1");
    EXPECT_EQ(game::player::Player::Instance()->Settings().Id(), id);
    EXPECT_EQ(game::meta::MyDataController::Instance()->Nickname(), "Tom");
}

}  // namespace
