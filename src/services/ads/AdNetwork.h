#pragma once
#include <functional>
#include <string>

#include "services/ads/AdRevenueData.h"
#include "services/ads/AdStatus.h"

namespace services {

// The company that has the adverts. It loads one for each unit, and reports on any thread.
class AdNetwork {
public:
    virtual ~AdNetwork() = default;

    struct Report {
        enum class What { Loaded, LoadFailed, Displayed, DisplayFailed, RewardReceived, Hidden, RevenuePaid } what;
        std::string unit;
        std::string error = {};  // why the advert failed
        double revenue = 0;      // what the advert has earned, in dollars
        std::string precision = {}, network = {};
    };

    virtual void Initialize(const std::string& sdkKey, const std::string& userId, std::function<void()> onDone) = 0;
    // The network reports to the last listener alone; an empty one: to nobody.
    virtual void Listen(std::function<void(const Report&)> listener) = 0;
    virtual void Load(const std::string& unit, EAdType type) = 0;
    virtual bool IsReady(const std::string& unit) const = 0;
    virtual void Show(const std::string& unit) = 0;
    virtual void HideBanner(const std::string& unit) = 0;
};

}  // namespace services
