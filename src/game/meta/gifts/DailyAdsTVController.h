#pragma once
#include <optional>

#include "base/InstanceOf.h"
#include "game/library/rewards/DailyAdsTVLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/OfferData.h"
#include "game/player/rewards/Drops.h"

namespace game::meta {

// Three rewards a day for watched adverts: each waits for so many of them, and the next advert for its time. The
// server's day decides.
class DailyAdsTVController final : public player::PlayerSubcontroller {
public:
    static DailyAdsTVController* Instance() { return InstanceOf<DailyAdsTVController>::Current(); }

    Event<> OnTick;   // told in each frame
    Event<> OnReset;  // another day has begun

    const library::DailyAdsTVLibrary::Items& GetLibItems();  // the day's steps
    int GetViewsCount(size_t step);                          // the adverts that lead to it, from the day's first
    int GetShowsCount() const;                               // how many adverts were watched today
    bool IsTaken(size_t step) const { return step < _data->takenDropsIds.size(); }
    std::optional<player::DropItem> GetDropInfo(size_t step);  // the main thing that a taken step has brought

    struct Reward {
        library::PickedDrop drop;
        int day = 0;  // the day whose step the reward completes
    };
    std::optional<Reward> DrawNext();  // what the next advert brings, if it completes a step; drawn once
    int Take(const Reward&);           // gives the reward, and returns the number of the transaction that shows it

    struct Answer {
        bool canShow = false;
        int seconds = 0;  // how many seconds the player has to wait until then
    };
    Answer CheckCanShowAds();
    void SetLastAdsShowingStamp();  // an advert was watched to its end; without a network nobody waits for the next one
    bool IsPanelAvailable();

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override;
    void Init() override;
    void Dispose() override { Clear(); }

private:
    void Update();
    bool CheckResetTime(int64_t serverTime) const;
    void Reset(int64_t serverTime);
    int RepeatTimer();

    InstanceOf<DailyAdsTVController> _instance{this};
    player::DailyAdsTVData* _data = nullptr;
    library::DailyAdsTVLibrary::Items _libItems;
    std::optional<Reward> _next;
    Subscription _updates;
};

}  // namespace game::meta
