// The social network, as a player meets it: the question before playing, the test network's own page, the account in
// the settings, and the ribbon with friends, which isn't on the map yet.
#include "Shots.h"
#include "game/meta/social/PlayerSocial.h"
#include "game/player/Player.h"
#include "online/OnlineGame.h"
#include "ui/hud/map/PlatformFriendsFeedPanel.h"
#include "ui/windows/profile/FramesWindow.h"
#include "ui/windows/profile/MainSettingsWindow.h"

namespace {

using engine::Hand;

// Goes through one sign-in from the welcome to the ribbon. The steps depend on each other: each
// tap needs the window that the wait before it has found. The folder is emptied first because all
// screens share it, and an account left by the last one would skip the question.
void SignIn(const std::filesystem::path& folder, const shots::Screen& screen) {
    std::filesystem::remove_all(folder / shots::User);
    shots::Album album(folder, "friends-" + screen.name);
    OnlineGame person(folder / shots::User, {.width = screen.width,
                                             .height = screen.height,
                                             .language = shots::Language(),
                                             .first = {},
                                             .answers = {.network = "ask"},
                                             .hasPlayer = true});
    Hand& hand = person.hand;
    const auto waitFor = [&](const char* name) { hand.WaitUntil([name] { return Hand::Find(name); }, 60); };
    // The pause lets a window that has just appeared finish opening before its picture is taken.
    const auto shoot = [&](const char* title) {
        hand.Wait(1);
        album.Shoot(person.stage, title);
    };
    waitFor("FBLoginBtn");
    shoot("welcome");
    hand.Tap("PlayBtn");
    waitFor("SocialLoginWindow");
    shoot("asked");
    hand.Tap("SocialLoginWindow/LogIn");
    waitFor("AskPanel");
    shoot("the network's page");
    hand.Tap("AskPanel/Ada Harrow");
    // Playing alone isn't enough, as the game may still be running with the player from before the
    // sign-in. The number is read only once the game plays, since the second test is skipped until
    // then.
    person.stage.RunUntil(
        [&] { return person.game.IsPlaying() && game::player::Player::Instance()->PlayerId() == "ada"; });
    hand.Wait(2);
    // Whatever opened by itself after the sign-in has to go, or it would lie over the settings.
    ui::WindowManager::Instance()->CloseAllWindows(true);
    hand.Wait(1);
    ui::OpenSettingsWindow();
    shoot("settings");
    ui::WindowManager::Instance()->CloseAllWindows(true);
    hand.Wait(1);
    ui::OpenFramesWindow();
    hand.Wait(1);
    // The distance is the screen's own height, so the page moves by a full screen on every shape.
    hand.Drag("PicturesPage", {0, static_cast<float>(screen.height)});
    shoot("the own face among the pictures");
    ui::WindowManager::Instance()->CloseAllWindows(true);
    // The ribbon shows friends, so it is created only after their list has been set up.
    hand.WaitUntil([] { return game::meta::PlayerSocial::Instance()->Friends().OnInitialized.Happened(); });
    // Made by hand, as no screen creates it; so it also has to be disposed of here, while the game
    // still exists.
    auto& ribbon = ui::CreateFriendsFeedPanel();
    ribbon.Show();
    shoot("ribbon");
    ribbon.Dispose();
}

const shots::Group friends{"friends", "", [](const auto& folder, const auto&) {
                               for (const shots::Screen& screen : shots::Screens) SignIn(folder, screen);
                           }};

}  // namespace
