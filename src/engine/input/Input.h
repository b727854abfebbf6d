#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Math.h"

namespace engine {

// Letters and digits are their character: Key('r').
enum class Key : int32_t {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Escape = 27,  // also the back button of a device
    Space = 32,
    Delete = 127,
    Right = 0x4000004F,
    Left,
    Down,
    Up,
    Home = 0x4000004A,
    End = 0x4000004D,
    LeftControl = 0x400000E0,
    LeftShift,
    LeftAlt,
};

// One thing that came from the window, or from a script in its place. Positions are in screen pixels from the lower
// left corner.
struct InputEvent {
    enum class Kind : uint8_t { Down, Move, Up, Wheel, KeyDown, KeyUp, Typed, Focus, Pause, Quit };
    Kind kind;
    int pointer = 0;        // Down, Move, Up: the mouse is 0, fingers count from 1
    Vec2 position = {};     // Down, Move, Up, Wheel
    float wheel = 0;        // notches, up is positive
    Key key = Key::None;    // KeyDown (repeated while it is held), KeyUp
    std::string text = {};  // Typed: UTF-8
    bool on = false;        // Focus: whether the window has it now; Pause: whether one has begun
};

// A finger on the screen, or the mouse, pressed or not.
struct Pointer {
    int id = 0;
    Vec2 position = {}, previous = {}, pressedAt = {};
    Vec2 latest = {};  // a mouse goes on after its button was lifted: `position` follows in the next frame
    bool down = false, pressed = false, released = false;  // is it down; did that begin or end in this frame
    bool overInterface = false;  // where it was pressed; set by whoever hands out pointer events
};

// What has come since the last frame. The frame driver samples it once, so every edge can be read during the whole
// frame.
class Input {
public:
    void Feed(InputEvent event) { _coming.push_back(std::move(event)); }  // adds an event for the next frame
    void Sample();  // begins a frame: what was fed since the last one is its input

    // The events of this frame, in the order in which they came.
    const std::vector<InputEvent>& Events() const { return _events; }
    // The mouse first, then the fingers; one that was lifted stays for that frame.
    const std::vector<Pointer>& Pointers() const { return _pointers; }
    std::vector<Pointer>& Pointers() { return _pointers; }

    bool IsDown(Key key) const { return Find(key).down; }
    bool WentDown(Key key) const { return Find(key).pressed; }  // whether the key went down in this frame
    bool WentUp(Key key) const { return Find(key).released; }
    // Whether a key, a finger or the mouse went down in this frame. A key that repeats itself doesn't count.
    bool AnythingWentDown() const;
    float Wheel() const { return _wheel; }  // notches of this frame, up is positive

private:
    struct Button {
        Key key = Key::None;
        bool down = false, pressed = false, released = false;
    };
    Button Find(Key key) const;
    void TakePointer(const InputEvent& event);
    void TakeKey(Key key, bool down);

    std::vector<InputEvent> _coming, _events;
    std::vector<Pointer> _pointers{Pointer()};
    std::vector<Button> _buttons;
    float _wheel = 0;
};

}  // namespace engine
