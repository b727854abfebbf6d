#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "base/InstanceOf.h"
#include "services/analytics/EventData.h"

namespace services {

class IServiceHandler {
public:
    virtual ~IServiceHandler() = default;
    virtual void Handle(const EventData& eventData) = 0;
};

// Somebody who takes events.
class AnalyticsService {
public:
    virtual ~AnalyticsService() = default;

    virtual bool IsInitialized() const = 0;  // what comes before is lost for it
    virtual EBroadcastChannel BroadcastChannel() const = 0;
    virtual std::vector<std::string_view> DefaultEvents() const = 0;  // for the default handler, by name
    virtual IServiceHandler& DefaultHandler() = 0;
    virtual IServiceHandler& CustomHandler() = 0;  // for all others
    virtual void Initialize() = 0;
};

// Brings events to the services, in the order in which these were added.
class AnalyticsController {
public:
    static AnalyticsController* Instance() { return InstanceOf<AnalyticsController>::Current(); }

    void AddService(std::unique_ptr<AnalyticsService> service);  // one of each class
    void LogEvent(const std::vector<EBroadcastChannel>& targets, const EventData& eventData);

private:
    InstanceOf<AnalyticsController> _instance{this};
    std::vector<std::unique_ptr<AnalyticsService>> _services;
};

}  // namespace services
