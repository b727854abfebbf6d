#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "base/Event.h"
#include "base/InstanceOf.h"
#include "services/analytics/EventData.h"

namespace services {

// Somebody who takes events.
class AnalyticsService {
public:
    virtual ~AnalyticsService() = default;

    virtual bool IsInitialized() const = 0;  // what comes before is lost for it
    virtual EBroadcastChannel BroadcastChannel() const = 0;
    virtual void Initialize() {}

    virtual std::vector<std::string_view> DefaultEvents() const { return {}; }  // their names
    virtual void HandleDefault(const EventData&) {}                             // one of those
    virtual void HandleCustom(const EventData&) {}                              // any other
};

// Brings events to the services, in the order in which these were added.
class AnalyticsController {
public:
    static AnalyticsController* Instance() { return InstanceOf<AnalyticsController>::Current(); }

    void AddService(std::unique_ptr<AnalyticsService> service);  // one of each class
    void LogEvent(const std::vector<EBroadcastChannel>& targets, const EventData& eventData);

    // For developers who watch: who has got it.
    static inline Event<const EventData&, const std::vector<std::string>& /*services*/> OnDelivered;

private:
    InstanceOf<AnalyticsController> _instance{this};
    std::vector<std::unique_ptr<AnalyticsService>> _services;
};

}  // namespace services
