/*
 * Hands an event to the services it is meant for, then tells OnDelivered who took it. A service is
 * initialized once, when it is added, and asked at each event whether it is ready.
 */
#include "services/analytics/AnalyticsController.h"

#include "base/Text.h"
#include "engine/Guard.h"

namespace services {

void AnalyticsController::AddService(std::unique_ptr<AnalyticsService> service) {
    const AnalyticsService& added = *service;
    // With a reference typeid gives the class of the object itself; a second one of that class is
    // dropped before its Initialize.
    for (const auto& kept : _services)
        if (const AnalyticsService& there = *kept; typeid(there) == typeid(added)) return;
    service->Initialize();
    _services.push_back(std::move(service));
}

static void Deliver(AnalyticsService& service, const EventData& eventData) {
    const auto byDefault = service.DefaultEvents();
    if (std::ranges::find(byDefault, eventData.Name()) != byDefault.end())
        service.HandleDefault(eventData);
    else
        service.HandleCustom(eventData);
}

// A service that fails must not keep the event from the others, nor the caller from going on.
void AnalyticsController::LogEvent(const std::vector<EBroadcastChannel>& targets, const EventData& eventData) {
    const auto isTarget = [&](EBroadcastChannel channel) {
        return std::ranges::find(targets, channel) != targets.end();
    };
    std::vector<std::string> takers;
    for (const auto& kept : _services)
        engine::Guarded([&, &service = *kept] {
            if (!service.IsInitialized()) return;
            // Default among the targets reaches every ready service, whatever its own channel.
            if (!isTarget(EBroadcastChannel::Default) && !isTarget(service.BroadcastChannel())) return;
            Deliver(service, eventData);
            // Noted after delivery, so a service that throws isn't counted.
            takers.push_back(text::TypeName(typeid(service)));
        });
    OnDelivered(eventData, takers);
}

}  // namespace services
