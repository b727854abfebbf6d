#pragma once
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ResourceData.h"
#include "game/player/rewards/Price.h"

namespace game::player {

// The lives: one is spent with each lost level, and one comes back after so much time, also while the game isn't
// running. For some minutes they can be endless. What the screen shows follows the rewards and costs that fly.
class LiveController final : public PlayerSubcontroller {
public:
    Event<> OnTick;         // told in each frame in which time may bring lives, or end endless ones
    Event<> OnFakeChanged;  // told when the shown number of lives has changed
    Event<> OnInfinityLivesStart, OnInfinityLivesDone;

    int Count() const { return _livesData->count; }
    int FakeCount() const { return _fakeLivesData.count; }
    int MaxCount() const { return _maxCount; }
    // Also true for more lives than the maximum, which the tables may have lowered.
    bool IsFull() const { return Count() >= _maxCount; }
    int CountToFull() const { return _maxCount - std::clamp(Count(), 0, _maxCount); }
    bool HasReservedLife() const { return _livesData->hasReservedLife; }
    // Whether the level in play costs a life if it is lost, or the last one has.
    bool IsLifeAtStake() const { return !_isLevelFree && !IsInfinite(); }
    bool IsInfinite() const { return InfiniteLivesTimeLeft() > 0; }
    int InfiniteLivesTimeLeft() const;    // for how many seconds lives are still endless
    std::string GetInfinityTime() const;  // how long lives are still endless, as a text
    // Seconds until the next life comes; 0 if none will. What flies isn't there yet for the shown ones.
    int GetTimeToAutoIncrement() const { return TimeToNext(*_livesData); }
    int GetFakeTimeToAutoIncrement() const { return TimeToNext(_fakeLivesData); }
    bool HasEnough(const PriceItem& livesPrice) const { return HasEnough(livesPrice.value); }
    bool HasEnough(int delta) const { return Count() >= delta; }
    bool CanChange(int delta) const { return delta != 0 && !IsInfinite(); }

    void ChangeRealLivesData(int delta);
    void ChangeFakeLivesData(int delta);
    void ChangeLiveDatas(int delta);
    void AddInfiniteLives(int durationMinutes);
    void ChangeInfiniteLivesData() { OnFakeChanged(); }
    void ChangeBonusLives(int delta);  // changes the maximum of lives, from the next start on
    // Sets a life aside for a level; it is spent when the level is lost. While lives are endless there is no need.
    void ReserveLife();
    void UnreserveLife(bool isWin);
    void SyncDatas();
    void DispatchFakeChanged() { OnFakeChanged(); }
    void DispatchAllChanged();

    void ReloadData(PlayerData& newData) override;
    void Clear() override;
    void Init() override;
    void Dispose() override { Clear(); }

private:
    int TimeToNext(const LivesData& lives) const;
    void ActivateTimer();
    void OnTimer();
    void FollowClockBack();
    void Refill();

    LivesData* _livesData = nullptr;
    LivesData _fakeLivesData;
    Subscription _timer;
    int _maxCount = 0, _autoIncrementPeriod = 1;
    bool _lastInfiniteLives = false;  // whether lives were endless when that was last looked at
    bool _isLevelFree = false;        // whether lives were endless during the last level
};

}  // namespace game::player
