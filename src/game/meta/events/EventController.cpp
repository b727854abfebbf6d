/*
 * Takes an event through runs and pauses, with its state in the record behind _saveItem. Bind has
 * to come before Init, which finds the event's row, works out duration and begin, and brings the
 * record in line with them. After that TryOff and TryOn compare the time in seconds with the
 * current iteration, which goes from beginEventDateLastIteration to EndOfIteration, and
 * TryBeginNewIteration moves it on. Changes of state are saved at once through SaveState.
 */
#include "game/meta/events/EventController.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/device/OnlineStatus.h"
#include "game/library/TimeUtil.h"
#include "game/meta/events/EventsController.h"
#include "game/player/Player.h"
#include "game/player/document/ResourceData.h"

namespace game::meta {

using library::EventLibItem;
using library::EventLibrary;
using player::GameEventsManager;
using player::Player;
using player::Within32Bits;

static int SecondsOf(uint64_t milliseconds) {
    return Within32Bits(static_cast<int64_t>(std::min<uint64_t>(milliseconds / 1000, INT64_MAX)));
}

int64_t EventController::CurrentTime() { return Player::Instance()->Clock().GetTimeStamp(); }

void EventController::SaveState() { EventsController::Instance()->SaveState(); }

int EventController::Cooldown() const { return HasIteration() ? _libItem->event.iteration : 0; }

// A negative iteration means a single run; 0 lets runs follow each other without a pause, and 600
// puts ten minutes between them.
bool EventController::HasIteration() const { return _libItem && _libItem->event.iteration >= 0; }

int EventController::GetLeftTime() const {
    return _saveItem ? Within32Bits(std::max<int64_t>(0, _saveItem->stateEndServerTime - CurrentTime())) : 0;
}

bool EventController::IsActive() const {
    // The time left is asked too, so a run that is over stops being shown even before TryOff has
    // cleared isActiveState. Being offline hides the event but doesn't end its run.
    return _libItem && _saveItem && _saveItem->isActiveState && engine::OnlineStatus::Instance()->IsOnline() &&
           GetLeftTime() > 0;
}

std::string EventController::UpdateTimer(int seconds) { return library::TimeUtil::SecondsToTimeString(seconds, true); }

void EventController::SaveOpenedWindowTime() {
    _saveItem->lastWindowShowTime = Within32Bits(CurrentTime());
    SaveState();
}

// ---- Its place in the tables

void EventController::Init() {
    _libItem = FindSuitableLibItem();
    if (!_libItem) return;
    const library::EventData& event = _libItem->event;
    _duration = std::max(0, event.duration);
    // A duration in the table goes before its dates. Those are in milliseconds: 172800000 between
    // begin and end gives 172800 seconds.
    if (_duration == 0 && event.end > event.begin) _duration = SecondsOf(event.end - event.begin);
    _beginServerDate = SecondsOf(event.begin);
    if (_beginServerDate == 0) _beginServerDate = _saveItem->beginEventDate;
    const bool isOther = _saveItem->eventId != 0 && _saveItem->eventId != _libItem->id;
    // A begin in the table that differs from the recorded one makes a new event of it: the old run
    // is dropped and targeting is asked again.
    if (_beginServerDate != _saveItem->beginEventDate || isOther) {
        _saveItem->beginEventDate = _saveItem->beginEventDateLastIteration = _beginServerDate;
        _saveItem->eventId = 0;
        ResetSaveData();
    }
    SetCurrentEventID();
    if (_saveItem->beginEventDateLastIteration == 0) _saveItem->isActiveState = false;
    // Also the case right after the reset above. The end is filled in, but switching on is left to
    // TryOn.
    if (_saveItem->stateEndServerTime == 0) {
        _saveItem->stateEndServerTime = Within32Bits(int64_t{_beginServerDate} + _duration);
        _saveItem->isActiveState = false;
    }
}

library::Row<EventLibItem> EventController::FindSuitableLibItem() {
    const std::string type = GameEventsManager::GetEventType(_eventType);
    if (_saveItem->eventId != 0) {
        auto item = EventLibrary::Instance()->GetItem(_saveItem->eventId);
        // The row the player already takes part in goes first, so a run keeps its settings even if
        // the table has another row of this type.
        if (item && item->event.type == type) return item;
        logs::Warning("EventController: libItem of id {} does not exist!", _saveItem->eventId);
        _saveItem->eventId = 0;
    }
    auto item = EventLibrary::Instance()->GetItemByType(type);
    if (!item) logs::Warning("EventController: libItem of eventType {} does not exist!", type);
    return item;
}

bool EventController::SetCurrentEventID() {
    // Targeting is asked only while no id is noted: who has been let in stays in, even if the
    // conditions stop matching during the run.
    if (_saveItem->eventId == 0 && Player::Instance()->CheckTargeting(_libItem->targeting))
        _saveItem->eventId = _libItem->id;
    return _saveItem->eventId != 0;
}

library::Row<shared::BundleLibItem> EventController::GetBundleLibItem() const {
    if (!_libItem) return nullptr;
    if (_libItem->bundle == 0) {
        logs::Warning("On current season event bundle is not selected");
        return nullptr;
    }
    auto bundle = library::BundleLibrary::Instance()->GetItem(_libItem->bundle);
    if (!bundle) logs::Error("Not found BundleLibItem with id - {}", _libItem->bundle);
    return bundle;
}

// ---- How it comes and goes

// Not before the server has told the time: a wrong device clock would move it by years.
bool EventController::CanChangeState() const {
    return _libItem && Player::Instance()->Clock().IsSet() &&
           Player::Instance()->CurrentLevelOrder() >= _libItem->event.startOnLevel && _saveItem->eventId != 0;
}

bool EventController::BeginsFirstTime() const {
    return _beginServerDate == 0 && _saveItem->beginEventDate == 0 && _saveItem->beginEventDateLastIteration == 0;
}

bool EventController::TryOn(int64_t time) {
    if (!_libItem || _saveItem->isActiveState || !SetCurrentEventID() || time == -1 || !CanChangeState()) return false;
    ForgetDamagedDates(time);
    if (time >= EndOfIteration()) TryBeginNewIteration(time);
    // Reached by an event without dates that doesn't repeat, as TryBeginNewIteration leaves it
    // alone. Beginning a second ago puts the present inside the run.
    if (BeginsFirstTime())
        _saveItem->beginEventDate = _saveItem->beginEventDateLastIteration = Within32Bits(CurrentTime() - 1);
    if (time >= EndOfIteration() || time < _saveItem->beginEventDateLastIteration) return false;
    _saveItem->stateEndServerTime = Within32Bits(EndOfIteration());
    return TurnOnEvent();
}

// What has no dates of its own can't have begun a whole period ahead: it would be gone for good.
void EventController::ForgetDamagedDates(int64_t time) {
    const int64_t period = int64_t{_duration} + Cooldown();
    // With a duration of 3600 and a pause of 600, at time 10000 a begin of 14200 is kept and 14201
    // is dropped. All three dates go to 0 because BeginsFirstTime asks for all three.
    if (_libItem->event.begin != 0 || _saveItem->beginEventDateLastIteration <= time + period) return;
    _beginServerDate = _saveItem->beginEventDate = _saveItem->beginEventDateLastIteration = 0;
}

bool EventController::TryOff(int64_t time) {
    if (!_saveItem || !_saveItem->isActiveState || time == -1 || !CanChangeState()) return false;
    const bool isOver = time >= EndOfIteration();
    if (!isOver && time >= _saveItem->beginEventDateLastIteration) return false;  // else the clock went back
    TurnOffEvent();
    ResetSaveData();
    // The reset has kept the begin date, so the iteration can be counted on from it. If the pause
    // isn't over yet, this does nothing and TryOn tries again later.
    if (isOver) TryBeginNewIteration(time);
    return true;
}

// Only gives it its place: whether it has begun there is for TryOn to say.
void EventController::TryBeginNewIteration(int64_t time) {
    const int64_t period = int64_t{_duration} + Cooldown();
    // A period of 0 has to be turned away here, as the remainder below divides by it.
    if (!HasIteration() || period <= 0 || time < EndOfIteration() + Cooldown()) return;
    if (BeginsFirstTime()) {
        _saveItem->beginEventDate = _saveItem->beginEventDateLastIteration = Within32Bits(CurrentTime() - 1);
    } else {
        const int64_t since = time - _saveItem->beginEventDateLastIteration;
        // Stays on the grid and passes over missed runs. With a period of 4200, a last begin of
        // 10000 and time 23000, 13000 have passed, the remainder is 400, and the new begin is
        // 22600, three periods on.
        _saveItem->beginEventDateLastIteration = Within32Bits(time - since % period);
    }
    _saveItem->stateEndServerTime = Within32Bits(EndOfIteration());
    _saveItem->eventId = 0;  // whether this player takes part is asked each time
    SetCurrentEventID();
    SaveState();
}

bool EventController::TurnOnEvent() {
    if (!_saveItem || _saveItem->isActiveState) return false;
    _saveItem->isActiveState = true;
    SaveState();
    return true;
}

void EventController::TurnOffEvent() {
    if (!_saveItem || !_saveItem->isActiveState) return;
    _saveItem->isActiveState = false;
    SaveState();
}

void EventController::ForceDeactivation() {
    if (!_saveItem || !_saveItem->isActiveState) return;
    // Moves the begin back so that the run ends now: begun at 10000 for 3600, at 12000 there are
    // 1600 left, and a begin of 8400 ends at 12000. Must come before the reset, which clears the
    // end that GetLeftTime reads.
    _saveItem->beginEventDateLastIteration =
        Within32Bits(int64_t{_saveItem->beginEventDateLastIteration} - GetLeftTime());
    TurnOffEvent();
    ResetSaveData();
}

void EventController::ResetSaveData() {
    _saveItem->lastWindowShowTime = _saveItem->stateEndServerTime = 0;
    _saveItem->isActiveState = false;
    SaveState();
}

}  // namespace game::meta
