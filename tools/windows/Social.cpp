#include "game/player/Player.h"
#include "ui/windows/social/FriendInviteWindow.h"
#include "ui/windows/social/PostWindow.h"
#include "windows/Sample.h"

namespace {

void ShowMails() {
    auto& mails = game::player::Player::Instance()->GetData().mailData.userLiveMails;
    mails = {{1, "", "Mira", 1, 0}, {1, "", "Тобиас из гавани", 2, 0}, {1, "", std::string(60, 'W'), 3, 0}};
    ui::OpenPostWindow();
}

const windows::Sample samples[] = {
    {"FriendInviteWindow", [] { ui::OpenFriendInviteWindow({}); }},
    {"PostWindow", ShowMails},
};

}  // namespace
