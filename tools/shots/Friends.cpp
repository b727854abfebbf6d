// The social network, as a player meets it: the question before playing, the test network's own page, the account in
// the settings, and the ribbon with friends, which isn't on the map yet.
#include "Places.h"
#include "Shots.h"
#include "app/session/Session.h"
#include "game/map/IMapGame.h"
#include "game/meta/social/PlayerSocial.h"
#include "game/player/Player.h"
#include "server/Server.h"
#include "ui/hud/map/PlatformFriendsFeedPanel.h"
#include "ui/windows/profile/MainSettingsWindow.h"
#include "ui/windows/profile/ProfileWindow.h"

namespace {

using engine::Hand;

void SignIn(const std::filesystem::path& folder, const shots::Screen& screen) {
    std::filesystem::remove_all(folder / "user");
    shots::Album album(folder, std::string("friends-") + screen.name);
    const devserver::Server server({.content = BuildDir() + "/content", .accounts = folder / "user/server"});
    engine::Stage stage({.width = screen.width, .height = screen.height, .hidden = true});
    Hand hand(stage);
    const app::Session game({.content = BuildDir() + "/content",
                             .user = folder / "user/zembrel",
                             .silent = true,
                             .hasPlayer = true,
                             .locale = "en",
                             .server = server.Host(),
                             .trusted = server.Certificate(),
                             .testAnswers = {.network = "ask"}},
                            {});
    const auto waitFor = [&](const char* name) { hand.WaitUntil([name] { return Hand::Find(name); }, 60); };
    const auto shoot = [&](const char* title) {
        hand.Wait(1);
        album.Shoot(stage, title);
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
    stage.RunUntil([&] { return game.IsPlaying() && game::player::Player::Instance()->PlayerId() == "ada"; });
    hand.Wait(2);
    ui::WindowManager::Instance()->CloseAllWindows(true);
    hand.Wait(1);
    ui::OpenSettingsWindow();
    shoot("settings");
    ui::WindowManager::Instance()->CloseAllWindows(true);
    hand.WaitUntil([] { return game::meta::PlayerSocial::Instance()->Friends().OnInitialized.Happened(); });
    auto& ribbon = ui::CreateFriendsFeedPanel();
    ribbon.Show();
    shoot("ribbon");
    ribbon.Dispose();
}

const shots::Group friends{"friends", "", [](const auto& folder, const auto&) {
                               for (const shots::Screen& screen : shots::Screens) SignIn(folder, screen);
                           }};

}  // namespace
