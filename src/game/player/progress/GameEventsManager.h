#pragma once
#include <string>

namespace game::player {

// The events that come and go, as the table of events names them.
struct GameEventsManager {
    enum class EventType { AutoEvent = 0, Roulette = 1 };

    // The type as the table writes it, such as "autoEvent"; empty for an unknown one.
    static std::string GetEventType(EventType eventType);
    static int GetEventId(EventType eventType);  // the id of the event of that type; 0 if the table has none
};

}  // namespace game::player
