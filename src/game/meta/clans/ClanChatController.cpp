/*
 * Keeps the clan's messages and help requests as one list sorted by time, and sends what the
 * player says, asks and decides. The list consists of pointers into a snapshot of the clan, which
 * UpdateData exchanges and _clan keeps alive. The player's own words wait in _answered, _doubtful
 * or _unheard until a new snapshot shows them. Requests whose outcome is unclear fetch the clan
 * again before their caller gets an answer.
 */
#include "game/meta/clans/ClanChatController.h"

#include <algorithm>

#include "game/library/ControlLibrary.h"
#include "game/meta/clans/ClanController.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/sync/PlayerRequests.h"
#include "game/shared/NameOf.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::meta {

using player::Player;
using server::IClanMessage, server::RequestResult, server::Response;

// ---- The list

void ClanChatController::UpdateData() {
    if (!_clans.InClan()) return;
    // The pointers in _messages lead into this snapshot, so both have to be changed together. The
    // old one is kept until the end of the call to find out which messages are new.
    const auto before = std::exchange(_clan, _clans.CurrentClan());
    _messages.clear();
    // While the chat is off only the members' texts are left out; other messages and help requests
    // stay.
    for (const Message& message : _clan->messages)
        if (message.type != "text" || _clans.ChatIsActive()) _messages.push_back(&message);
    for (const HelpRequest& request : _clan->helpRequests.list) _messages.push_back(&request);
    // Stable, so with equal times a message stays before a help request and both keep the clan's
    // order.
    std::ranges::stable_sort(_messages, std::less(), [](const IClanMessage* message) { return message->Creation(); });
    // Doubtful lines count as unheard first, so that FindHeard can strike those which the new
    // snapshot contains.
    std::ranges::move(std::exchange(_doubtful, {}), std::back_inserter(_unheard));
    // The same snapshot comes again when the chat is switched on or off. It tells nothing new, and
    // FindHeard would empty _answered too early.
    if (before != _clan) FindHeard(before ? before->messages : std::vector<Message>());
    OnChatUpdate();
}

void ClanChatController::ClearData() {
    _messages.clear();
    _unheard.clear();
    _doubtful.clear();
    _clan.reset();
    // Makes the next GetEnterStamp ask the server again, even for the same clan.
    _enteredClan = 0;
}

std::string ClanChatController::GetMessageSenderName(int uid) const {
    if (!_clan) return {};
    const auto member = std::ranges::find(_clan->members, uid, &server::ClanGetCurrentResponse::Member::uid);
    if (member != _clan->members.end()) return shared::NameOf(member->name, uid);
    // Who has left is no longer among the members, but the message about leaving still holds the
    // name.
    for (const Message& message : _clan->messages)
        if (message.uid == uid && message.type == "system" && message.systemType == SYSTEM_TYPE_LEAVE)
            return shared::NameOf(message.name, uid);
    return {};
}

// ---- What the player does

template <class Record>
static void LogInClan(const ClanController& clans, const char* status) {
    services::GameAnalyticsController::LogEvent(
        Record({.status = status, .clan_id = clans.InClan() ? clans.CurrentClan()->id : 0}));
}

// Each new message of the player is one line: one that was answered, or else one with the same words that wasn't.
void ClanChatController::FindHeard(const std::vector<Message>& before) {
    for (const Message& message : _clan->messages) {
        if (!ClanController::IsPlayer(message.uid) || std::ranges::count(before, message.id, &Message::id)) continue;
        // Answered lines are used up first. If "hi" was said twice and answered once, one new "hi"
        // strikes the answered line and leaves the other unheard; a second new one strikes that
        // too.
        auto& lines = std::ranges::count(_answered, message.text) ? _answered : _unheard;
        const auto line = std::ranges::find(lines, message.text);
        if (line != lines.end()) lines.erase(line);
    }
    // What was answered before this snapshot must not use up a message of a later one.
    _answered.clear();
}

// Where the answer was lost, the clan's messages tell whether it was heard.
void ClanChatController::SendMessage(const std::string& text, std::function<void(bool)> onDone) {
    server::ClanMessageRequest::Send(text)->Tell(this, [this, text, onDone = std::move(onDone)](const auto& result) {
        if (result.HasAnswered()) {
            _answered.push_back(text);
            return onDone(true);
        }
        _doubtful.push_back(text);
        _clans.GetPlayerCurrentClan([this, text, onDone] {
            // Called here as well, because a failed fetch doesn't bring an update and the line
            // would stay doubtful.
            UpdateData();  // without an answer nobody has heard it, for now
            onDone(std::ranges::count(_unheard, text) == 0);
        });
    });
}

void ClanChatController::ForgetUnheard(int64_t count) {
    count = std::min<int64_t>(count, std::ssize(_unheard));  // the clan may be gone
    _unheard.erase(_unheard.begin(), _unheard.begin() + count);
}

void ClanChatController::AskHelp(int id, std::function<void(bool)> onDone) {
    server::ClanAskHelpRequest::Send(id)->Tell(this, [this, onDone = std::move(onDone)](const auto& result) {
        if (result.HasAnswered())
            LogInClan<services::ClanLivesMetaData>(_clans, "lives_request");
        else
            _enteredClan = 0;  // the player may have come back to the same one
        onDone(result.HasAnswered());
    });
}

void ClanChatController::SendHelp(int uid, int id, std::function<void(bool)> onDone) {
    server::ClanHelpSendRequest::Send(uid, id)->Tell(this, [this, onDone = std::move(onDone)](const auto& result) {
        if (result.IsSuccess()) LogInClan<services::ClanLivesMetaData>(_clans, "lives_dispatch");
        onDone(result.HasAnswered());
    });
}

