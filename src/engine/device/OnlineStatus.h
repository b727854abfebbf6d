#pragma once
#include <optional>

#include "base/InstanceOf.h"
#include "engine/device/Later.h"

namespace engine {

// Whether this device has a network.
class OnlineStatus {
public:
    static OnlineStatus* Instance() { return InstanceOf<OnlineStatus>::Current(); }

    bool IsOnline() const { return DebugInternetIsOn && _forced.value_or(_online); }
    Event<bool> OnChanged;
    // Says this whatever the network says; without a value the network counts again.
    void Force(std::optional<bool> online);
    static inline bool DebugInternetIsOn = true;  // false: there is none, whatever else says so

private:
    void Poll();
    void Tell();  // tells of a change, once

    InstanceOf<OnlineStatus> _instance{this};
    bool _online = HasNetwork();
    double _nextLook = 0;
    std::optional<bool> _forced;
    bool _told = IsOnline();
    Subscription _polling = OnPollDevices().Add([this] { Poll(); });
    static bool HasNetwork();
};

}  // namespace engine
