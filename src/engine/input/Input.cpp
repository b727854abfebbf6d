/*
 * Turns the events fed since the last frame into states that hold for one whole frame. Sample
 * drops what ended earlier, clears the edges and then applies the events in order through
 * TakePointer and TakeKey. Edges only add up within a frame, so a quick press and release shows
 * both.
 */
#include "engine/input/Input.h"

#include <algorithm>

namespace engine {

void Input::Sample() {
    _events.clear();
    std::swap(_events, _coming);
    _wheel = 0;
    // Lifted fingers leave one frame late, so that their release could be read; the mouse, id 0,
    // is kept.
    std::erase_if(_pointers, [](auto& pointer) { return pointer.id != 0 && !pointer.down; });
    std::erase_if(_buttons, [](auto& button) { return !button.down; });
    for (auto& pointer : _pointers) {
        pointer.previous = pointer.position = pointer.latest;
        pointer.pressed = pointer.released = false;
    }
    for (auto& button : _buttons) button.pressed = button.released = false;
    for (auto& event : _events) {
        switch (event.kind) {
            case InputEvent::Kind::Down:
            case InputEvent::Kind::Move:
            case InputEvent::Kind::Up: TakePointer(event); break;
            case InputEvent::Kind::KeyDown:
            case InputEvent::Kind::KeyUp: TakeKey(event.key, event.kind == InputEvent::Kind::KeyDown); break;
            case InputEvent::Kind::Wheel: _wheel += event.wheel; break;
            default: break;
        }
    }
}

void Input::TakePointer(const InputEvent& event) {
    const bool down = event.kind == InputEvent::Kind::Down;
    auto pointer = std::ranges::find(_pointers, event.pointer, &Pointer::id);
    if (pointer == _pointers.end()) {
        if (!down) return;  // a finger that was already down when the window got the focus
        // Added at the end, which keeps the mouse first.
        pointer = _pointers.insert(pointer, {.id = event.pointer});
    }
    pointer->latest = event.position;
    // After a lift, later moves in the same frame change only `latest`, so `position` stays where
    // the release happened.
    if (down || pointer->down || !pointer->released) pointer->position = event.position;
    if (down) {
        pointer->pressedAt = pointer->previous = event.position;
        pointer->down = pointer->pressed = true;
        pointer->overInterface = false;
    } else if (event.kind == InputEvent::Kind::Up && pointer->down) {
        pointer->down = false;
        pointer->released = true;
    }
}

void Input::TakeKey(Key key, bool down) {
    auto button = std::ranges::find(_buttons, key, &Button::key);
    if (button == _buttons.end()) {
        if (!down) return;
        button = _buttons.insert(button, {.key = key});
    }
    // A repeat finds the button down already and sets no new edge.
    if (down && !button->down) button->pressed = true;
    if (!down) button->released = true;
    button->down = down;
}

Input::Button Input::Find(Key key) const {
    auto button = std::ranges::find(_buttons, key, &Button::key);
    return button == _buttons.end() ? Button() : *button;
}

bool Input::AnythingWentDown() const {
    return std::ranges::any_of(_pointers, &Pointer::pressed) || std::ranges::any_of(_buttons, &Button::pressed);
}

}  // namespace engine
