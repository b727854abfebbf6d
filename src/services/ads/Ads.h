#pragma once
#include <map>

#include "core/Juggler.h"
#include "services/ads/AdNetwork.h"

namespace services {

// As the log calls them.
constexpr std::string_view LogName(EAdType type) {
    constexpr std::string_view names[] = {"None", "Rewarded", "Banner", "Interstitial"};
    return names[static_cast<int>(type)];
}
constexpr std::string_view LogName(EAdStatus status) {
    constexpr std::string_view names[] = {"NotAvailable", "Available", "Started", "Failed", "Skipped", "Watched"};
    return names[static_cast<int>(status)];
}

struct ShowAdResult {
    EAdType AdType = EAdType::None;
    EAdStatus Status = EAdStatus::NotAvailable;
};
struct PaidAdResult {
    std::string Source;  // the place of the game where the advert was shown
    EAdStatus Status = EAdStatus::NotAvailable;
    EAdType AdType = EAdType::None;
    AdRevenueData AdRevenue;
};

// Holds an advert of each kind ready. They load one after the other; what failed waits its time, and only itself.
class Ads {
public:
    explicit Ads(AdNetwork& network);
    ~Ads();

    void Initialize(const std::string& sdkKey, const std::string& userId);
    bool IsInitialized() const { return _isInitialized; }
    bool IsLoaded(EAdType type) const;
    void Show(EAdType type);
    void HideBanner();
    // Ends an advert that is shown, whatever the network says of it: as watched, if the player has earned its reward.
    void EndShown(EAdType type);

    Event<EAdType> OnLoaded, OnFailedToLoad;
    Event<ShowAdResult> OnShown;  // told when an advert begins, and when it ends
    Event<PaidAdResult> OnPaid;  // told what an advert has earned, also after its end; for which place isn't known here

    static bool IsAnyTypeSupported();

    Life life;

private:
    struct Ad {
        EAdStatus status = EAdStatus::NotAvailable;  // how far the last show has come
        enum class Load { None, Wanted, Running, Done } load = Load::Wanted;
        double notBefore = 0;     // game time; what failed isn't tried again at once
        bool isShown = false;     // whether the advert was told to come, and hasn't ended yet
        bool isRewarded = false;  // whether the player has seen enough of the advert for its reward
    };

    void LoadNext();
    void WaitForNetwork();
    engine::Routine Load(EAdType type, float delay);
    void Take(const AdNetwork::Report& report);
    void OnLoadEnded(EAdType type, bool isLoaded);
    void End(EAdType type, EAdStatus status);

    AdNetwork& _network;
    bool _isInitialized = false;
    std::map<EAdType, Ad> _ads{{EAdType::Rewarded, {}}, {EAdType::Interstitial, {}}, {EAdType::Banner, {}}};
    core::Juggler::Coroutine _nextLoad;
    Subscription _online;  // while a load waits for a network
};

}  // namespace services
