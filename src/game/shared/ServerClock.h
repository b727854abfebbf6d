#pragma once
#include <cstdint>
#include <functional>

namespace game::shared {

// The clock by which lives, rewards and events run: the server's once it is known, the device's until then. Unix time
// in seconds.
class ServerClock {
public:
    virtual ~ServerClock() = default;
    virtual int64_t GetTimeStamp() const = 0;
    virtual bool IsSet() const = 0;  // false for the server's as long as it hasn't answered
    // For what must not be had by turning the device's clock. Answers -1 when the server can't be asked, and after a
    // jump of that clock until the server has told the time anew.
    virtual void GetCachedServerTime(std::function<void(int64_t)> onDone) const = 0;
};

}  // namespace game::shared
