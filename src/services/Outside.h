#pragma once
#include "base/Event.h"
#include "core/log/DebugLogger.h"
#include "engine/device/Outside.h"
#include "services/analytics/providers/ProviderRecorder.h"

namespace services {

class AdNetwork;
struct GameServices;
class PurchasingService;
class SocialNetwork;
class Store;

// The companies around the game, as long as the program runs: what has to outlive a game that is made anew has its
// place here.
struct Outside : engine::Outside {
    explicit Outside(std::shared_ptr<engine::StandIn> standIn = std::make_shared<engine::StandIn>());
    static Outside* Instance() { return InstanceOf<Outside>::Current(); }

    // Lets whoever plays choose what a stand-in shall answer; the number of the answer is handed on. Empty where
    // nobody sits in front of the screen: there each stand-in has an answer of its own.
    std::function<void(const std::string& title, const std::vector<std::string>& answers,
                       std::function<void(int)> onAnswer)>
        ask;
    // Covers the screen with an empty advert, and hands on how it ended. Empty where nobody sits in front of the
    // screen.
    enum class AdvertEnd { Watched, Skipped, Failed };
    std::function<void(std::function<void(AdvertEnd)> onEnd)> showAdvert;

    // Who analyses the game. The recorder stands in for all of them; without a service for push tokens there is no
    // mobile analytics.
    std::shared_ptr<ProviderRecorder> recorder = std::make_shared<ProviderRecorder>();
    std::shared_ptr<IAttribution> attribution = recorder;
    std::shared_ptr<IAppEvents> appEvents = recorder;
    std::shared_ptr<IEngineAnalytics> engineAnalytics = recorder;
    std::shared_ptr<IMobileAnalytics> mobileAnalytics;
    std::shared_ptr<Store> store;  // null: nothing is sold
    std::shared_ptr<PurchasingService> purchasing;
    Subscription purchasingWaitsForNetwork;
    std::shared_ptr<AdNetwork> adNetwork;          // null: there are no adverts
    std::shared_ptr<SocialNetwork> socialNetwork;  // null: nobody can sign in
    std::shared_ptr<GameServices> gameServices;    // null: the device has no games account of its maker

    core::DebugLogger errors;  // who has nobody to send them to keeps them

private:
    InstanceOf<Outside> _instance{this};
};

}  // namespace services
