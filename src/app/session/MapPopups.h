#pragma once
#include "core/process/CompositeProcess.h"

namespace app {

// What comes up on the map before it is the player's: one thing after the other, each time the map is entered. It
// remembers what has been seen since the program began, also when the game is made anew.
class MapPopups {
public:
    bool hasOpened = false;  // a window, since the map was entered
    bool lastLevelAlertShowed = false;

    MapPopups() = default;
    ~MapPopups() { Stop(); }
    MapPopups(const MapPopups&) = delete;

    void ShowMapPopups();
    void Stop();

private:
    bool _firstRunCompleted = false;
    std::shared_ptr<core::SerialProcess> _showing;
};

}  // namespace app
