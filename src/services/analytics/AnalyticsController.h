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

    // Whether the service is ready; events that come before that are lost for it.
    virtual bool IsInitialized() const = 0;
    virtual EBroadcastChannel BroadcastChannel() const = 0;
    virtual void Initialize() {}

    // The names of events that the service handles in its own way.
    virtual std::vector<std::string_view> DefaultEvents() const { return {}; }
    virtual void HandleDefault(const EventData&) {}  // called with one of the default events
    virtual void HandleCustom(const EventData&) {}   // called with any other event
};

// Brings events to the services, in the order in which these were added.
class AnalyticsController {
public:
    static AnalyticsController* Instance() { return InstanceOf<AnalyticsController>::Current(); }

    // Adds a service, unless there is one of its class already.
    void AddService(std::unique_ptr<AnalyticsService> service);
    void LogEvent(const std::vector<EBroadcastChannel>& targets, const EventData& eventData);

    // Tells developers who watch which services have got an event.
    static inline Event<const EventData&, const std::vector<std::string>& /*services*/> OnDelivered;

private:
    InstanceOf<AnalyticsController> _instance{this};
    std::vector<std::unique_ptr<AnalyticsService>> _services;
};

}  // namespace services
