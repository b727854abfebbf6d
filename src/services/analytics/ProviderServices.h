/*
 * Puts three providers behind the common AnalyticsService interface, each with its own broadcast
 * channel. Two of the services ask their provider whether it is ready; the mobile one goes by its
 * own flag, which the answer to Initialize sets. They hold their providers by reference and don't
 * own them, so a provider must outlive its service.
 */
#pragma once
#include "base/Life.h"
#include "services/analytics/AnalyticsController.h"
#include "services/analytics/providers/Providers.h"

// Small services that pass some events on to a provider.
namespace services {

class FacebookAnalyticsService final : public AnalyticsService {
public:
    explicit FacebookAnalyticsService(IAppEvents& provider) : _provider(provider) {}
    // Asked of the provider on each call, so the answer can change without a word to this service.
    bool IsInitialized() const override { return _provider.IsInitialized(); }
    EBroadcastChannel BroadcastChannel() const override { return EBroadcastChannel::Facebook; }
    std::vector<std::string_view> DefaultEvents() const override;
    void HandleDefault(const EventData& eventData) override;
    void HandleCustom(const EventData& eventData) override;

private:
    IAppEvents& _provider;
};

// Also keeps the device's push token with the player.
class FirebaseAnalyticsService final : public AnalyticsService {
public:
    explicit FirebaseAnalyticsService(IMobileAnalytics& provider) : _provider(provider) {}
    // False until the dependency check has succeeded; nothing in this class sets it back.
    bool IsInitialized() const override { return _initializeDirtyFlag; }
    EBroadcastChannel BroadcastChannel() const override { return EBroadcastChannel::Firebase; }
    void Initialize() override;
    void HandleCustom(const EventData& eventData) override;

    // Goes with the While in Initialize, whose callback uses a bare `this`.
    Life life;

private:
    void OnDependenciesChecked(const std::string& status);

    IMobileAnalytics& _provider;
    bool _initializeDirtyFlag = false;
    // Holds what OnToken.Add returned, so the subscription is kept with the service.
    Subscription _tokens;
};

// Deals with default events alone, so it has no HandleCustom of its own.
class OrvexAnalyticsService final : public AnalyticsService {
public:
    explicit OrvexAnalyticsService(IEngineAnalytics& provider) : _provider(provider) {}
    bool IsInitialized() const override { return _provider.IsEnabled(); }
    EBroadcastChannel BroadcastChannel() const override { return EBroadcastChannel::Orvex; }
    std::vector<std::string_view> DefaultEvents() const override;
    void HandleDefault(const EventData& eventData) override;

private:
    IEngineAnalytics& _provider;
};

}  // namespace services
