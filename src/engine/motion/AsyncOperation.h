#pragma once
#include "base/Event.h"

namespace engine {

// Something that the engine does over several frames, such as loading a scene.
struct AsyncOperation {
    float progress = 0;  // 0 to 1
    Signal completed;
};

}  // namespace engine
