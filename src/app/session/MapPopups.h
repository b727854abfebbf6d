#pragma once
#include "core/process/CompositeProcess.h"

namespace app {

// What comes up on the map before it is the player's: one thing after the other, each time the map is entered. It
// remembers what has been seen since the program began, also when the game is made anew.
class MapPopups {
public:
    MapPopups() = default;
    ~MapPopups() { Stop(); }
    MapPopups(const MapPopups&) = delete;

    void ShowMapPopups();
    void Stop();

private:
    // Calls `onDone` once it is over, at once if there is nothing to show. Null: nobody stands behind it yet.
    using Step = void (MapPopups::*)(core::Action onDone);
    static const std::vector<Step> StartWindows, Windows;

    void TryShowLocationOpen(core::Action onDone);
    void TryShowLastLevelWindow(core::Action onDone);

    bool _firstRunCompleted = false, _lastLevelAlertShowed = false;
    std::shared_ptr<core::SerialProcess> _showing;
};

}  // namespace app
