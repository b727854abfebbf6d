#include "engine/input/Input.h"

namespace engine {

void Input::Sample() {
    _events.clear();
    std::swap(_events, _coming);
    _wheel = 0;
    std::erase_if(_pointers, [](auto& pointer) { return pointer.id != 0 && !pointer.down; });
    std::erase_if(_buttons, [](auto& button) { return !button.down; });
    for (auto& pointer : _pointers) {
        pointer.previous = pointer.position;
        pointer.pressed = pointer.released = false;
    }
    for (auto& button : _buttons) button.pressed = button.released = false;
    for (auto& event : _events) Take(event);
}

void Input::Take(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (event.kind == Kind::Down || event.kind == Kind::Move || event.kind == Kind::Up) {
        auto pointer = std::find_if(_pointers.begin(), _pointers.end(), [&](auto& p) { return p.id == event.pointer; });
        if (pointer == _pointers.end()) {
            if (event.kind != Kind::Down) return;  // a finger that was already down when the window got the focus
            pointer = _pointers.insert(pointer, Pointer());
            pointer->id = event.pointer;
        }
        pointer->position = event.position;
        if (event.kind == Kind::Down) {
            pointer->pressedAt = pointer->previous = event.position;
            pointer->down = pointer->pressed = true;
            pointer->overInterface = false;
        } else if (event.kind == Kind::Up && pointer->down) {
            pointer->down = false;
            pointer->released = true;
        }
    } else if (event.kind == Kind::KeyDown || event.kind == Kind::KeyUp) {
        auto button = std::find_if(_buttons.begin(), _buttons.end(), [&](auto& b) { return b.key == event.key; });
        if (button == _buttons.end()) {
            if (event.kind == Kind::KeyUp) return;
            button = _buttons.insert(button, Button());
            button->key = event.key;
        }
        bool down = event.kind == Kind::KeyDown;
        if (down && !button->down) button->pressed = true;
        if (!down) button->released = true;
        button->down = down;
    } else if (event.kind == Kind::Wheel) {
        _wheel += event.wheel;
    }
}

Input::Button Input::Find(Key key) const {
    auto button = std::find_if(_buttons.begin(), _buttons.end(), [&](auto& b) { return b.key == key; });
    return button == _buttons.end() ? Button() : *button;
}

}  // namespace engine
