#pragma once
#include "services/analytics/AnalyticsController.h"
#include "services/analytics/providers/Providers.h"

namespace services {

class AnalyticsPlayer;
class GameEventData;

// Tells the attribution provider of levels, purchases and adverts, and the player which campaign has brought him. It
// begins once the player has the id by which the provider knows him: for a new one that is after the first greeting.
class AppsFlyerAnalyticsService final : public AnalyticsService {
public:
    // The tokens of phones come from the other one, if there is any.
    AppsFlyerAnalyticsService(IAttribution& provider, IMobileAnalytics* pushTokens)
        : _provider(provider), _pushTokens(pushTokens) {}

    bool IsInitialized() const override { return _provider.IsStarted(); }
    EBroadcastChannel BroadcastChannel() const override { return EBroadcastChannel::AppsFlyer; }
    std::vector<std::string_view> DefaultEvents() const override;
    void Initialize() override;
    void HandleDefault(const EventData& eventData) override;
    void HandleCustom(const EventData& eventData) override;

private:
    void Start(const AnalyticsPlayer& player);
    void OnAvailable_FirebaseToken(const std::string& token);

    IAttribution& _provider;
    IMobileAnalytics* _pushTokens;
    Subscription _mobileId, _token;
    Subscriptions _answers;
};

}  // namespace services
