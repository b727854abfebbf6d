#pragma once
#include "engine/canvas/Fingers.h"
#include "engine/canvas/Pointers.h"
#include "engine/draw/Window.h"
#include "engine/motion/Frame.h"

namespace engine {

// The whole engine at work: the frames with a window to show them, or with a picture in memory in its place.
class Stage {
public:
    explicit Stage(const WindowSettings& settings);

    void Run();               // runs one frame, after the time that has really passed
    void Run(float seconds);  // runs one frame of that length, on a clock taken in hand
    // Runs as many frames as it takes. What is read from the disk takes real time, whatever the clock says: after a
    // minute of that this throws.
    void RunUntil(const std::function<bool()>& happened);

    Window window;
    Frame frame;
    Pointers pointers;
    Fingers fingers;

private:
    void Draw();

    Subscriptions _steps;
};

}  // namespace engine
