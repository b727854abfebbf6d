#pragma once
#include <map>

#include "base/InstanceOf.h"
#include "core/Juggler.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/SocialData.h"

namespace game::meta {

// Gifts that other players send: lives and turns. The server holds them until there is room in the player's mailbox. A
// mail is the player's once the server no longer has it, so none comes twice, also if an answer is lost.
class MailController final : public player::PlayerSubcontroller {
public:
    using UserMail = shared::UserMail;
    static constexpr int GET_MAIL_SEND_REQUEST_INTERVAL = 60;  // seconds

    static MailController* Instance() { return InstanceOf<MailController>::Current(); }

    Event<> OnMailsChanged;

    const std::vector<UserMail>& UserLiveMails() const { return _mailData->userLiveMails; }
    const std::vector<UserMail>& UserTurnMails() const { return _mailData->userTurnMails; }
    bool HasLivesMails() const { return _mailData && !UserLiveMails().empty(); }

    void GetMail(core::Action onDone);
    // Each life is one of today's; where none can be taken an alert says why.
    void GetLives(int mailId, core::Action onDone);
    void GetAllLives(core::Action onDone);
    void GetTurns(std::function<void(int)> onDone);

    bool CheckCanSend(int kind, const std::string& platformId) const;
    void SendMail(int kind, const std::string& platformId, core::Action onDone);

    Life life;

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override;
    void Init() override;
    void Dispose() override { Clear(); }

private:
    void TryGetMail();
    engine::Routine Poll();
    void Take(const std::vector<UserMail>& listed);
    void Hold(const UserMail& mail);
    bool HasRoomFor(int kind) const;
    std::vector<UserMail>& Held(int kind) const;
    std::vector<std::string>& SentTo(int kind) const;
    int LivesLeftToday() const;
    bool MayTakeLives() const;  // else it has told the player why
    void TakeLives(const std::vector<int>& mailIds);
    void CheckNewDay();

    InstanceOf<MailController> _instance{this};
    player::MailData* _mailData = nullptr;
    std::map<int, UserMail> _moving;  // the server has been told to forget them
    bool _hasAsked = false;
    core::Juggler::Coroutine _polling;
    bool _isPolling = false;
};

}  // namespace game::meta
