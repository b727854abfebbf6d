#pragma once
#include "game/shared/ServerClock.h"

namespace game::player {

// The device's clock, which answers until the server's does. In development builds the player can be ahead of it.
class DeviceClock final : public shared::ServerClock {
public:
    explicit DeviceClock(const int& timeHack) : _timeHack(timeHack) {}
    int64_t GetTimeStamp() const override;
    bool IsSet() const override { return true; }
    void GetCachedServerTime(std::function<void(int64_t)> onDone) const override { onDone(GetTimeStamp()); }

private:
    const int& _timeHack;  // by how many seconds developers are ahead
};

}  // namespace game::player
