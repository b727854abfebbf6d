/*
 * Connects each show to the place that asked for it, and brings the results back to that place's
 * callbacks. ShowAd notes show and payment by kind, then lets Ads do the showing; Ads reports
 * through its events to Tell and TellPaid. Until InitAdsApi has found a network and a supported
 * kind there is no Ads, and shows are answered as failed.
 */
#include "services/ads/AdsController.h"

#include "base/Log.h"
#include "services/Outside.h"

namespace services {

void AdsController::InitAdsApi(const std::string& sdkKey, const std::string& userId) {
    Outside* outside = Outside::Instance();
    if (_ads || !outside || !outside->adNetwork || !Ads::IsAnyTypeSupported()) return;
    _ads = std::make_unique<Ads>(*outside->adNetwork);
    _listeners += _ads->OnLoaded.Add([this](EAdType type) {
        logs::Warning("AdsController HandleAdLoaded: {}", LogName(type));
        OnAdLoaded(type);
    });
    _listeners += _ads->OnFailedToLoad.Add([this](EAdType type) {
        logs::Warning("AdsController HandleAdFailedToLoad: {}", LogName(type));
        OnAdFailedToLoad(type);
    });
    _listeners += _ads->OnShown.Add([this](ShowAdResult result) { Tell(result); });
    _listeners += _ads->OnPaid.Add([this](const PaidAdResult& result) { TellPaid(result); });
    // Comes after the listeners are added, so that they miss nothing Ads tells from its start on.
    _ads->Initialize(sdkKey, userId);
}

void AdsController::ShowAd(const std::string& place, EAdType type, std::function<void(ShowAdResult)> onCompletedShowAd,
                           std::function<void(const PaidAdResult&)> onCompletedPaidEvent) {
    if (!_ads || _shows.contains(type)) {
        if (_ads)
            logs::Warning("Can't ShowAd with callbackId={}_{}, an ad with the same key is already in progress", place,
                          LogName(type));
        else
            logs::Warning("Can't ShowAd, _currentMediator is null");
        if (onCompletedShowAd)
            core::Juggler::Invoke(this, 0, [onDone = std::move(onCompletedShowAd), type] {
                onDone({type, EAdStatus::Failed});
            });
        EndForgotten(type);  // so that the next one can come
        return;
    }
    // The number tells shows of one kind apart: if show 1 has ended and show 2 starts at second
    // 50, the timer of show 1 finds number 2 at second 60 and leaves it alone.
    _shows[type] = {place, std::move(onCompletedShowAd), ++_lastShow};
    _paid[type] = {place, std::move(onCompletedPaidEvent)};
    core::Juggler::Invoke(this, 0, [this, type] {
        if (_ads) _ads->Show(type);
    });
    core::Juggler::Invoke(this, Patience, [this, type, number = _lastShow] {
        const auto show = _shows.find(type);
        if (show != _shows.end() && show->second.number == number && !show->second.hasBegun)
            Tell({type, EAdStatus::Failed});
    });
}

void AdsController::Tell(ShowAdResult result) {
    const auto show = _shows.find(result.AdType);
    if (show == _shows.end()) return;
    const char* what = result.Status == EAdStatus::Started  ? "HandleAdOpening"
                       : result.Status == EAdStatus::Failed ? "HandleAdFailedToShow"
                                                            : "HandleAdClosed";
    logs::Warning(" AdsController {} cId={}_{} adType={} status={}", what, show->second.place, LogName(result.AdType),
                  LogName(result.AdType), LogName(result.Status));
    // Copied because erase destroys the entry. The entry goes before the call, so that the
    // callback can ask for the next advert of this kind without being refused.
    const auto onShown = show->second.onShown;
    show->second.hasBegun = true;
    if (result.Status != EAdStatus::Started) _shows.erase(show);
    if (onShown) onShown(result);
}

bool AdsController::EndForgotten(EAdType type) {
    const auto show = _shows.find(type);
    if (!_ads || show == _shows.end() || !show->second.hasBegun) return false;
    // Ads answers through OnShown, so it is Tell that erases the show and calls its callback.
    _ads->EndShown(type);
    return true;
}

void AdsController::TellPaid(PaidAdResult result) {
    // Takes the entry out, so a second report finds nothing until the next show. It is kept apart
    // from _shows, whose entry is gone once the advert has ended.
    const auto paid = _paid.extract(result.AdType);
    if (!paid) return;
    result.Source = paid.mapped().place;
    logs::Warning(" AdsController HandlePaidEvent cId={}_{} source={} adType={} status={}", result.Source,
                  LogName(result.AdType), result.Source, LogName(result.AdType), LogName(result.Status));
    if (paid.mapped().onPaid) paid.mapped().onPaid(result);
}

void AdsController::ForceInvokeOnAdClosed(const std::string& place, ShowAdResult result) {
    logs::Warning("ForceInvokeOnAdClosed");
    const auto show = _shows.find(result.AdType);
    // A show that has ended already, or that belongs to another place, is left as it is.
    if (show != _shows.end() && show->second.place == place) Tell(result);
}

void AdsController::ShowBanner(const std::string& place) {
    ShowAd(place, EAdType::Banner, {}, {});
    OnBannerShowed();
}

void AdsController::HideBanner() {
    if (_ads) _ads->HideBanner();
    OnBannerHided();
}

void AdsController::Dispose() {
    // The subscriptions go before the Ads whose events they follow. With _ads empty, a show still
    // queued does nothing, and InitAdsApi can start anew.
    _listeners.clear();
    _shows.clear();
    _paid.clear();
    _ads.reset();
}

}  // namespace services
