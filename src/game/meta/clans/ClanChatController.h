#pragma once
#include <set>

#include "base/Event.h"
#include "base/Life.h"
#include "game/library/social/ClanHelpRequestLibrary.h"
#include "game/server/requests/Clans.h"

namespace game::meta {

class ClanController;

// What the members of the player's clan say and ask each other for, in the order of time; and what the player can do
// about it.
class ClanChatController {
public:
    using Message = server::ClanGetCurrentResponse::Message;
    using HelpRequest = server::ClanGetCurrentResponse::HelpRequests::HelpRequest;
    using HelpType = library::ClanHelpRequestType;
    static constexpr int REGULAR_MESSAGE_TYPE = 0, HELP_REQUEST_MESSAGE_TYPE = 1;
    enum SystemType { SYSTEM_TYPE_JOIN, SYSTEM_TYPE_LEAVE, SYSTEM_TYPE_UP, SYSTEM_TYPE_DOWN };

    explicit ClanChatController(ClanController& clans) : _clans(clans) {}

    Event<> OnChatUpdate;  // the list of messages has changed
    Event<> OnJoinUpdate;  // somebody's wish to join was answered; raised by whoever shows the wish

    void UpdateData();  // takes the messages of the clan as it is now
    void ClearData();

    int MessageCount() const { return static_cast<int>(_messages.size()); }
    const server::IClanMessage& GetMessage(int index) const { return *_messages.at(static_cast<size_t>(index)); }
    std::string GetMessageSenderName(int uid) const;  // the sender's name; empty for somebody who was never in the clan

    // Each answers once: false if it came to nothing.
    void SendMessage(const std::string& text, std::function<void(bool)> onDone);
    // What the player has said without an answer, and the clan's messages don't have either, in its order.
    const std::vector<std::string>& Unheard() const { return _unheard; }
    void ForgetUnheard(int64_t count);  // the first so many: they are said anew, or no longer meant
    // Asks for help; `id` is a row of the table of help requests.
    void AskHelp(int id, std::function<void(bool)> onDone);
    void SendHelp(int uid, int id, std::function<void(bool)> onDone);  // helps the member who has asked for that row

    // Null if all went well. Not called for who is being answered already.
    using OnDecided = std::function<void(const server::RequestError* error)>;
    void SendClanJoinAccept(int uid, OnDecided onDone);
    void SendClanJoinReject(int uid, OnDecided onDone);

    // Gives the seconds until help may be asked for again; 0 or less: now.
    void GetTimeToAskHelp(HelpType type, std::function<void(int64_t)> onDone);
    void CanAskHelp(HelpType type, std::function<void(int64_t, bool)> onDone);

    Life life;

private:
    void Decide(std::set<int>& underWay, int uid, server::Sent<server::Response> (*send)(int), OnDecided onDone);
    void GetEnterStamp(std::function<void(std::optional<int64_t>)> onDone);
    int64_t TimeToAskHelp(HelpType type, int64_t enterStamp) const;
    void FindHeard(const std::vector<Message>& before);

    ClanController& _clans;
    std::shared_ptr<const server::ClanGetCurrentResponse> _clan;  // the clan whose messages these are
    std::vector<const server::IClanMessage*> _messages;
    std::vector<std::string> _unheard, _doubtful;  // doubtful: until the clan's messages tell
    std::vector<std::string> _answered;            // what the player has said since the clan's messages came
    // Players whom the clan has just accepted or rejected: the server's answer is on its way.
    std::set<int> _accepted, _rejected;
    int _enteredClan = 0;  // the clan for which _enterStamp holds
    int64_t _enterStamp = 0;
};

}  // namespace game::meta
