/*
 * Keeps adverts loaded and turns the network's reports into events for its listeners. A kind goes
 * from Wanted through Running to Done, and back to Wanted when its load fails or its show ends;
 * after each such end LoadNext picks what loads next. Reports are passed on to the main thread,
 * where Take finds the kind by its unit. Nothing loads before Initialize has been answered and the
 * device is online.
 */
#include "services/ads/Ads.h"

#include "base/Log.h"
#include "core/log/Syslog.h"
#include "engine/Clock.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/ControlLibrary.h"

namespace services {

using What = AdNetwork::Report::What;

// An empty unit means that this kind isn't offered: LoadNext passes it over, and Show fails at
// once. The same holds while there is no control record.
static std::string UnitOf(EAdType type) {
    const auto control = game::library::ControlLibrary::Instance()->Client();
    if (!control) return {};
    switch (type) {
        case EAdType::Rewarded: return control->applovin.adUnitIdRewarded;
        case EAdType::Interstitial: return control->applovin.adUnitIdInterstitial;
        default: return {};  // the game has no room for banners
    }
}

static double NextTryAfterFailure() {
    const auto control = game::library::ControlLibrary::Instance()->Client();
    // A missing, zero or negative cooldown becomes 60 seconds, so what fails at game time 100 is
    // tried again from 160 on.
    const int cooldown = control && control->loadAdFailedCooldown > 0 ? control->loadAdFailedCooldown : 60;
    return engine::Clock::Instance().Time() + cooldown;
}

bool Ads::IsAnyTypeSupported() { return !UnitOf(EAdType::Rewarded).empty() || !UnitOf(EAdType::Interstitial).empty(); }

Ads::Ads(AdNetwork& network) : _network(network) {
    // The network reports on threads of its own.
    _network.Listen([take = While(this, [this](const AdNetwork::Report& report) { Take(report); })](auto& report) {
        // Copies the report, because the reference is good only during the network's call, and
        // lets Take change _ads on the main thread.
        core::Juggler::EnqueueInMainThread([take, report]() mutable { take(report); });
    });
}
Ads::~Ads() {
    // The network isn't owned here and may live on, so it must forget the listener.
    _network.Listen({});
    core::Juggler::StopCoroutine(_nextLoad);
}

void Ads::Initialize(const std::string& sdkKey, const std::string& userId) {
    _network.Initialize(sdkKey, userId, While(this, [this] {
                            _isInitialized = true;
                            logs::Warning("AdsApi(ApplovinMAX): initialized");
                            LoadNext();
                        }));
}

bool Ads::IsLoaded(EAdType type) const {
    const auto ad = _ads.find(type);
    return ad != _ads.end() && ad->second.load == Ad::Load::Done;
}

// ---- Loading, one at a time

void Ads::LoadNext() {
    if (std::ranges::any_of(_ads, [](auto& entry) { return entry.second.load == Ad::Load::Running; })) return;
    // A load that still waits for its delay is Wanted, so stopping it loses nothing and lets the
    // choice be made anew.
    core::Juggler::StopCoroutine(_nextLoad);
    _online.reset();
    if (!_isInitialized) return logs::Warning("LoadAds: waiting for initialize ads)");
    if (!engine::OnlineStatus::Instance()->IsOnline()) return WaitForNetwork();
    std::pair<const EAdType, Ad>* next = nullptr;
    for (auto& entry : _ads) {
        const bool isWanted = entry.second.load == Ad::Load::Wanted && !UnitOf(entry.first).empty();
        // The earliest notBefore wins; a tie goes to the lower enum value, so Rewarded comes
        // before Interstitial.
        if (isWanted && (!next || entry.second.notBefore < next->second.notBefore)) next = &entry;
    }
    if (!next) return;
    // At game time 100 a notBefore of 160 gives 61 seconds; what is already due still waits 1.
    const double delay = std::max(0., next->second.notBefore - engine::Clock::Instance().Time()) + 1;
    _nextLoad = core::Juggler::StartCoroutine(this, Load(next->first, static_cast<float>(delay)));
}

void Ads::WaitForNetwork() {
    logs::Warning("LoadAds: waiting for internet connection)");
    _online = engine::OnlineStatus::Instance()->OnChanged.Add([this](bool isOnline) {
        if (!isOnline) return;
        logs::Warning("LoadAds: internet connection now available)");
        LoadNext();
    });
}

engine::Routine Ads::Load(EAdType type, float delay) {
    constexpr float Patience = 60;
    co_await engine::Seconds(delay);
    // Set only after the delay; from here on LoadNext leaves this routine alone until the state
    // has changed.
    _ads[type].load = Ad::Load::Running;
    _network.Load(UnitOf(type), type);
    core::Syslog::LogInfo(fmt::format("Ad {} request", LogName(type)));
    co_await engine::Seconds(Patience);  // an answer ends this routine
    logs::Warning("An advert of kind {} doesn't load: there is no answer", static_cast<int>(type));
    OnLoadEnded(type, false);
}

void Ads::OnLoadEnded(EAdType type, bool isLoaded) {
    Ad& ad = _ads[type];
    ad.load = isLoaded ? Ad::Load::Done : Ad::Load::Wanted;
    ad.notBefore = isLoaded ? 0 : NextTryAfterFailure();
    // Needs the state set above: were it still Running, LoadNext would return at once, and neither
    // stop the patience timer nor plan another load.
    LoadNext();
    isLoaded ? OnLoaded(type) : OnFailedToLoad(type);
}

// ---- Showing

void Ads::Show(EAdType type) {
    const std::string unit = UnitOf(type);
    core::Syslog::LogInfo(fmt::format("Ad {} show", LogName(type)));
    _ads[type].status = EAdStatus::Available;
    _ads[type].isShown = true;
    // Only a rewarded advert has to earn its end as watched; for the other kinds closing it is
    // enough.
    _ads[type].isRewarded = type != EAdType::Rewarded;
    if (!unit.empty() && _network.IsReady(unit)) return _network.Show(unit);
    logs::Warning("ShowAd: no advert of kind {} is ready", static_cast<int>(type));
    _ads[type].notBefore = NextTryAfterFailure();
    End(type, EAdStatus::Failed);
}

void Ads::HideBanner() {
    if (const std::string unit = UnitOf(EAdType::Banner); !unit.empty()) _network.HideBanner(unit);
}

// The network may say so later, when the next one loads already.
void Ads::EndShown(EAdType type) {
    // End clears isShown, so a late Hidden for the same show does nothing and its end is told
    // once.
    if (_ads[type].isShown) End(type, _ads[type].isRewarded ? EAdStatus::Watched : EAdStatus::Skipped);
}

void Ads::End(EAdType type, EAdStatus status) {
    Ad& ad = _ads[type];
    ad.isShown = false;
    ad.status = status;
    ad.load = Ad::Load::Wanted;
    LoadNext();
    OnShown({type, status});
}

void Ads::Take(const AdNetwork::Report& report) {
    const auto found = std::ranges::find_if(_ads, [&](auto& entry) { return UnitOf(entry.first) == report.unit; });
    if (found == _ads.end()) return;
    auto& [type, ad] = *found;
    switch (report.what) {
        case What::Loaded: return OnLoadEnded(type, true);
        case What::LoadFailed:
            logs::Warning("An advert can't be loaded: {}", report.error);
            return OnLoadEnded(type, false);
        case What::Displayed: ad.status = EAdStatus::Started; return OnShown({type, ad.status});
        case What::RewardReceived:
            ad.isRewarded = true;
            ad.status = EAdStatus::Watched;
            return;
        // The wait is set before End, because End calls LoadNext, which reads it.
        case What::DisplayFailed: ad.notBefore = NextTryAfterFailure(); return End(type, EAdStatus::Failed);
        case What::Hidden: return EndShown(type);
        case What::RevenuePaid:
            // For 0.25 dollars ad_value is 250000 and ad_micro_value 0.25; fractions of a
            // millionth are cut off.
            return OnPaid({.Status = ad.status,
                           .AdType = type,
                           .AdRevenue = {.ad_value = static_cast<int>(static_cast<float>(report.revenue) * 1'000'000),
                                         .ad_micro_value = static_cast<float>(report.revenue),
                                         .ad_precision = report.precision,
                                         .ad_currency = "USD",
                                         .ad_network = report.network}});
    }
}

}  // namespace services
