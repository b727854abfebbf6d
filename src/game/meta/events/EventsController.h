#pragma once
#include <array>

#include "base/InstanceOf.h"
#include "game/meta/events/AutoEventController.h"
#include "game/meta/events/RouletteEventController.h"

namespace game::meta {

// Has all events, and looks about once a second which of them begin and end. One that a running event keeps out waits.
class EventsController final : public player::PlayerSubcontroller {
public:
    static EventsController* Instance() { return InstanceOf<EventsController>::Current(); }

    AutoEventController& AutoEvent() { return _autoEvent; }
    RouletteEventController& RouletteEvent() { return _roulette; }
    // The event of that type; null: there is none.
    EventController* GetEventController(EventController::EventType type) const;

    void SaveState() { DispatchInternalDataChanged(); }
    void Tick();  // looks at once which events begin and end

    void ReloadData(player::PlayerData& newData) override;
    void Clear() override;
    void Init() override;
    void Dispose() override;

private:
    static constexpr int UPDATE_SKIP_FRAME_COUNT = 59;

    void Update();
    bool IsAllowed(const EventController& event) const;
    void SortEvents();
    void FollowActivity();

    InstanceOf<EventsController> _instance{this};
    AutoEventController _autoEvent;
    RouletteEventController _roulette;
    const std::array<EventController*, 2> _events{&_autoEvent, &_roulette};
    std::vector<EventController*> _active;  // the events that run, in the order in which they began
    int _framesToSkip = 0;
    Subscription _updates;
};

}  // namespace game::meta
