#pragma once
#include <string>

namespace game::player {

// The events that come and go, as the table of events names them.
struct GameEventsManager {
    enum class EventType { AutoEvent = 0, Roulette = 1 };

    static std::string GetEventType(EventType eventType);  // "autoEvent"; empty for any other
    static int GetEventId(EventType eventType);            // 0 if the table has none
};

}  // namespace game::player
