#pragma once
#include <set>

#include "base/Life.h"
#include "core/process/CompositeProcess.h"

namespace app {

// What comes up on the map before it is the player's: one thing after the other, each time the map is entered. It
// remembers what has been seen since the program began, also when the game is made anew.
class MapPopups {
public:
    bool hasOpened = false;  // whether a window or a question has opened since the map was entered
    bool lastLevelAlertShowed = false;

    MapPopups() = default;
    ~MapPopups() { Stop(); }
    MapPopups(const MapPopups&) = delete;

    void ShowMapPopups();
    void ShowEventPopups();  // in the place of the endless levels: only what was paid for, and the gift of the day
    // The statue's window opens by itself once nothing else is there, not even a lesson, unless the player is quicker.
    void OfferStatue(int statueId);
    void Stop();  // the map is left: what is still to come waits for the player's return

    // Wraps what a step does later: it does nothing once the map has been left.
    template <class F>
    auto WhileOnMap(F f) const {
        return While(_visit.get(), std::move(f));
    }

private:
    struct Visit {
        Visit();

        Life life;
        std::shared_ptr<core::SerialProcess> showing = std::make_shared<core::SerialProcess>();
        std::set<int> seenStatues;
        Subscription statueWindows, payments;
    };
    void BeginVisit();
    void HandOverPurchases();
    void OfferDailyBonus();

    bool _hasBegun = false;           // whether the map has been visited
    bool _firstRunCompleted = false;  // whether the gift of the day has had its turn
    std::unique_ptr<Visit> _visit;
};

}  // namespace app
