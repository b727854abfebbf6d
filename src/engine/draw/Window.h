#pragma once
#include <memory>
#include <string>

#include "engine/draw/Texture.h"

namespace engine {

class Input;
class Painter;

struct WindowSettings {
    std::string title;
    int width = 540, height = 960;
    bool hidden = false;  // no screen is needed: frames are painted into memory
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

    Vec2 Size() const;  // in pixels
    void SetSize(int width, int height);

    void Poll(Input& input);  // hands on what the player did

    // Paints one frame; Show brings it to the screen. In between it can be read.
    void Paint(const std::function<void(Painter&)>& paint);
    Image Screenshot() const;
    void Show();
    int DrawCalls() const;  // of the last frame

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