void ClanChatController::Decide(std::set<int>& underWay, int uid, server::Sent<Response> (*send)(int),
                                OnDecided onDone) {
    // The set holds a player from the sending to the answer, so a second tap sends nothing and its
    // onDone is dropped.
    if (!underWay.insert(uid).second) return;
    // The set is captured by reference, so it has to be a member that lives as long as the
    // controller.
    send(uid)->Tell(this, [&underWay, uid, onDone = std::move(onDone)](const RequestResult<Response>& result) {
        // Taken out before onDone, which may then decide about the same player again.
        underWay.erase(uid);
        // The pointer leads into the result and holds only during the call; who needs the error
        // later has to copy it.
        onDone(result.error ? &*result.error : nullptr);
    });
}

// Who is in a clan already may be in this one: by another member's answer, or by this one, if it has arrived twice.
void ClanChatController::SendClanJoinAccept(int uid, OnDecided onDone) {
    Decide(_accepted, uid, server::ClanJoinAcceptRequest::Send,
           [this, uid, onDone = std::move(onDone)](const auto* error) {
               if (!error) LogInClan<services::TeamMetaData>(_clans, "join_team_accept");
               if (!error || !error->Is(server::EClanErrorCodes::AlreadyInTheClan)) return onDone(error);
               // The error is copied, since the clan arrives after this callback has ended.
               _clans.GetPlayerCurrentClan([this, uid, onDone, error = *error] {
                   const bool isMember =
                       _clan && std::ranges::count(_clan->members, uid, &server::ClanGetCurrentResponse::Member::uid);
                   // If the fresh clan has the player as a member, the wish was fulfilled, whoever
                   // did it, and the caller hears of success.
                   onDone(isMember ? nullptr : &error);
               });
           });
}

void ClanChatController::SendClanJoinReject(int uid, OnDecided onDone) {
    // Unlike an accept, this doesn't fetch the clan: the error goes to the caller as it is.
    Decide(_rejected, uid, server::ClanJoinRejectRequest::Send, [this, onDone = std::move(onDone)](const auto* error) {
        const bool hasClan = error && error->Is(server::EClanErrorCodes::AlreadyInTheClan);
        if (!hasClan) LogInClan<services::TeamMetaData>(_clans, "join_team_reject");
        onDone(error);
    });
}

// ---- Asking for help

// It holds until the player leaves, and comes with all of the player's document: it is asked once.
void ClanChatController::GetEnterStamp(std::function<void(std::optional<int64_t>)> onDone) {
    const int clan = _clans.InClan() ? _clans.CurrentClan()->id : 0;
    // Here onDone runs within the call, not later. Without a clan the number is 0, which is never
    // taken as known.
    if (clan != 0 && clan == _enteredClan) return onDone(_enterStamp);
    player::SyncGetDataRequest::Send()->Tell(this, [this, clan, onDone = std::move(onDone)](const auto& result) {
        if (!result.IsSuccess() || !result.data.game) return onDone({});
        // The clan from the time of sending is noted: if the player has changed clans meanwhile,
        // the numbers differ and the next call asks again.
        _enteredClan = clan;
        _enterStamp = result.data.game->sharedClan.clanEnterStamp;
        onDone(_enterStamp);
    });
}

int64_t ClanChatController::TimeToAskHelp(HelpType type, int64_t enterStamp) const {
    const int64_t now = Player::Instance()->Clock().GetTimeStamp();
    const int64_t mayAsk = enterStamp + library::ControlLibrary::Instance()->Client()->clan.enterCountDown;
    // The wait after entering comes first: entered at 1000 with a countdown of 600, at 1200 there
    // are 400 seconds left.
    if (now < mayAsk) return mayAsk - now;
    const auto kind = library::ClanHelpRequestLibrary::Instance()->GetItemByMailType(type);
    if (!kind || !_clan) return 0;
    // The player's own request of this type blocks another for its lifetime: made at 2000 with a
    // lifetime of 300, it leaves 200 at 2100 and -100 at 2400, which means now.
    for (const HelpRequest& request : _clan->helpRequests.list)
        if (request.type == type && ClanController::IsPlayer(request.userId))
            return request.stamp + kind->lifetime - now;
    return 0;
}

void ClanChatController::GetTimeToAskHelp(HelpType type, std::function<void(int64_t)> onDone) {
    GetEnterStamp([this, type, onDone = std::move(onDone)](std::optional<int64_t> enterStamp) {
        // An unknown time of entering counts as no wait.
        onDone(enterStamp ? TimeToAskHelp(type, *enterStamp) : 0);
    });
}

void ClanChatController::CanAskHelp(HelpType type, std::function<void(int64_t, bool)> onDone) {
    GetTimeToAskHelp(type, [type, onDone = std::move(onDone)](int64_t wait) {
        const auto& mails = Player::Instance()->GetData().mailData;
        const auto& most = library::ControlLibrary::Instance()->Client()->gift;
        const bool isLives = type == HelpType::Lives;
        const bool hasRoom = isLives ? std::ssize(mails.userLiveMails) < most.lives.max
                                     : std::ssize(mails.userTurnMails) < most.turns.max;
        // The wait is passed on even if there is no room, so the caller can tell a full mailbox
        // from a countdown.
        onDone(wait, hasRoom && wait <= 0);
    });
}

}  // namespace game::meta
