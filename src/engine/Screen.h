#pragma once
#include <cstdint>

#include "engine/Math.h"

namespace engine {

enum class Orientation : uint8_t { Portrait = 1, PortraitUpsideDown, LandscapeLeft, LandscapeRight, Auto };

// The device's screen, or the window in its place. Pixels count from the lower left corner.
class Screen {
public:
    static Screen& Instance();

    Vec2 Size() const { return _size; }
    void SetSize(Vec2 size) { _size = size; }  // called by the frame driver in each frame

    // The part of the screen that no cut-out or system bar covers.
    Rect SafeArea() const;
    void SetInsets(Vec2 lowerLeft, Vec2 upperRight);

    // How the screen is held. A window has no such thing: its shape decides.
    engine::Orientation Orientation() const;
    void SetOrientation(engine::Orientation wanted) { _wanted = wanted; }  // Auto: as the player turns it

private:
    Vec2 _size{540, 960}, _lowerLeft, _upperRight;
    engine::Orientation _wanted = engine::Orientation::Auto;
};

}  // namespace engine
