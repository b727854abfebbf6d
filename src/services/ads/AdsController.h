#pragma once
#include <memory>

#include "services/ads/Ads.h"

namespace services {

// Shows adverts for the places of the game, by their names. One of each kind can be on the screen at a time. Every show
// is answered: once when it begins, once when it ends.
class AdsController {
public:
    Event<EAdType> OnAdLoaded, OnAdFailedToLoad;
    Event<> OnBannerShowed, OnBannerHided;  // the banner was told to come, or to go

    void InitAdsApi(const std::string& sdkKey, const std::string& userId);
    bool ApiExist() const { return _ads != nullptr; }
    bool IsAdsInitialized() const { return _ads && _ads->IsInitialized(); }
    bool IsAdLoaded(EAdType type) const { return _ads && _ads->IsLoaded(type); }

    void ShowAd(const std::string& place, EAdType type, std::function<void(ShowAdResult)> onCompletedShowAd,
                std::function<void(const PaidAdResult&)> onCompletedPaidEvent);

    // Ends an advert of this kind that has begun, and of whose end the network says nothing. Whoever can ask for it, or
    // for the next advert, sees the game again. False if there is none.
    bool EndForgotten(EAdType type);

    bool IsBannerShowing() const { return _shows.contains(EAdType::Banner); }
    void ShowBanner(const std::string& place);
    void HideBanner();

    // Ends an advert that the network doesn't end.
    void ForceInvokeOnAdClosed(const std::string& place, ShowAdResult result);

    void Dispose();

    Life life;

private:
    // Seconds that an advert may take until it begins; then it may last as long as it likes.
    static constexpr float Patience = 60;
    struct Show {
        std::string place;
        std::function<void(ShowAdResult)> onShown;
        int number = 0;
        bool hasBegun = false;
    };
    struct Paid {  // revenue is told during a show, or any time later
        std::string place;
        std::function<void(const PaidAdResult&)> onPaid;
    };
    void Tell(ShowAdResult result);
    void TellPaid(PaidAdResult result);

    std::unique_ptr<Ads> _ads;
    std::map<EAdType, Show> _shows;
    int _lastShow = 0;
    std::map<EAdType, Paid> _paid;
    Subscriptions _listeners;
};

}  // namespace services
