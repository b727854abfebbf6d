/*
 * Passes loading, start and clearing of the player's data on to the events, and every few frames
 * lets them end or begin. _active holds those that run, in the order they were found active;
 * IsAllowed checks against it which events keep each other out. Init fills it after the events
 * have found their rows, and Tick keeps it up to date.
 */
#include "game/meta/events/EventsController.h"

#include <algorithm>

#include "core/Juggler.h"
#include "game/player/Player.h"

namespace game::meta {

EventController* EventsController::GetEventController(EventController::EventType type) const {
    const auto found = std::ranges::find(_events, type, &EventController::GetEventType);
    return found == _events.end() ? nullptr : *found;
}

void EventsController::ReloadData(player::PlayerData& newData) {
    for (EventController* event : _events) event->ReloadData(newData);
}

void EventsController::Clear() {
    // The updates stop first, so that no Tick meets events whose records are gone.
    _updates.reset();
    _active.clear();
    for (EventController* event : _events) event->Clear();
}

void EventsController::Dispose() {
    _updates.reset();
    _active.clear();
    for (EventController* event : _events) event->Dispose();
}

void EventsController::Init() {
    for (EventController* event : _events) event->Init();
    SortEvents();
    _framesToSkip = 0;
    _updates = core::Juggler::AddUpdateHandler([this] { Update(); });
}

// Of two that keep each other out the first one stays.
void EventsController::SortEvents() {
    for (EventController* event : _events)
        if (event->IsActive()) _active.push_back(event);
    // From the back, so the later of two goes, and erasing doesn't move those still to be checked.
    for (size_t i = _active.size(); i-- > 0;) {
        if (IsAllowed(*_active[i])) continue;
        _active[i]->ForceDeactivation();
        _active.erase(_active.begin() + static_cast<long>(i));
    }
}

bool EventsController::IsAllowed(const EventController& event) const {
    if (!event.LibItem()) return false;
    // Only the list of the event in question is read, not those of the running ones.
    const std::vector<int>& others = event.LibItem()->incompatibility;
    return std::ranges::none_of(_active, [&](const EventController* active) {
        return active->LibItem() && std::ranges::count(others, active->LibItem()->id) > 0;
    });
}

void EventsController::Update() {
    // The counter starts at 0, so the first call after Init ticks at once.
    if (--_framesToSkip >= 0) return;
    _framesToSkip = UPDATE_SKIP_FRAME_COUNT;
    Tick();
}

void EventsController::Tick() {
    const int64_t time = player::Player::Instance()->Clock().GetTimeStamp();
    // Ends come before beginnings, but an event that ends here stays in _active until
    // FollowActivity, so one that it keeps out can begin at the next Tick.
    for (EventController* event : _events) event->TryOff(time);
    for (EventController* event : _events)
        if (IsAllowed(*event)) event->TryOn(time);
    FollowActivity();
    for (EventController* event : _events) event->OnUpdate(event->GetLeftTime());
    for (EventController* event : _active) event->LoadBundles();
}

void EventsController::FollowActivity() {
    // Asks IsActive instead of the answers of TryOn and TryOff, since activity also changes
    // without them, as when the connection is lost.
    std::erase_if(_active, [](const EventController* event) { return !event->IsActive(); });
    for (EventController* event : _events)
        if (event->IsActive() && std::ranges::count(_active, event) == 0) _active.push_back(event);
}

}  // namespace game::meta
