#pragma once
#include "game/player/sync/SyncManager.h"
#include "game/server/requests/Connection.h"

namespace game::player {

// The session with the server. It begins with a greeting; a player whom the server knows is authorised next, which
// brings the two copies of the document together. Whatever is asked before that has been tried waits, and goes without
// it if it failed: the next request tries again.
class GameRequestController final : public server::RequestController {
public:
    static constexpr const char* PROJECT_NAME = "vaderuzoza";
    static constexpr const char* SOCIAL_PLATFORM = "fb";  // how the server knows players of the social network
    using InitResponse = server::InitConnectionResponse;

    static GameRequestController* Instance() { return InstanceOf<GameRequestController>::Current(); }
    GameRequestController(Player& player, SyncManager& sync, const std::string& host);

    std::shared_ptr<core::Process> InitProcess();  // greets the server
    // The player, the tables, and a new player's first copy. It never ends if this app is too old.
    std::shared_ptr<core::Process> InitContinueProcess(std::function<void(core::Action)> chooseLibrary = {});

    bool IsInited() const { return _greeting.isDone; }
    bool IsAuthorized() const override { return IsInited() && (_isNewUser || _authorisation.isDone); }
    const shared::InitControlData& InitResponseControl() const { return _answer.initControl; }
    const InitResponse& Answer() const { return _answer; }  // the server's answer to the greeting

    void RedirectToMarketAndQuitApplication() const;

    Event<const std::string&> OnUserType;  // told with each authorisation: user, admin or system

    // The version of the tables that a developer wants to play with from now on; empty: the usual ones again.
    std::optional<std::string> wantedLibver;

    std::vector<ResponseReward> rewards;  // rewards that the server has granted; the map shows them

private:
    // Done once; whoever asks while it is tried waits for the same try.
    struct Step {
        bool isDone = false;
        std::vector<core::Action> waiting;
        bool Join(core::Action onDone);  // waits for the step; true for the first who asks: it has to begin it
        void End(bool done);
    };

    void PerformSend(const server::BaseRequest& request, core::Action onDone) override;
    void TrySendInitRequest(core::Action onDone);
    void TrySendAuthorizeRequest(core::Action onDone);
    void OnGreeted(const InitResponse& answer, int64_t serverTime);
    void OnAuthorized(const AuthorizeResponse& answer);
    bool CheckAppVersion() const;

    InstanceOf<GameRequestController> _instance{this};
    Player& _player;
    SyncManager& _sync;
    bool _isNewUser;
    Step _greeting, _authorisation;
    InitResponse _answer;
    Subscription _sessionError;
};

// Below 0 if `a` is older; nothing if they can't be compared.
std::optional<int> CompareAppVersions(std::string_view a, std::string_view b);

}  // namespace game::player
