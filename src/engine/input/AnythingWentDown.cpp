/*
 * Tells whether a press began in this frame, by asking the pointers first and then the frame's key
 * events.
 */
#include "engine/input/AnythingWentDown.h"

#include <algorithm>

namespace engine {

bool AnythingWentDown(const Input& input) {
    return std::ranges::any_of(input.Pointers(), &Pointer::pressed) ||
           std::ranges::any_of(input.Events(), [&](const InputEvent& event) {
               return event.kind == InputEvent::Kind::KeyDown && input.WentDown(event.key);
           });
}

}  // namespace engine
