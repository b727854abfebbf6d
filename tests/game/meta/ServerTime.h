/*
 * Lets a test move the server's time by hand; GetCachedServerTime answers inside the call, so
 * nothing has to be awaited.
 */
#pragma once
#include "game/shared/ServerClock.h"

// The server's clock, set by the test.
struct ServerTime final : game::shared::ServerClock {
    int64_t now = 1'000'000;
    bool isSet = true;
    int64_t GetTimeStamp() const override { return now; }
    bool IsSet() const override { return isSet; }
    void GetCachedServerTime(std::function<void(int64_t)> onDone) const override { onDone(now); }
};
