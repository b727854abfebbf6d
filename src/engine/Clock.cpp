/*
 * Tells the game's time from the system's clocks or, once taken in hand, from values that the
 * caller moves. The frame times are apart from this: they change only in BeginFrame, in either
 * mode.
 */
#include "engine/Clock.h"

#include <cmath>
#include <ctime>

#include "engine/Course.h"

namespace engine {

static double ReadClock(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// Both clocks are read when the program loads its statics, and the times since the start are
// counted from here.
static const double realStart = ReadClock(CLOCK_MONOTONIC), uptimeStart = ReadClock(CLOCK_BOOTTIME);

Clock& Clock::Instance() {
    static Clock clock;
    return clock;
}

double Clock::RealTime() const { return _inHand ? _handTime : ReadClock(CLOCK_MONOTONIC) - realStart; }
double Clock::Uptime() const { return _inHand ? _handTime + _handAsleep : ReadClock(CLOCK_BOOTTIME) - uptimeStart; }

// In this order: what keeps the process from reading the second clock for a while can't look like a sleep.
double Clock::Asleep() const {
    const double uptime = Uptime();
    return uptime - RealTime();
}

int64_t Clock::UtcMilliseconds() const {
    // Built on Uptime, so sleep counts too: from 0, Pass(2) and Sleep(3) give 5000.
    if (_inHand) return _handUtc + std::llround(Uptime() * 1000);
    return CurrentCourse().At(DeviceUtcMilliseconds());
}

int Clock::LocalOffset(int64_t utcSeconds) const {
    if (_inHand) return _handOffset;
    time_t time = utcSeconds;
    tm local{};
    localtime_r(&time, &local);
    return static_cast<int>(local.tm_gmtoff);
}

void Clock::BeginFrame(float unscaledDelta) {
    _unscaledDelta = unscaledDelta;
    // The first frame has nothing to smooth and sets the start. Later ones move a fifth of the
    // way: from 0.02, a frame of 0.12 gives 0.04.
    _smoothDelta = _frame == 0 ? unscaledDelta : _smoothDelta + (unscaledDelta - _smoothDelta) * 0.2f;
    // Delta reads _unscaledDelta, so that has to be set first.
    _time += static_cast<double>(Delta());
    ++_frame;
}

void Clock::TakeInHand(int64_t utcMilliseconds, int localOffset) {
    _inHand = true;
    _handTime = _handAsleep = 0;
    _handUtc = utcMilliseconds;
    _handOffset = localOffset;
}

}  // namespace engine
