#include "game/player/sync/SyncManager.h"

#include "core/log/Debug.h"
#include "engine/device/OnlineStatus.h"
#include "engine/motion/Frame.h"
#include "game/library/ControlLibrary.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/player/sync/Merge.h"
#include "game/shared/Dialogs.h"

namespace game::player {

using server::RequestController, server::RequestResult;

static bool CanAsk() { return engine::OnlineStatus::Instance()->IsOnline() && !RequestController::IsExistsFatalError; }

static double Uptime() { return engine::Clock::Instance().Uptime(); }

SyncManager::SyncManager(Player& player) : _player(player), _lastSeen(Uptime()) {}

// ---- When

void SyncManager::Activate() {
    if (_network) return;
    ++_activations;
    PlayerData& data = _player.GetData();
    // What the server has got the disk may have had no room to note.
    const bool isKnown = data.stampBeforeExchange != -1 && _player.Settings().IsDirty();
    if (_isFirstExchange && !isKnown) data.stampBeforeExchange = data.stamp;
    _network = engine::OnlineStatus::Instance()->OnChanged.Add([this](bool isConnected) {
        if (isConnected) UpdateData();
    });
    _timer = core::Juggler::StartCoroutine(this, TimerSyncEnumerator());
    _frames = core::Juggler::AddUpdateHandler([this] { FollowFrames(); });
    if (!_player.Settings().IsDirty()) _shared = data;
    if (_activations > 1) UpdateData();  // what came while this rested may wait for it
}

void SyncManager::Dispose() {
    if (!std::exchange(_network, nullptr)) return;
    core::Juggler::StopCoroutine(_timer);
    _frames = nullptr;
}

engine::Routine SyncManager::TimerSyncEnumerator() {
    const int period = library::ControlLibrary::Instance()->Client()->autoSyncTime;
    for (;;) {
        co_await engine::RealSeconds(period > 0 ? static_cast<float>(period) : 30);
        DEBUG_LOG("<color=black>SyncManager.TimerSyncEnumerator</color>");
        UpdateData();
    }
}

// What comes while an exchange is under way may not go with that.
void SyncManager::UpdateData() {
    _isWantedAgain = _isUpdating;
    const bool hasReason = _player.Settings().IsDirty() || _backAt;
    if (!hasReason || _isUpdating || !CanAsk()) return;
    _isUpdating = true;
    TellFresh<SyncGetDataRequest>(SyncGetDataRequest::Send(), this, [this](const auto& result) {
        auto onDone = [this] {
            _isUpdating = false;
            if (_isWantedAgain) UpdateData();
        };
        const auto& game = result.data.game;
        if (!game || !_network) return onDone();
        Merge(*game, onDone);
    });
}

// ---- The player comes back

// Where there is no server nobody plays elsewhere.
bool SyncManager::IsBack() const { return !_isFirstExchange && (_backAt || Uptime() - _lastSeen > LongestGlanceAway); }

// A laptop that sleeps tells of no pause, and a minimised game has frames. One that has just woken may have no network
// yet, and not know it.
void SyncManager::FollowFrames() {
    if (engine::Frame::Instance().IsPaused()) return;
    const double now = Uptime();
    if (now - std::exchange(_lastSeen, now) > LongestGlanceAway) _backAt = _nextTry = now;
    if (!_backAt || now < _nextTry || now - *_backAt > 30) return;
    _nextTry = now + 3;
    UpdateData();
}

// ---- Which copy

// This game has taken the place of another device's copy already, and the server hasn't heard of it.
bool SyncManager::IsDecided(const ResponseGame& data) const {
    return data.lastSyncDevice != _player.Settings().Hash() && data.lastSyncStamp == _player.GetData().decidedSyncStamp;
}

// The device has gone on with an older document than it has sent: it was restored from a backup, is the copy of another
// one, or its disk was full. It may have been played since, in several runs. The server may have got this very
// document, from a run that couldn't note it. Later in a run, only a copy of this device can have sent under its name
// what it hasn't.
bool SyncManager::IsBehind(const ResponseGame& data) const {
    const PlayerData& own = _player.GetData();
    const int stamp = own.stampBeforeExchange != -1 ? own.stampBeforeExchange : own.stamp;
    const int servers = data.syncData.stamp;
    if (!data.IsThere() || servers <= stamp || IsDecided(data)) return false;
    return _isFirstExchange ? servers != own.stamp : data.lastSyncDevice == _player.Settings().Hash();
}

// Another device has taken this one's game over, as one does that is only looked at, and nobody has played there.
bool SyncManager::HasOnlyBeenTaken(const ResponseGame& data) const {
    return _shared && data.syncData.decidedSyncStamp != _shared->decidedSyncStamp &&
           !HasPlayed(*_shared, data.syncData);
}

bool SyncManager::IsOfThisDevice(const ResponseGame& data) const {
    return !_player.Settings().HasChangedHands() &&
           (data.lastSyncDevice.empty() || data.lastSyncDevice == _player.Settings().Hash() || IsDecided(data));
}

void SyncManager::NoteExchange() {
    _isFirstExchange = false;
    _player.GetData().stampBeforeExchange = _player.GetData().stamp;
}

bool SyncManager::MeetCopy(const ResponseGame& data) {
    const bool isBehind = IsBehind(data), isOwn = !isBehind && (IsOfThisDevice(data) || HasOnlyBeenTaken(data));
    NoteExchange();
    if (isBehind) _player.GenerateHash();  // the server's copy is another device's, also in later runs
    return isOwn;
}

// Nobody is asked for a game that has just begun.
static bool IsWorthAQuestion(const PlayerData& data) {
    return data.levels.currentLevelOrder > 1 || data.levels.keptWin.levelId != 0 || !data.billing.items.empty();
}

// The server still offers letters that it hasn't been told to forget: they come again, and nobody is asked for them.
static PlayerData WithoutOffered(PlayerData data, const std::vector<int>& offered) {
    for (auto* letters : {&data.mailData.userLiveMails, &data.mailData.userTurnMails})
        std::erase_if(*letters, [&](const auto& letter) { return std::ranges::count(offered, letter.mailId) > 0; });
    return data;
}

// A level that is being played belongs to the document that it began with: a later exchange decides.
void SyncManager::Merge(const ResponseGame& data, core::Action onDone) {
    const bool isDirty = _player.Settings().IsDirty(), isBack = std::exchange(_backAt, {}).has_value();
    const bool isOwn = MeetCopy(data);
    const PlayerData& own = _player.GetData();
    if (isOwn || !data.IsThere()) {
        // One that was given up may have reached the server after a newer one, and have taken its place. Another
        // device's, with which this game goes on, is older anyway: it stays unless it lacks something.
        const bool isOlder = isOwn && data.IsThere() && data.syncData.stamp < own.stamp &&
                             (!IsDecided(data) || HasPlayed(data.syncData, own));
        KeepOwn(data);
        return isDirty || isOlder ? Sync(onDone) : onDone();
    }
    const std::vector<int>& offered = own.mailData.handledMails;
    const bool isSamePlayer = !_player.Settings().HasChangedHands();
    const bool isOnlyBack = isBack && isSamePlayer && _shared &&
                            !HasPlayed(WithoutOffered(*_shared, offered), WithoutOffered(own, offered));
    const bool isToBeAsked = isDirty && !isOnlyBack && IsWorthAQuestion(own);
    if (!isToBeAsked && !_player.IsPlayingLevel()) {
        Choose(Winner::Remote, data);
        if (!_player.IsSetUp()) return Sync(onDone);
        OnDataReplaced();
        // The other device may have stored a newer one by now: who only looks at a game leaves it as it is.
        if (HasPlayed(data.syncData, own)) return Sync(onDone);
        _player.Settings().SetDirty(false);
        return onDone();
    }
    _versionControlData = std::make_unique<ResponseGame>(data);
    onDone();
}

void SyncManager::Finalize(const shared::InitControlData& texts, core::Action onDone) {
    if (!_versionControlData) return onDone();
    const auto data = std::exchange(_versionControlData, nullptr);
    Ask(
        texts, *data, [](bool) {}, [=, this](Winner, bool canSend) { canSend ? Sync(onDone) : onDone(); });
}

// The other device may go on while the player thinks: whoever has taken its game gets what that is by now, and who has
// kept their own is asked about that, too.
void SyncManager::Ask(const shared::InitControlData& texts, const ResponseGame& data,
                      std::function<void(bool)> onAsking, std::function<void(Winner, bool)> onChosen) {
    DEBUG_LOG("open OpenVersionControlWindow");
    _versionControlData = std::make_unique<ResponseGame>(data);
    onAsking(true);
    shared::Dialogs::Instance()->OpenVersionControlWindow(
        texts, _player.GetData(), data.syncData, data.lastSyncStamp, While(this, [=, this](bool isLocal) {
            onAsking(false);
            const Winner winner = isLocal ? Winner::Local : Winner::Remote;
            const bool hadChangedHands = _player.Settings().HasChangedHands();
            // Before the chosen game asks for its letters: they would be lost with it where a newer one takes its
            // place.
            const auto asked = CanAsk() ? SyncGetDataRequest::Send() : nullptr;
            Choose(winner, data);
            if (!asked) return onChosen(winner, true);
            _player.SavePlayerDataToLocal();  // first: a killed game would ask again
            TellFresh<SyncGetDataRequest>(asked, this, [=, this, before = _activations](const auto& result) {
                const auto& newest = result.data.game;
                const bool hasGivenUp = _activations != before;
                if (!newest || hasGivenUp) {
                    _player.Settings().SetDirty(true);
                    return onChosen(winner, false);
                }
                if (newest->IsThere() && !MeetCopy(*newest)) {
                    _player.Settings().SetChangedHands(hadChangedHands);  // or the guest's purchases would count here
                    if (isLocal) return Ask(texts, *newest, onAsking, onChosen);
                    Choose(winner, *newest);
                }
                onChosen(winner, true);
            });
        }));
}

void SyncManager::KeepOwn(const ResponseGame& data) {
    _player.Settings().SetChangedHands(false);
    MergeInto(_player.GetData(), data.syncData);
}

// What another player has bought counts for that one alone.
void SyncManager::Choose(Winner winner, const ResponseGame& data) {
    _versionControlData = nullptr;
    SettingsController& settings = _player.Settings();
    if (winner == Winner::Local) {
        _player.GetData().decidedSyncStamp = data.lastSyncStamp;
        return KeepOwn(data);
    }
    PlayerData local = _player.GetData();
    if (settings.HasChangedHands()) local.billing = _player.BillingOfAccount();
    _player.SetData(data.syncData, false);
    _player.GetData().decidedSyncStamp = data.lastSyncStamp;
    if (settings.HasChangedHands()) _player.LeaveGuestHisPurchases();
    MergeInto(_player.GetData(), local);
    // Newer than the one that stays on a full disk, which must not pass for it at the next start.
    int& stamp = _player.GetData().stamp;
    stamp = std::max(stamp, Within32Bits(int64_t{local.stamp} + 1));
    _player.SavePlayerDataToLocal();  // first: a killed game would take the older one for the last one, and for its own
    settings.SetDirty(false);
    settings.SetChangedHands(false);
    if (_player.IsSetUp()) _player.CreateFinalizationProcess()->Execute();
}

void SyncManager::Sync(core::Action onDone) {
    if (!CanAsk()) return onDone();
    DEBUG_LOG("<color=black>SyncManager.Sync</color>");
    NoteExchange();
    _player.SavePlayerDataToLocal();  // first: what this device doesn't know would be another one's at its next start
    SyncSetDataRequest::Send()->Tell(this, [this, sent = _player.ChangeCount(), sender = _player.Settings().Hash(),
                                            onDone = std::move(onDone)](const RequestResult<server::Response>& result) {
        SettingsController& settings = _player.Settings();
        if (settings.Hash() != sender) return onDone();  // another player has taken over, with another document
        // What was sent before a login comes after the login's own, newer document, and takes its place.
        if (!result.HasAnswered() || _player.ChangeCount() != sent)
            settings.SetDirty(true);
        else if (!_player.PlayerId().empty())
            settings.SetDirty(false);
        if (!settings.IsDirty()) _shared = _player.GetData();
        onDone();
    });
}

// ---- Another player

// The document belongs to who has played so far, and stays with them.
void SyncManager::HandOver(const shared::InitControlData& texts, std::function<void(bool)> onAsking,
                           std::function<void(bool)> onDone) {
    if (!_player.Settings().IsDirty()) return onDone(true);
    const auto asked = SyncGetDataRequest::Send();
    TellFresh<SyncGetDataRequest>(asked, this, [=, this, before = _activations](const auto& result) {
        const auto& game = result.data.game;
        const bool hasGivenUp = _activations != before;  // and may have begun anew
        if (!game || hasGivenUp) return onDone(false);
        const bool isOwn = MeetCopy(*game);
        if (isOwn || !game->IsThere()) {
            KeepOwn(*game);
            return SendAll(onDone);
        }
        Ask(texts, *game, onAsking, [=, this](Winner winner, bool canSend) {
            const auto end = [=, this](bool isSent) {
                onDone(isSent);
                if (winner == Winner::Remote) OnDataReplaced();
            };
            canSend ? SendAll(end) : end(false);
        });
    });
}

// A letter, say, may come on the way: what it brings goes, too.
void SyncManager::SendAll(std::function<void(bool)> onDone, int attempts) {
    NoteExchange();
    _player.SavePlayerDataToLocal();  // see Sync
    SyncSetDataRequest::Send()->Tell(
        this, [=, this, sent = _player.ChangeCount(), sender = _player.Settings().Hash()](const auto& result) {
            const bool isStored = result.HasAnswered(), isAll = _player.ChangeCount() == sent;
            if (_player.Settings().Hash() != sender) return onDone(isStored);  // see Sync
            if (isStored && !isAll && attempts > 1) return SendAll(onDone, attempts - 1);
            _player.Settings().SetDirty(!isStored || !isAll);
            onDone(isStored);
        });
}

}  // namespace game::player
