#include "services/analytics/AnalyticsController.h"

#include "engine/Guard.h"

namespace services {

void AnalyticsController::AddService(std::unique_ptr<AnalyticsService> service) {
    for (auto& there : _services)
        if (typeid(*there) == typeid(*service)) return;
    service->Initialize();
    _services.push_back(std::move(service));
}

static void Deliver(AnalyticsService& service, const EventData& eventData) {
    const auto byDefault = service.DefaultEvents();
    const bool isDefault = std::ranges::find(byDefault, eventData.Name()) != byDefault.end();
    (isDefault ? service.DefaultHandler() : service.CustomHandler()).Handle(eventData);
}

// One that fails must not keep the event from the others, nor its caller from going on.
void AnalyticsController::LogEvent(const std::vector<EBroadcastChannel>& targets, const EventData& eventData) {
    const auto isTarget = [&](EBroadcastChannel channel) {
        return std::ranges::find(targets, channel) != targets.end();
    };
    for (auto& service : _services)
        engine::Guarded([&] {
            if (service->IsInitialized() &&
                (isTarget(EBroadcastChannel::Default) || isTarget(service->BroadcastChannel())))
                Deliver(*service, eventData);
        });
}

}  // namespace services
