#pragma once
#include "engine/input/Input.h"

namespace engine {

bool AnythingWentDown(
    const Input& input);  // in this frame: a key, a finger or the mouse; not a key that repeats itself

}  // namespace engine
