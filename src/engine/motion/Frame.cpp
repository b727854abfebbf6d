/*
 * Drives one frame from the clock to the freeing of memory, in a fixed order. Time is set and
 * input sampled before any handler runs, and destroyed objects are freed only after all other
 * steps are through.
 */
#include "engine/motion/Frame.h"

#include <algorithm>

#include "engine/Guard.h"
#include "engine/device/Later.h"

namespace engine {

constexpr double LongestFrame = 1.0 / 3;

// A pause of 5 seconds passes as a third of one.
void Frame::Run() { Run(static_cast<float>(std::min(clock.RealTime() - _lastTime, LongestFrame))); }

void Frame::Run(float seconds) {
    clock.Pass(static_cast<double>(seconds));
    _lastTime = clock.RealTime();
    clock.BeginFrame(seconds);
    input.Sample();
    for (auto& event : input.Events()) Guarded([&] { Tell(event); });
    Guarded(OnPollDevices());
    Guarded(onInput);
    world.RunStart();
    world.RunUpdate();
    tweens.Run();
    routines.Run();
    world.RunMotion();
    world.RunLateUpdate();
    world.RunStart();
    Guarded(onLayout);
    Guarded(onDraw);
    routines.RunFrameEnd();
    world.FreeDestroyed();
}

void Frame::Tell(const InputEvent& event) {
    // A repeated event with the same state isn't told again.
    if (event.kind == InputEvent::Kind::Pause && event.on != _isPaused) onPause(_isPaused = event.on);
    if (event.kind == InputEvent::Kind::Focus) onFocus(event.on);
    if (event.kind != InputEvent::Kind::Quit) return;
    _hasQuit = true;
    onQuit();
}

}  // namespace engine
