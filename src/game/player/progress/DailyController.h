#pragma once
#include "base/Life.h"
#include "game/library/rewards/DailyLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/ProgressData.h"

namespace game::player {

// The daily bonus: one reward for each day in a row, by the server's calendar. The first week has rewards of its own; a
// day left out begins another week.
class DailyController final : public PlayerSubcontroller {
public:
    int CurrentDayIndex() const { return _dailyData->currentDayIndex; }
    int CurrentWeekIndex() const { return _dailyData->weekIndex; }
    bool IsFirstOpenWindowExist() const { return _dailyData->isFirstOpenWindowExist; }
    void SetFirstOpenWindowIsExist();
    library::Row<library::DailyLibItem> CurrentDaily() const;
    const std::vector<shared::DropData>& GetCurrentDrop() const;
    bool CanShowBuyTargeting() const;

    void CanShowDaily(std::function<void(bool)> onDone);
    // Whether today's bonus was taken, by the time that CanShowDaily was given last.
    bool IsTodayBonusPickuped() const;
    bool IsEveryDayConditionPass() const;  // true if the player has left out a whole day
    void ResetBonus();
    void SetCurrentDayIndex();
    void PickupBonus();  // marks today's bonus as taken; whoever shows the reward gives it

    // For developers.
    void SetNextDayFromHud();
    void ResetBonusFromHud();
    void SetDayFromHud(int index);

    Life life;

    void ReloadData(PlayerData& newData) override;
    void Clear() override { _dailyData = nullptr; }
    void Init() override;
    void Dispose() override { Clear(); }

private:
    void GoToNextDay();
    void GoToNextWeek();

    DailyData* _dailyData = nullptr;
    int64_t _serverTime = 0;
};

}  // namespace game::player
