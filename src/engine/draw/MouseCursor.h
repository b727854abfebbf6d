#pragma once
#include "base/InstanceOf.h"
#include "engine/draw/Sprite.h"

struct SDL_Cursor;

namespace engine {

// A picture in place of the mouse's arrow as long as this is there, held in its middle. A touch screen shows neither.
class MouseCursor {
public:
    explicit MouseCursor(const Sprite& picture);
    ~MouseCursor();
    MouseCursor(const MouseCursor&) = delete;
    MouseCursor& operator=(const MouseCursor&) = delete;
    static MouseCursor* Instance() { return InstanceOf<MouseCursor>::Current(); }

private:
    InstanceOf<MouseCursor> _instance{this};
    SDL_Cursor* _cursor = nullptr;
    unsigned _window;  // the number of the window for which it was made
};

}  // namespace engine
