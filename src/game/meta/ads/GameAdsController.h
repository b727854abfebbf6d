#pragma once
#include "base/InstanceOf.h"
#include "base/Life.h"
#include "game/library/prompts/AdvTargetingLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/OfferData.h"
#include "game/player/rewards/Drops.h"
#include "services/ads/AdsController.h"

namespace game::meta {

// Adverts by the places of the game where they are shown: whether there is one, what it brings, and how often it was
// seen today. Whoever shows one gives the reward himself.
class GameAdsController final : public player::PlayerSubcontroller {
public:
    using EAdsPlace = shared::EAdsPlace;
    using EAdStatus = services::EAdStatus;
    using EAdType = services::EAdType;

    static GameAdsController* Instance() { return InstanceOf<GameAdsController>::Current(); }

    bool CanShowAds(EAdsPlace place) const;
    bool IsAdsInitialized() const { return _ads.IsAdsInitialized(); }
    bool IsAdLoaded(EAdsPlace place) const { return _ads.IsAdLoaded(GetAdTypeByPlace(place)); }
    // Whether it has come within the last half second: where its button makes others move aside, a tap may be meant for
    // one of these.
    bool HasJustCome(EAdsPlace place) const;
    // What an advert at this place brings; empty where it brings nothing.
    player::Drops GetDrops(EAdsPlace place) const;
    // The drops are only reported. The answer comes once, and always.
    void ShowAd(EAdsPlace place, const player::Drops& drops, std::function<void(EAdStatus)> onDone);
    // The player has pressed something, so an advert that covered the game has gone, though nobody has said so. Its
    // answer comes now. False if there is none.
    bool EndForgottenAd(EAdsPlace place) { return _ads.EndForgotten(GetAdTypeByPlace(place)); }

    int GetShowsCount(EAdsPlace place) const;  // how many adverts were shown at this place today
    void ReserveShowCount(EAdsPlace place) { AddShowCount(place, 1); }
    void UnReserveShowCount(EAdsPlace place) { AddShowCount(place, -1); }
    void ResetShowCount(EAdsPlace place);
    int GetMaxShows(EAdsPlace place) const;
    bool IsMaxShowsReached(EAdsPlace place) const { return GetShowsCount(place) >= GetMaxShows(place); }
    bool IsNeedToDownloadAds() const;  // whether any place may still show an advert today
    library::Row<library::AdvTargetingLibItem> GetLibItem(EAdsPlace place) const;
    static EAdType GetAdTypeByPlace(EAdsPlace place);

    int StartLevelBoostId() const { return _adsData->startLevelBoostId; }
    void SetStartLevelBoost(int boostId);
    bool NeedShowOnNavigationAds = false;  // the player has gone to another land by the navigator

    Event<> OnShowCountsReset;  // another day, by UTC
    Event<> OnOffersChanged;    // adverts that players choose to watch have come or gone, at any place

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override { _updates.clear(); }
    void Init() override;
    void Dispose() override;

    Life life;

private:
    player::AdsInfo* Find(EAdsPlace place) const;
    bool IsRested(EAdsPlace place, int cooldown) const;
    void AddShowCount(EAdsPlace place, int count);
    void ResetAllShowCounts();
    void LookForNewDay();
    void LookForOffers();

    InstanceOf<GameAdsController> _instance{this};
    player::AdsData* _adsData = nullptr;
    services::AdsController _ads;
    uint32_t _offers = 0;     // places at which an advert is offered, a bit for each
    uint32_t _newOffers = 0;  // those of them that the last change has brought
    double _lastChange = 0;   // when that was
    int _framesToSkip = 0;
    Subscriptions _updates;
};

}  // namespace game::meta
