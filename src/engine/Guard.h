#pragma once
#include <exception>

#include "base/Log.h"

namespace engine {

// Every call from the engine into game code goes through here: what it throws is logged, and the frame goes on.
// False when the call threw.
template <class F>
bool Guarded(F&& entry) {
    try {
        entry();
        return true;
    } catch (const std::exception& caught) {
        logs::Exception(caught);
    }
    return false;
}

}  // namespace engine
