#pragma once
#include "base/InstanceOf.h"
#include "base/Life.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/rewards/Drops.h"
#include "game/shared/EAdsPlace.h"
#include "services/ads/AdStatus.h"

namespace game::meta {

// Adverts by the places of the game where they are shown: whether there is one, what it brings, and how often it was
// seen today. Whoever shows one gives the reward himself.
class GameAdsController final : public player::PlayerSubcontroller {
public:
    using EAdsPlace = shared::EAdsPlace;
    using EAdStatus = services::EAdStatus;

    static GameAdsController* Instance() { return InstanceOf<GameAdsController>::Current(); }

    bool CanShowAds(EAdsPlace place) const;
    player::Drops GetDrops(EAdsPlace place) const;  // empty where there are none
    // The drops are only reported. The answer comes once, and always.
    void ShowAd(EAdsPlace place, const player::Drops& drops, std::function<void(EAdStatus)> onDone);
    int GetShowsCount(EAdsPlace place) const;  // today
    void ResetShowCount(EAdsPlace place);

    void ReloadData(player::PlayerData& newData) override { _data = &newData; }
    void Clear() override {}
    void Init() override {}
    void Dispose() override {}

    Life life;

private:
    InstanceOf<GameAdsController> _instance{this};
    player::PlayerData* _data = nullptr;
};

}  // namespace game::meta
