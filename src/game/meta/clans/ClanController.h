#pragma once
#include "base/InstanceOf.h"
#include "core/Juggler.h"
#include "game/meta/clans/ClanChatController.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/SocialData.h"

namespace game::meta {

// The player's clan, as the server has told it last: it is asked again every ten seconds, except during a level. All
// that windows do about clans goes through here. Who asks gets each answer, also that there was none.
class ClanController final : public player::PlayerSubcontroller {
public:
    using Clan = server::ClanGetCurrentResponse;
    using OnClan = std::function<void(const server::RequestResult<Clan>&)>;
    using OnChange = std::function<void(const server::RequestResult<server::ClanChangeResponse>&)>;
    using OnFound = std::function<void(const server::RequestResult<server::ClanFindResponse>&)>;
    using OnAnswer = std::function<void(const server::RequestResult<server::Response>&)>;
    enum Rank { NoClan = -1, Member, Deputy, Head };

    static ClanController* Instance() { return InstanceOf<ClanController>::Current(); }

    // Told the clan before and after the change; CurrentClan still has the one before.
    Event<const Clan*, const Clan&> OnClanUpdated;

    bool InClan() const { return _clan && _clan->id > 0; }
    // Null before the first answer; without a clan its id is 0. Whoever keeps it isn't disturbed by the next one.
    const std::shared_ptr<const Clan>& CurrentClan() const { return _clan; }
    const Clan::Member* CurrentPlayerInClan() const;  // the player as a member of the clan; null without a clan
    int PlayerRank() const;
    int GetOwnerId() const;                   // the id of the clan's head; 0 without a clan
    static bool IsPlayer(int64_t memberUid);  // whether that member is this player
    ClanChatController& Chat() { return _chat; }

    bool ChatIsActive() const { return _data->chatIsActive; }  // whether the player wants to read what others write
    void SetChatActive(bool active);

    void GetPlayerCurrentClan(core::Action onDone = {});
    // Pays for it, once. Where the answer was lost the next one about the player's clan tells whether there is one now.
    void CreateClan(const server::ClanCreateRequest::RequestData& wanted, OnClan onDone);
    void ChangeSettings(const server::ClanChangeSettingsRequest::RequestData& wanted, OnChange onDone);
    void JoinClan(int clanId, const std::string& text, OnChange onDone);
    void LeaveClan(int clanId, OnAnswer onDone);
    void ChangePlayerRank(int uid, int rank, OnClan onDone);
    void KickPlayer(int uid, OnAnswer onDone);

    void GetRelevantClans(OnFound onDone);
    void GetRelevantGlobalClansToEnter(int count, OnFound onDone);
    void FindClan(const std::string& title, OnFound onDone);
    void FindClan(int clanId, OnClan onDone);
    // The clans that were offered last.
    const server::ClanFindResponse& ClansRelevant() const { return _clansRelevant; }
    const server::ClanFindResponse& ClansFound() const { return _clansFound; }

    Life life;

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override;
    void Init() override;
    void Dispose() override { Clear(); }

private:
    template <class T, class F>
    void AskAboutClan(const server::Sent<T>& sent, F onAnswer);
    template <class T>
    void TellOnceKnown(const server::RequestResult<T>& result,
                       std::function<void(const server::RequestResult<T>&)> onDone);
    void UpdateCurrentClan(const Clan& clan);
    void ForgetClan();
    void TakeFound(server::ClanFindResponse& list, const server::Sent<server::ClanFindResponse>& sent, OnFound onDone);
    void PayIfFounded();
    void Pay();
    engine::Routine Refresh();

    InstanceOf<ClanController> _instance{this};
    player::ClansData* _data = nullptr;
    std::shared_ptr<const Clan> _clan;
    server::ClanFindResponse _clansRelevant, _clansFound;
    ClanChatController _chat{*this};
    int _asked = 0;           // requests on their way that bring the clan: nobody else has to ask
    bool _maybeLeft = false;  // the player wanted to leave, and the answer was lost
    core::Juggler::Coroutine _refresh;
    bool _isRefreshing = false;
};

}  // namespace game::meta
