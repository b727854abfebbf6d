/*
 * Turns an event type into the name that the table of events uses, and that name into the event's
 * id.
 */
#include "game/player/progress/GameEventsManager.h"

#include "game/library/rewards/EventLibrary.h"

namespace game::player {

std::string GameEventsManager::GetEventType(EventType eventType) {
    switch (eventType) {
        case EventType::AutoEvent: return "autoEvent";
        case EventType::Roulette: return "roulette";
    }
    // Reached only by a value outside the enum; GetEventId then skips the lookup and gives 0.
    return {};
}

int GameEventsManager::GetEventId(EventType eventType) {
    const std::string type = GetEventType(eventType);
    const auto event = type.empty() ? nullptr : library::EventLibrary::Instance()->GetItemByType(type);
    return event ? event->id : 0;
}

}  // namespace game::player
