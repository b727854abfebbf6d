#pragma once
#include "core/Juggler.h"
#include "game/player/sync/PlayerRequests.h"
#include "game/shared/InitControlData.h"

namespace game::player {

class Player;

// Keeps the player's document and the server's copy in step: at the start, once the player is back, and while this
// device has changes that the server hasn't got, now and then and whenever the network returns. Whole documents travel.
// Where both have changed, the player chooses, at the next start.
class SyncManager {
public:
    static SyncManager* Instance() { return InstanceOf<SyncManager>::Current(); }
    explicit SyncManager(Player& player);

    void Activate();
    void Dispose();

    void Merge(const ResponseGame& data, core::Action onDone);
    void Sync(core::Action onDone);  // sends the document
    // Asks which copy of the game goes on, if that is open.
    void Finalize(const shared::InitControlData& texts, core::Action onDone);

    // Before another player takes this device over: the server gets what it hasn't got. Where another device has gone
    // on meanwhile the player is asked which game stays: `onAsking` comes with true before that, and with false once
    // they have chosen. False at the end: it couldn't be sent.
    void HandOver(const shared::InitControlData& texts, std::function<void(bool)> onAsking,
                  std::function<void(bool)> onDone);

    void UpdateData();  // brings both copies together now, if this device has changes
    // Whether another device's copy waits for the player's choice, or may turn up right now. What comes meanwhile may
    // go with this one: whoever has sent it mustn't forget it yet.
    static bool IsOpenWhichStays() {
        const SyncManager* sync = Instance();  // while it rests for a login, nobody has asked
        return sync && (sync->_versionControlData || sync->_isUpdating || !sync->_network || sync->IsBack());
    }

    // The server's copy has taken the document's place while the game runs: whoever shows the player begins anew.
    Event<> OnDataReplaced;

    Life life;

private:
    enum class Winner { Local, Remote };

    void FollowFrames();
    bool IsBack() const;
    // Asks which game stays, and gives it its place. `onChosen` hears whether it may be sent: not if the server hasn't
    // said what it has by then.
    void Ask(const shared::InitControlData& texts, const ResponseGame& data, std::function<void(bool)> onAsking,
             std::function<void(Winner, bool)> onChosen);
    void Choose(Winner winner, const ResponseGame& data);
    void KeepOwn(const ResponseGame& data);
    void SendAll(std::function<void(bool)> onDone, int attempts = 3);
    bool IsDecided(const ResponseGame& data) const;
    bool IsBehind(const ResponseGame& data) const;
    bool HasOnlyBeenTaken(const ResponseGame& data) const;
    bool IsOfThisDevice(const ResponseGame& data) const;
    void NoteExchange();
    bool MeetCopy(const ResponseGame& data);  // the server has told its copy; true: it is this device's own
    engine::Routine TimerSyncEnumerator();

    InstanceOf<SyncManager> _instance{this};
    Player& _player;
    // The server's copy, while the player has to choose between the two.
    std::unique_ptr<ResponseGame> _versionControlData;
    bool _isUpdating = false, _isWantedAgain = false, _isFirstExchange = true;
    // The device's uptime in the last frame that the player could see; when they came back, until the server has told
    // its copy since; and when it is asked again if it doesn't.
    double _lastSeen, _nextTry = 0;
    std::optional<double> _backAt;
    std::optional<PlayerData> _shared;  // the document when the server last had all of it
    core::Juggler::Coroutine _timer;
    Subscription _frames;
    Subscription _network;  // hears of the network as long as this is active
    int _activations = 0;   // how often this has become active
};

}  // namespace game::player
