#pragma once
#include <chrono>
#include <memory>
#include <optional>
#include <string>

#include "base/InstanceOf.h"
#include "engine/draw/Texture.h"

struct SDL_Window;
union SDL_Event;

namespace engine {

class Input;
class Painter;
struct Sprite;

struct WindowSettings {
    std::string title;
    int width = 540, height = 960;  // smaller, in the same shape, where the screen has no room for it
    bool hidden = false;            // no screen is needed: frames are painted into memory
    bool fillsScreen = false;       // as large as there is room for, in the screen's shape
};

// The window with its graphics, or a picture in memory in its place. Everything that is drawn needs one; there is only
// one at a time.
class Window {
public:
    explicit Window(const WindowSettings& settings);  // throws when there is no screen or no graphics
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    static Window* Instance();
    static unsigned Number();  // the number of this program's present window, from 1; 0 while there is none

    Vec2 Size() const;  // in pixels
    void SetSize(int width, int height);
    bool IsFullScreen() const;
    // When this is switched off the window is as before, or maximised if the screen has changed meanwhile.
    void SetFullScreen(bool on);
    void SetIcon(const Sprite& picture);

    void Poll(Input& input);  // gives what the player has done to the input

    // Paints one frame; Show brings it to the screen. In between it can be read. `paint` is kept until the next frame:
    // a hidden window makes the pixels only when somebody wants to see them.
    void Paint(std::function<void(Painter&)> paint);
    Image Screenshot() const;
    void Show();
    // Frames a second at most: Show waits as long as it takes. Without a screen nothing waits.
    int FrameRate() const { return _frameRate; }
    void SetFrameRate(int frames) { _frameRate = frames; }
    int DrawCalls() const { return _drawCalls; }  // those of the last frame

private:
    friend class Texture;
    InstanceOf<Window> _instance{this};
    SDL_Window* _window = nullptr;
    void* _graphics = nullptr;
    std::unique_ptr<Painter> _painter;
    std::unique_ptr<Texture> _picture;  // the texture that a hidden window paints in place of the screen
    // The system's ids of the fingers on the screen; a finger's place in this list, from 1, is our id.
    std::vector<int64_t> _fingers;
    // Where a finger has taken the mouse's arrow on the screen, as some systems do: until it moves from there, there is
    // no mouse.
    std::optional<std::pair<int, int>> _arrowOfFinger;
    std::function<void(Painter&)> _paint;  // what paints the last frame, once somebody wants its pixels
    int _drawCalls = 0;
    int _frameRate = 60;
    double _asleep;  // the sleep of the device, in seconds, after which all pixels were on the graphics card
    std::chrono::steady_clock::time_point _shownAt;

    void Open(const WindowSettings& settings, bool hidden);
    void RestorePixels();
    bool IsMinimised() const;                                  // then nothing is painted
    void PaintFrame(const Texture* on, bool hasPixels) const;  // null: on the screen
    void WaitForNextFrame();
    void Take(const SDL_Event& event, Input& input);
    static constexpr int64_t NoFinger = -1;
    int Finger(int64_t id, bool lifted);
};

// Shows the text in a small window of the system's own until that is closed. Without a screen nobody is told.
void ShowMessage(const std::string& title, const std::string& text);

}  // namespace engine
