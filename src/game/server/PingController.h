#pragma once
#include "base/Life.h"
#include "core/Juggler.h"
#include "game/shared/ServerClock.h"

namespace game::server {

// The server's clock: set by each of its answers, carried on by the device's in between. It asks by itself when there
// was no answer for some time. Until the first one the device's clock answers.
class PingController final : public shared::ServerClock {
public:
    explicit PingController(const shared::ServerClock& device);

    int64_t GetTimeStamp() const override;
    bool IsSet() const override { return _lastReceivedServerTime != 0; }
    void GetCachedServerTime(std::function<void(int64_t)> onDone) const override;

    // Forgets the time: whoever wants it next asks the server.
    void ResetCachedServerTime() { _isKnown = false; }

    Life life;
    Event<> onServerStampUpdate;  // the clock has gone on since the last frame

private:
    void OnSystemGet(uint64_t time);
    void Step();
    engine::Routine Sync();
    void Ask() const;

    const shared::ServerClock& _device;
    int64_t _syncTime = 30;               // after so many seconds without an answer the clock asks the server
    int64_t _lastReceivedServerTime = 0;  // the time in the last answer, in milliseconds; 0: there was none yet
    int64_t _clientDelta = 0;             // seconds since the last answer, as the device has counted them
    int64_t _lastStep = 0;                // the device's time when _clientDelta was last counted
    bool _hasJumped = false;              // whether the device's clock has jumped since the last answer
    double _lastAnswer = 0;               // how long the device had been up then
    bool _isKnown = false;                // whether the server has told the time since it was forgotten
    Subscriptions _listeners;
};

}  // namespace game::server
