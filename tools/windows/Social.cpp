/*
 * Opens the windows for friends, letters and logins. The letters and friends are written straight
 * into the shared player and social data, while FindFriend works the window by hand as a player
 * would. Both ShowSuggestions and FindFriend need a live Ground, for its server and its hand.
 */
#include "game/meta/mail/MailController.h"
#include "game/meta/social/PlayerSocial.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "ui/windows/social/FriendInviteWindow.h"
#include "ui/windows/social/PostWindow.h"
#include "ui/windows/social/ReferalWindow.h"
#include "ui/windows/social/SocialLoginWindow.h"
#include "windows/Sample.h"

namespace {

void ShowMails() {
    auto& mails = game::player::Player::Instance()->GetData().mailData.userLiveMails;
    // Replaces the whole list, so opening the window again doesn't add the same letters twice. The
    // names try a short one, one in Cyrillic and one of 60 wide letters.
    mails = {{1, "", "Mira", 1, 0}, {1, "", "Тобиас из гавани", 2, 0}, {1, "", std::string(60, 'W'), 3, 0}};
    ui::OpenPostWindow();
}

// Letters that nobody has written.
void ShowSuggestions() {
    game::player::Player::Instance()->SetLevel(20, 2);
    auto& friends = game::meta::PlayerSocial::Instance()->Friends();
    // The portraits come from the Ground's own server, whose host is known only once it runs, so
    // the address is put together at each opening.
    const std::string site = "https://" + windows::Ground::Instance()->server.Host() + "/network/portraits/";
    friends.GetFriendsInfo(
        {{.uid = "ada", .firstName = "Ada", .lastName = "Harrow", .picLink50x50 = site + "ada/50", .gender = "female"},
         {.uid = "bruno",
          .firstName = "Bruno",
          .lastName = "Vale",
          .picLink50x50 = site + "bruno/50",
          .gender = "male"},
         {.uid = "wide", .firstName = std::string(60, 'W'), .picLink50x50 = site + "edda/50", .gender = "female"}});
    // Of the three friends only Ada is marked as using the app, so both kinds are there when the
    // fake letters are created.
    friends.FriendsUseApp({"ada"});
    game::meta::MailController::Instance()->TryCreateFakeMails();
    // Comes last because it opens the window; friends and letters have to be in place by then.
    ShowMails();
}

void FindFriend() {
    engine::Hand& hand = windows::Ground::Instance()->hand;
    ui::OpenFriendInviteWindow();
    // Gives the window a second to arrive before the first tap.
    hand.Wait(1);
    hand.Tap("FriendInviteWindow/Typed");
    hand.Type("2");
    hand.Tap("FriendInviteWindow/Find");
    // The answer to the search comes later than the tap, so the sample is done only when the found
    // player is on the screen.
    hand.WaitUntil([] { return engine::Hand::Find("FriendInviteWindow/Found") != nullptr; });
}

const windows::Sample social[] = {
    {"FriendInviteWindow", [] { ui::OpenFriendInviteWindow(); }},
    {"FriendInviteWindow found", FindFriend},
    {"PostWindow", ShowMails},
    {"PostWindow suggestions", ShowSuggestions},
    {"SocialLoginWindow", [] { ui::OpenSocialLoginWindow([](bool, bool) {}); }, "Play"},
    {"ReferalWindow", [] { ui::OpenReferalWindow(); }, "Invite"},
};

}  // namespace
