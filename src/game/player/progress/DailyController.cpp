/*
 * Keeps the player's place in a week of bonuses as a day index, a week index and the time of the
 * last pickup, held in the document that ReloadData points to. CanShowDaily comes first: it stores
 * the server's time, by which the day checks judge, and moves to another week if a day was missed.
 * PickupBonus then stamps the bonus and steps to the next day. ReloadData must come before any
 * use, since the pointer is null until then and isn't checked.
 */
#include "game/player/progress/DailyController.h"

#include "core/util/TimeUtil.h"
#include "engine/device/OnlineStatus.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"

namespace game::player {

using library::DailyLibrary;

static constexpr int DaysInWeek = 7;

// The division drops the hour, so days are compared by calendar and not by 24 hours: 23:59 and
// 00:01 are different days.
static int64_t DayOf(int64_t stamp) { return stamp / core::TimeUtil::SECONDS_PER_DAY; }

void DailyController::SetFirstOpenWindowIsExist() {
    _dailyData->isFirstOpenWindowExist = true;
    DispatchInternalDataChanged();
}

library::Row<library::DailyLibItem> DailyController::CurrentDaily() const {
    return DailyLibrary::Instance()->GetItem(CurrentWeekIndex() < 1 ? DailyLibrary::FIRST_WEEK
                                                                    : DailyLibrary::CYCLICAL);
}

const std::vector<shared::DropData>& DailyController::GetCurrentDrop() const {
    return CurrentDaily()->days.at(static_cast<size_t>(CurrentDayIndex())).dayDrop;
}

bool DailyController::CanShowBuyTargeting() const {
    const auto daily = CurrentDaily();
    return daily && Player::Instance()->CheckTargeting(daily->targeting);
}

void DailyController::CanShowDaily(std::function<void(bool)> onDone) {
    if (!engine::OnlineStatus::Instance()->IsOnline()) return onDone(false);
    Player::Instance()->Clock().GetCachedServerTime(While(this, [this, onDone = std::move(onDone)](int64_t serverTime) {
        // Must be stored before the checks below, which read the field and not the argument.
        _serverTime = serverTime;
        const bool canShow = serverTime > 0 && CanShowBuyTargeting() && !IsTodayBonusPickuped();
        // The week may restart here, so it has to happen before onDone, whose receiver may ask for
        // the day or its drop.
        if (canShow) SetCurrentDayIndex();
        onDone(canShow);
    }));
}

bool DailyController::IsTodayBonusPickuped() const {
    return _dailyData->lastPickupTime != 0 && DayOf(_serverTime) == DayOf(_dailyData->lastPickupTime);
}

bool DailyController::IsEveryDayConditionPass() const {
    // After a pickup on day 10, day 11 continues the row, while day 12 is 10 + 2 and means that
    // day 11 was left out. A pickup time of 0 means there is no row to break.
    return _dailyData->lastPickupTime != 0 && DayOf(_serverTime) >= DayOf(_dailyData->lastPickupTime) + 2;
}

void DailyController::ResetBonus() {
    _dailyData->lastPickupTime = 0;
    GoToNextWeek();
    DispatchInternalDataChanged();
}

void DailyController::SetCurrentDayIndex() {
    if (IsEveryDayConditionPass()) ResetBonus();
}

// Shown on day 10 but taken on day 13, a bonus is stamped with day 12, so day 13 still has its own
// and the row isn't broken.
void DailyController::PickupBonus() {
    Player::Instance()->Clock().GetCachedServerTime(While(this, [this](int64_t serverTime) {
        // One that has waited for the player since an earlier day leaves today's own for today.
        _dailyData->lastPickupTime = std::max(_serverTime, serverTime - core::TimeUtil::SECONDS_PER_DAY);
        GoToNextDay();
        DispatchInternalDataChanged();
    }));
}

void DailyController::GoToNextDay() {
    if (++_dailyData->currentDayIndex >= DaysInWeek) GoToNextWeek();
}

void DailyController::GoToNextWeek() {
    _dailyData->currentDayIndex = 0;
    _dailyData->weekIndex = Within32Bits(int64_t{_dailyData->weekIndex} + 1);
}

void DailyController::SetNextDayFromHud() {
    // A pickup has already moved the index on; a second step would skip a day.
    if (!IsTodayBonusPickuped()) GoToNextDay();
    _dailyData->lastPickupTime = 0;
    DispatchInternalDataChanged();
}

void DailyController::ResetBonusFromHud() {
    _dailyData->weekIndex = 0;
    SetDayFromHud(0);
}

void DailyController::SetDayFromHud(int index) {
    _dailyData->lastPickupTime = 0;
    _dailyData->currentDayIndex = std::clamp(index, 0, DaysInWeek - 1);
    DispatchInternalDataChanged();
}

void DailyController::ReloadData(PlayerData& newData) { _dailyData = &newData.dailyData; }

void DailyController::Init() {
    _dailyData->currentDayIndex = std::clamp(_dailyData->currentDayIndex, 0, DaysInWeek - 1);
}

}  // namespace game::player
