// Letters that nobody has written: they suggest to invite a friend of the social network, or to ask one.
#include <algorithm>

#include "engine/Random.h"
#include "game/library/ControlLibrary.h"
#include "game/meta/mail/MailController.h"
#include "game/meta/social/PlayerSocial.h"
#include "game/player/Player.h"

namespace game::meta {

using ActionType = EPlatformActionType;
using Users = PlatformFriendsController::Users;

static SocialActionsController& Actions() { return PlayerSocial::Instance()->Actions(); }
static PlatformFriendsController& Friends() { return PlayerSocial::Instance()->Friends(); }

// Friends whom today's lists do not name yet: of 10 friends with 3 invited and 2 asked, 5 are
// left. The lists can be longer than the friends that remain, hence the floor of 0.
int MailController::CanSendActionFriendsCount() {
    const auto& gifts = Actions().Gifts();
    const int sent = static_cast<int>(gifts.inviteUids.size() + gifts.requestUids.size());
    return std::max(Friends().FriendsCount() - sent, 0);
}

// The flag picks both the friends and the action: who plays already is asked, who does not is
// invited. Those already rewarded for that action and those in cantInclude are left out.
Users MailController::CanSendActionsFriends(bool inGame, const std::vector<std::string>& cantInclude) {
    Users users = inGame ? Friends().FriendsInGame() : Friends().FriendsNotInGame();
    std::erase_if(users, [&](const PlatformUser& user) {
        return Actions().IsRewarded(inGame ? ActionType::request : ActionType::invite, user.Uid) ||
               std::ranges::count(cantInclude, user.Uid) > 0;
    });
    return users;
}

// Where such a row of `count` friends begins, anywhere among them.
static size_t StartAmong(const Users& users, size_t count) {
    // Of 10 users and a row of 4, 6 are left over, and the start is drawn from Below(6). With no
    // more users than the row needs, min keeps the unsigned difference at 0, and the row begins
    // with the first.
    const size_t left = users.size() - std::min(users.size(), count);
    return left > 0 ? static_cast<size_t>(engine::random::Below(static_cast<int>(left))) : 0;
}

void MailController::AddFakeMails(ActionType type, const Users& users, int count) {
    const size_t start = StartAmong(users, static_cast<size_t>(count));
    // Stops at the end of the list as well, so a count larger than the friends that remain does no
    // harm.
    for (size_t i = start; i < users.size() && count > 0; ++i, --count)
        _fakeMails.push_back({type, SocialActionsController::ActionOf(type), users[i]});
}

// Half of each kind, as far as there are friends for that.
void MailController::TryCreateFakeMails() {
    _fakeMails.clear();
    const auto& postbox = library::ControlLibrary::Instance()->Client()->postbox;
    // The tightest of three limits: the actions left today, the letters the postbox still allows,
    // and the friends not yet reached. It can be negative, which the check for less than 1
    // catches.
    const int count = std::min({Actions().LeftToday(ActionType::invite) + Actions().LeftToday(ActionType::request),
                                postbox.postboxLvl - Actions().Gifts().sendMessages, CanSendActionFriendsCount()});
    if (player::Player::Instance()->CurrentLevelOrder() < postbox.levelForGenerate || count < 1) return;
    const Users toInvite = CanSendActionsFriends(false), toAsk = CanSendActionsFriends(true);
    const int half = std::max(count / 2, 1), most = static_cast<int>(toInvite.size());
    int invites = std::min(half, most);
    const int requests = std::min(count - invites, static_cast<int>(toAsk.size()));
    // Invitations fill what requests leave open, but only if their half was reached. For count 5
    // with 10 to invite and 1 to ask: half is 2, requests are min(3, 1) = 1, and invites grow to
    // 4. If there were fewer than half to invite, none are left to add.
    if (invites == half) invites = count - requests;
    AddFakeMails(ActionType::invite, toInvite, invites);
    AddFakeMails(ActionType::request, toAsk, requests);
    OnMailsChanged();
}

// What has been done since gives way to another friend, if one is left.
void MailController::RefreshFakeMails(ActionType type) {
    std::vector<std::string> kept;
    size_t done = 0;
    for (const PlatformFakeMail& mail : _fakeMails) {
        if (mail.actionType != type) continue;
        if (Actions().IsRewarded(type, mail.friend_.Uid))
            ++done;
        else
            kept.push_back(mail.friend_.Uid);
    }
    // The friends of letters that stay are excluded, or one of them could appear twice.
    const Users others = CanSendActionsFriends(type == ActionType::request, kept);
    size_t next = StartAmong(others, done);
    int room = Actions().LeftToday(type);
    std::vector<PlatformFakeMail> mails;
    for (PlatformFakeMail& mail : _fakeMails) {
        const bool isOfType = mail.actionType == type;
        if (isOfType && Actions().IsRewarded(type, mail.friend_.Uid)) {
            // Nobody is left to take the place, so the letter goes.
            if (next == others.size()) continue;
            mail.friend_ = others[next++];
        }
        // Only letters of this kind use up the room, since the left side decides first for the
        // others. Those beyond today's limit are dropped from the end.
        if (!isOfType || room-- > 0) mails.push_back(std::move(mail));
    }
    _fakeMails = std::move(mails);
}

void MailController::CheckMails() {
    if (_fakeMails.empty()) return;
    RefreshFakeMails(ActionType::invite);
    RefreshFakeMails(ActionType::request);
    OnMailsChanged();
}

void MailController::TryRemoveFakeMail(const std::string& uid) {
    const auto done = std::ranges::find(_fakeMails, uid, [](const PlatformFakeMail& mail) { return mail.friend_.Uid; });
    if (done == _fakeMails.end()) return;
    _fakeMails.erase(done);
    // TryCreateFakeMails subtracts this count from the postbox's size, so a letter used up here
    // also lowers how many the next batch may have.
    ++Actions().Gifts().sendMessages;
    DispatchInternalDataChanged();
    OnMailsChanged();
}

}  // namespace game::meta
