/*
 * Keeps two sets of lives: the real one in the player's document and a shown copy that can lag
 * behind it while rewards fly. A timer, run while lives are missing or endless ones last, refills
 * by elapsed time and notices when endless lives end. ReloadData sets both copies, and Init must
 * follow it to set the limit and the period.
 */
#include "game/player/resources/LiveController.h"

#include "core/Juggler.h"
#include "game/library/ControlLibrary.h"
#include "game/library/TimeUtil.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"

namespace game::player {

static int64_t Now() { return Player::Instance()->Clock().GetTimeStamp(); }

int LiveController::InfiniteLivesTimeLeft() const {
    return Within32Bits(std::max<int64_t>(0, _livesData->infiniteLivesEndStamp - Now()));
}

std::string LiveController::GetInfinityTime() const {
    return library::TimeUtil::SecondsToTimeString(InfiniteLivesTimeLeft(), true);
}

// The argument, real or shown, only decides whether a life is awaited; the time always comes from
// the real stamp. With a period of 1800, a stamp of 1000 and a clock of 1600, 1200 seconds remain.
int LiveController::TimeToNext(const LivesData& lives) const {
    if (lives.count >= _maxCount) return 0;
    return Within32Bits(
        std::max<int64_t>(0, int64_t{_autoIncrementPeriod} + _livesData->lastAutoIncrementStamp - Now()));
}

void LiveController::ChangeRealLivesData(int delta) {
    if (!CanChange(delta)) return;
    // Tested before the count changes: the wait begins when a full stock is broken into, while a
    // later loss leaves the running wait alone.
    if (delta < 0 && IsFull()) _livesData->lastAutoIncrementStamp = Within32Bits(Now());
    _livesData->count = std::max(0, std::min(Within32Bits(int64_t{Count()} + delta), _maxCount));
    DispatchInternalDataChanged();
    if (Count() < _maxCount) ActivateTimer();
}

void LiveController::ChangeFakeLivesData(int delta) {
    if (!CanChange(delta)) return;
    _fakeLivesData.count = std::max(0, std::min(Within32Bits(int64_t{FakeCount()} + delta), _maxCount));
    OnFakeChanged();
}

void LiveController::ChangeLiveDatas(int delta) {
    ChangeRealLivesData(delta);
    ChangeFakeLivesData(delta);
}

void LiveController::AddInfiniteLives(int durationMinutes) {
    if (durationMinutes <= 0) return;
    ChangeRealLivesData(_maxCount);
    const bool isLonger = IsInfinite();
    // More endless time is added to what is left: an end of 5000 and 10 more minutes give 5600,
    // whatever the clock says.
    const int64_t begin = isLonger ? _livesData->infiniteLivesEndStamp : Now();
    _livesData->infiniteLivesEndStamp =
        Within32Bits(begin + int64_t{durationMinutes} * library::TimeUtil::SECONDS_PER_MINUTE);
    if (!isLonger) _livesData->lastAutoIncrementStamp = Within32Bits(begin);  // says what the clock was, see below
    if (!isLonger) OnInfinityLivesStart();
    _lastInfiniteLives = true;
    // Must come after the new end is stored, because ReserveLife asks IsInfinite whether the level
    // is free.
    if (HasReservedLife()) ReserveLife();  // the level in play costs none any more
    ActivateTimer();
    DispatchInternalDataChanged();
}

void LiveController::ChangeBonusLives(int delta) {
    for (LivesData* lives : {_livesData, &_fakeLivesData})
        lives->bonusLives = Within32Bits(int64_t{lives->bonusLives} + delta);
    DispatchAllChanged();
}

// Only marks the life; the count drops in UnreserveLife, and only if the level wasn't won.
void LiveController::ReserveLife() {
    _isLevelFree = IsInfinite();
    _livesData->hasReservedLife = !_isLevelFree;
    DispatchInternalDataChanged();
}

void LiveController::UnreserveLife(bool isWin) {
    _livesData->hasReservedLife = false;
    if (!isWin) ChangeLiveDatas(-1);
    DispatchInternalDataChanged();
}

void LiveController::SyncDatas() {
    // The shown bonus is kept apart from the copy, as ChangeBonusLives changes it by itself.
    const int bonusLives = _fakeLivesData.bonusLives;
    _fakeLivesData = *_livesData;
    _fakeLivesData.bonusLives = bonusLives;
}

void LiveController::DispatchAllChanged() {
    DispatchInternalDataChanged();
    OnFakeChanged();
}

void LiveController::ReloadData(PlayerData& newData) {
    _livesData = &newData.lives;
    _fakeLivesData = newData.lives;
    // Endless lives that ran out before loading therefore don't announce their end on the first
    // tick.
    _lastInfiniteLives = IsInfinite();
}

void LiveController::Clear() {
    // The timer goes first, because its handler uses the pointer that is cleared next.
    _timer.reset();
    _livesData = nullptr;
}

void LiveController::Init() {
    const auto control = library::ControlLibrary::Instance()->Client();
    _maxCount = std::max(1, Within32Bits(int64_t{control->lives.max} + _livesData->bonusLives));
    // At least 1, as Refill divides by it.
    _autoIncrementPeriod = std::max(1, control->lives.autoIncrementTime);
    if (IsInfinite() || Count() < _maxCount) ActivateTimer();
}

void LiveController::ActivateTimer() {
    if (!_timer) _timer = core::Juggler::AddUpdateHandler([this] { OnTimer(); });
}

void LiveController::OnTimer() {
    if (_lastInfiniteLives && !IsInfinite()) {
        _lastInfiniteLives = false;
        // Must come before the events, so their listeners read the synchronised numbers.
        SyncDatas();  // what is shown didn't change meanwhile
        OnInfinityLivesDone();
        DispatchAllChanged();
    }
    // Has to precede the refill, which would get a negative elapsed time from a stamp in the
    // future.
    FollowClockBack();
    if (Count() < _maxCount && GetTimeToAutoIncrement() == 0) Refill();
    if (Count() >= _maxCount && !IsInfinite()) _timer.reset();
    OnTick();
}

// Lives that were lost while the clock was ahead would come only when it gets there again, in years perhaps, and
// endless ones that were given then would last as long. Until the server has told the time nobody knows whether it was.
void LiveController::FollowClockBack() {
    if (!Player::Instance()->Clock().IsSet()) return;
    const int now = Within32Bits(Now()), last = _livesData->lastAutoIncrementStamp;
    if (last <= now) return;
    int& end = _livesData->infiniteLivesEndStamp;
    // Keeps the length that was left after the stamp: with an end of 9000, a stamp of 8000 and a
    // clock of 1000, the new end is 2000. It needs the old stamp, so that is replaced afterwards.
    if (end > last) end = Within32Bits(int64_t{end} - last + now);
    _livesData->lastAutoIncrementStamp = now;
    DispatchInternalDataChanged();
}

// All that have come since the last one. The part of a period that has already run counts for the next.
void LiveController::Refill() {
    const int64_t now = Now(), elapsed = now - _livesData->lastAutoIncrementStamp;
    const int delta = static_cast<int>(std::min<int64_t>(elapsed / _autoIncrementPeriod, CountToFull()));
    ChangeLiveDatas(delta);
    // With a period of 1800 and 4000 seconds gone, 2 lives come and the stamp moves on by 3600, so
    // 400 seconds already count for the next. If the stock is now full, the stamp is simply the
    // present time.
    const int64_t next = IsFull() ? now : now + int64_t{delta} * _autoIncrementPeriod - elapsed;
    _livesData->lastAutoIncrementStamp = Within32Bits(next);
}

}  // namespace game::player
