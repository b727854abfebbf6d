#pragma once
#include <cstdint>

namespace engine {

// What time it is for the game. It follows the real clocks until a test or a scripted run takes it in hand.
class Clock {
public:
    static Clock& Instance();

    // Times of the frame, in seconds.
    float Delta() const { return _unscaledDelta * _scale; }  // the game time that passes in this frame
    float UnscaledDelta() const { return _unscaledDelta; }
    float SmoothDelta() const { return _smoothDelta * _scale; }  // Delta without the jumps of single frames
    float Scale() const { return _scale; }
    void SetScale(float scale) { _scale = scale; }  // how fast game time passes: 0 stops it
    int Frame() const { return _frame; }
    double Time() const { return _time; }  // all game time up to this frame

    // Times of this moment: they go on inside a frame.
    double RealTime() const;                    // seconds since the program's start
    double Uptime() const;                      // the same, and it goes on while the device sleeps
    double Asleep() const;                      // for how much of that the device slept
    int64_t UtcMilliseconds() const;            // Unix time
    int LocalOffset(int64_t utcSeconds) const;  // of the local clocks at that time, in seconds

    void BeginFrame(float unscaledDelta);  // called by the frame driver, which bounds the time

    // From here on all these times move by Pass() and Sleep() alone.
    void TakeInHand(int64_t utcMilliseconds = 0, int localOffset = 0);
    void Pass(double seconds) { _handTime += seconds; }
    void Sleep(double seconds) { _handAsleep += seconds; }
    void FollowReal() { _inHand = false; }

private:
    float _unscaledDelta = 0, _smoothDelta = 0, _scale = 1;
    int _frame = 0;
    double _time = 0;
    bool _inHand = false;
    double _handTime = 0, _handAsleep = 0;
    int64_t _handUtc = 0;
    int _handOffset = 0;
};

}  // namespace engine
