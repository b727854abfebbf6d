#pragma once
#include "base/InstanceOf.h"
#include "core/Juggler.h"
#include "game/meta/social/PlatformFriendsController.h"
#include "game/meta/social/SocialActionsController.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/SocialData.h"

namespace game::meta {

// Gifts that other players send: lives and turns. The server holds them until there is room in the player's mailbox.
// From then on the document remembers them until the server has forgotten them, so none comes twice and none gets lost.
class MailController final : public player::PlayerSubcontroller {
public:
    using UserMail = shared::UserMail;
    static constexpr int GET_MAIL_SEND_REQUEST_INTERVAL = 60;  // seconds between two requests for mail

    static MailController* Instance() { return InstanceOf<MailController>::Current(); }

    Event<> OnMailsChanged;

    const std::vector<UserMail>& UserLiveMails() const { return _mailData->userLiveMails; }
    const std::vector<UserMail>& UserTurnMails() const { return _mailData->userTurnMails; }
    bool HasLivesMails() const { return _mailData && !UserLiveMails().empty(); }
    bool TurnsLettersAvailable() const { return _mailData && !UserTurnMails().empty(); }
    bool HasMails() const { return HasLivesMails() || TurnsLettersAvailable(); }
    // How many gifts of that kind were sent and received today. Those that are sent nobody counts: always 0.
    int GetSentCountByMailId(int kind) const;
    int GetRecievedCountByMailId(int kind) const;

    // For whoever reminds the player of new letters. Nobody does yet.
    Event<> OnMailReminderChange;
    bool HasNewMail() const { return _hasNewMail; }
    void SetHasNewMail(bool hasNew);

    void GetMail(core::Action onDone);
    // Each life is one of today's; where none can be taken an alert says why.
    void GetLives(int mailId, core::Action onDone);
    void GetAllLives(core::Action onDone);
    void GetTurns(std::function<void(int)> onDone);

    // Letters that nobody has written. They live in memory only, and come after those that somebody has.
    struct PlatformFakeMail {
        EPlatformActionType actionType;
        library::Row<library::PlatformActionLibItem> actionLibItem;
        PlatformUser friend_;
    };
    const std::vector<PlatformFakeMail>& FakeMails() const { return _fakeMails; }
    bool HasFakeMails() const { return !_fakeMails.empty(); }
    void TryCreateFakeMails();
    void CheckMails();  // brings the letters up to date before they are shown
    // Removes the suggestion to write to a friend whom the network has told.
    void TryRemoveFakeMail(const std::string& uid);
    static int CanSendActionFriendsCount();
    static std::vector<PlatformUser> CanSendActionsFriends(bool inGame,
                                                           const std::vector<std::string>& cantInclude = {});

    bool CheckCanSend(int kind, const std::string& platformId);
    void SendMail(int kind, const std::string& platformId, core::Action onDone);

    // For developers: what waits on the server goes; a gift comes, as if that player had sent it.
    static void ClearMail();
    void GetDebugMail(int kind, const std::string& platformId);

    Life life;

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override;
    void Init() override;
    void Dispose() override { Clear(); }

private:
    void TryGetMail();
    engine::Routine Poll();
    void Take(const std::vector<UserMail>& listed);
    bool HasRoomFor(int kind) const;
    std::vector<UserMail>& Held(int kind) const;
    std::vector<std::string>& SentTo(int kind) const;
    int LivesLeftToday() const;
    bool MayTakeLives();  // whether the player may take lives now; if not, an alert has said why
    void TakeLives(const std::vector<int>& mailIds);
    void UpdateRecievedData(int kind, int count);
    void CheckNewDay();
    void AddFakeMails(EPlatformActionType type, const std::vector<PlatformUser>& users, int count);
    void RefreshFakeMails(EPlatformActionType type);

    InstanceOf<MailController> _instance{this};
    player::MailData* _mailData = nullptr;
    std::vector<PlatformFakeMail> _fakeMails;
    bool _hasAsked = false, _hasNewMail = false;
    core::Juggler::Coroutine _polling;
    bool _isPolling = false;
};

}  // namespace game::meta
