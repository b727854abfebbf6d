/*
 * Shows the profile of the player and of others, with the windows for name, frame, statues and
 * settings. ShowNewPlayer and ShowOldHand first change the one shared player through its
 * controllers, and what they set stays for the samples opened after them. The windows of other
 * players get their data as arguments instead, so they don't depend on that order.
 */
#include "game/meta/profile/AvatarsController.h"
#include "game/meta/profile/FramesController.h"
#include "game/meta/profile/MyDataController.h"
#include "game/player/Player.h"
#include "game/player/resources/BoostsController.h"
#include "ui/windows/profile/FramesWindow.h"
#include "ui/windows/profile/LanguageSettingsWindow.h"
#include "ui/windows/profile/MainSettingsWindow.h"
#include "ui/windows/profile/OtherPlayerProfileWindow.h"
#include "ui/windows/profile/ProfileWindow.h"
#include "ui/windows/profile/SetUserNameWindow.h"
#include "windows/Sample.h"

namespace {

void ShowNewPlayer() {
    // Clears the name that ShowOldHand may have left on the same player. Level and boosters are
    // not reset.
    game::meta::MyDataController::Instance()->SetNickname("");
    ui::OpenProfileWindow();
}

void ShowOldHand() {
    game::player::Player& player = *game::player::Player::Instance();
    player.SetLevel(45, 3);
    // The 7 is added to the stock, not set: a booster with 3 ends at 10, and at 17 after a second
    // opening.
    for (const int boost : {1, 2, 3, 4, 7, 8, 9, 10, 11, 16, 17}) player.Boosts()->ChangeBoostData(boost, 7, false);
    game::meta::MyDataController::Instance()->SetNickname("Whiskers of Oz");
    game::meta::AvatarsController::Instance()->ChangeAvatarsData(7);
    game::meta::FramesController::Instance()->ChangeFramesData(2);
    ui::OpenProfileWindow();
}

void ShowNeighbour() {
    // The 12 that follows the data is the same as the uid of the clan's one member, so the player
    // shown is found in the clan.
    ui::OpenOtherPlayerProfileWindow({.nickName = "Captain Ahab",
                                      .level = 38,
                                      .rating = "104",
                                      .statues = {4, 1, 3, 77},
                                      .frameId = 3,
                                      .avatarId = 4,
                                      .clan = {.id = 3,
                                               .title = "Paws of the Seven Seas",
                                               .icon = 2,
                                               .rate = 4211,
                                               .members = {{.rank = 2, .uid = 12}}}},
                                     12);
}

// Rows that name no button get "Close" from the constructor of Sample; SetUserNameWindow is left
// by "Save". The name of 60 wide letters tries the layout at its limit.
const windows::Sample profile[] = {
    {"ProfileWindow", ShowNewPlayer},
    {"ProfileWindow with all boosters", ShowOldHand},
    {"FramesWindow", [] { ui::OpenFramesWindow(); }},
    {"OtherPlayerProfileWindow", ShowNeighbour},
    {"OtherPlayerProfileWindow without a name", [] { ui::OpenOtherPlayerProfileWindow({.rating = "0"}, 12); }},
    {"OtherPlayerProfileWindow with a wide name",
     [] { ui::OpenOtherPlayerProfileWindow({.nickName = std::string(60, 'W'), .rating = "0"}, 12); }},
    {"OtherPlayerStatuesWindow",
     [] {
         // The same four statues as in ShowNeighbour.
         ui::OpenOtherPlayerStatuesWindow({4, 1, 3, 77});
     }},
    {"SetUserNameWindow", [] { ui::OpenSetUserNameWindow(); }, "Save"},
    {"SettingsWindow", [] { ui::OpenSettingsWindow(); }},
    {"LanguageSettingsWindow", [] { ui::OpenLanguageSettingsWindow(); }},
};

}  // namespace
