#pragma once
#include "base/Life.h"
#include "game/library/BundleLibrary.h"
#include "game/library/rewards/EventLibrary.h"
#include "game/player/PlayerSubcontroller.h"
#include "game/player/document/EventData.h"
#include "game/player/progress/GameEventsManager.h"

namespace game::meta {

// An event that comes and goes by the server's clock: it lasts for a while, pauses, and begins again on a fixed grid.
// Its settings are a row of the table of events, its state a record of the player's document. The EventsController
// switches it on and off, and saves that record; this one's own OnInternalDataChanged is for whoever shows the event.
class EventController : public player::PlayerSubcontroller {
public:
    using EventType = player::GameEventsManager::EventType;

    Life life;
    Event<int> OnUpdate;  // once a second or so, with the seconds that are left

    explicit EventController(EventType type) : _eventType(type) {}

    const library::Row<library::EventLibItem>& LibItem() const { return _libItem; }  // null: there is no such event
    EventType GetEventType() const { return _eventType; }

    int Duration() const { return _duration; }  // how many seconds a run lasts
    virtual int Cooldown() const;               // how many seconds pass between two runs
    virtual bool HasIteration() const;          // whether the event comes again after a run
    int GetLeftTime() const;
    bool IsTimeExpired() const { return GetLeftTime() < 1; }
    static std::string UpdateTimer(int seconds);  // the text that windows write for so many seconds
    virtual bool IsActive() const;                // whether the event runs and can be shown
    virtual bool IsReadyToShow() const { return IsActive(); }

    // For the EventsController. They say whether that has changed anything.
    virtual bool TryOn(int64_t time);
    virtual bool TryOff(int64_t time);
    virtual void LoadBundles() {}
    void ForceDeactivation();  // ends the run: its pause begins now

    void SaveOpenedWindowTime();   // notes that a window of the event comes up now
    virtual void ResetSaveData();  // forgets what belongs to one run
    void DebugResetEvent() { ResetSaveData(); }

    void Clear() override { _saveItem = nullptr; }
    void Init() override;
    void Dispose() override { Clear(); }

protected:
    void Bind(player::EventItem& record) { _saveItem = &record; }
    virtual bool TurnOnEvent();
    virtual void TurnOffEvent();
    static int64_t CurrentTime();
    static void SaveState();
    bool BeginsFirstTime() const;  // whether this is an event without dates that has never run
    library::Row<shared::BundleLibItem> GetBundleLibItem() const;

    player::EventItem* _saveItem = nullptr;

private:
    library::Row<library::EventLibItem> FindSuitableLibItem();
    bool SetCurrentEventID();
    bool CanChangeState() const;
    void ForgetDamagedDates(int64_t time);
    void TryBeginNewIteration(int64_t time);
    int64_t EndOfIteration() const { return int64_t{_saveItem->beginEventDateLastIteration} + _duration; }

    const EventType _eventType;
    library::Row<library::EventLibItem> _libItem;
    int _duration = 0, _beginServerDate = 0;
};

}  // namespace game::meta
