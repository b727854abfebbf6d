/*
 * Ties window, input, layout and drawing together into frames. The constructor hooks the engine's
 * steps into the frame's events, and each Run polls the window, passes its size on, runs the frame
 * and shows the result. The screen's size has to be set before the frame, since canvases fit
 * themselves to it.
 */
#include "engine/Stage.h"

#include <chrono>
#include <ctime>
#include <stdexcept>
#include <thread>

#include "engine/Screen.h"
#include "engine/canvas/Canvas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"

namespace engine {

Stage::Stage(const WindowSettings& settings) : window(settings) {
    Screen::Instance().SetSize(window.Size());
    // The steps hold this stage's address, so it must stay where it was built. Canvases are fitted
    // first because finding what a pointer touches needs their current sizes.
    _steps += frame.onInput.Add([this] {
        Canvas::FitToScreen();
        pointers.Run(frame.input);
        fingers.Run(frame.input);
    });
    _steps += frame.onLayout.Add(Canvas::Layout);
    _steps += frame.onDraw.Add([this] { Draw(); });
}

void Stage::Run() {
    window.Poll(frame.input);
    Screen::Instance().SetSize(window.Size());
    frame.Run();
    window.Show();
}

void Stage::Run(float seconds) {
    window.Poll(frame.input);
    Screen::Instance().SetSize(window.Size());
    frame.Run(seconds);
    window.Show();
}

void Stage::RunUntil(const std::function<bool()>& happened) {
    const std::clock_t latest = std::clock() + 60 * CLOCKS_PER_SEC;  // of work: others may keep the machine busy
    // Asked before each frame, so a condition that already holds runs none.
    while (!happened()) {
        if (std::clock() > latest) throw std::runtime_error("what was waited for doesn't come");
        Run(1 / 60.f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void Stage::Draw() {
    window.Paint([](Painter& painter) {
        painter.Clear({0, 0, 0, 1});
        // Cameras come first, so canvases lie above the world.
        Camera::DrawAll(painter);
        Canvas::DrawAll(painter);
    });
}

}  // namespace engine
